/*
 * Manages pixels that can be freed and decoded again. want() starts a worker, whose result lies in
 * decoding_ until half() or finish() takes it; both wait, while ready() only polls. row() goes
 * through finish(), and its writing form drops decode_, so written pixels are never released.
 * Whoever writes must then call changed(), which discards the outdated half and notes the area to
 * send. Rows lie top first in memory, although callers count them from the bottom.
 */
#include "engine/draw/Texture.h"

#include <SDL_image.h>

#include <cstring>
#include <mutex>
#include <stdexcept>

#include "engine/draw/View.h"

namespace engine {
namespace {

// Also keeps the int products in changed() in range: 8192 x 8192 is 67,108,864, and two such areas
// doubled give 268,435,456.
constexpr int largest = 8192;

void startDecoders() {
  static std::once_flag once;
  std::call_once(once, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });
}

// Adding 127 rounds to the nearest value: 200 at alpha 128 gives 25,727 / 255 = 100.
std::uint32_t premultiply(std::uint32_t rgba) {
  const std::uint32_t alpha = rgba >> 24;
  const auto scaled = [&](int shift) { return ((rgba >> shift & 255) * alpha + 127) / 255 << shift; };
  return scaled(0) | scaled(8) | scaled(16) | alpha << 24;
}

// Undoes premultiply() except for rounding: 100 at alpha 128 gives 25,564 / 128 = 199. The minimum
// keeps a channel larger than its alpha from running into the next byte.
std::uint32_t straight(std::uint32_t rgba) {
  const std::uint32_t alpha = rgba >> 24;
  if (alpha == 0) return 0;
  const auto scaled = [&](int shift) {
    return std::min(255u, ((rgba >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
  };
  return scaled(0) | scaled(8) | scaled(16) | alpha << 24;
}

// Averages two channels in one addition. The mask leaves 8 free bits above each, enough for 4 x
// 255 + 2 = 1022. Adding 2 rounds: 255, 255, 255 and 0 give 767 >> 2 = 191. The last mask removes
// bits shifted down from the upper channel.
std::uint32_t mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  const auto twoChannels = [&](int shift) {
    constexpr std::uint32_t mask = 0x00ff00ff;
    const std::uint32_t sum =
        (a >> shift & mask) + (b >> shift & mask) + (c >> shift & mask) + (d >> shift & mask);
    return ((sum + 0x00020002) >> 2 & mask) << shift;
  };
  return twoChannels(0) | twoChannels(8);
}

// Returns a stand-in when the picture could not be decoded or has another size.
std::shared_ptr<Texture> fitting(std::shared_ptr<Texture> decoded, int width, int height) {
  const bool fits = decoded && decoded->width() == width && decoded->height() == height;
  return fits ? decoded : Texture::standIn(width, height);
}

}  // namespace

Texture::Texture(int width, int height) : Texture(width, height, nullptr) {
  // calloc clears the pixels without touching the memory before it is used.
  pixels_.reset(static_cast<std::uint32_t*>(std::calloc(count(), sizeof(std::uint32_t))));
  if (!pixels_) throw std::bad_alloc();
}

Texture::Texture(int width, int height, Decode decode, Decode decodeHalf)
    : width_(width), height_(height), decode_(std::move(decode)), decodeHalf_(std::move(decodeHalf)) {
  if (width < 1 || height < 1 || width > largest || height > largest)
    throw std::invalid_argument("no texture of " + std::to_string(width) + " x " + std::to_string(height));
  changed();
}

// In a window of one pixel a unit most textures are only drawn from their half-sized copy. There the full
// size is not decoded before it is needed.
void Texture::want(float density) const {
  // Only the first call has an effect, whatever density later ones pass.
  if (!decode_ || std::exchange(wanted_, true)) return;
  if (large() && density >= 2 && view().pixelsPerUnit() < 1.01f) {
    // This half is still empty; adopt() gives it a decode function. Its want() uses density 1 and
    // so goes straight to the worker.
    adopt(std::make_unique<Texture>((width_ + 1) / 2, (height_ + 1) / 2, nullptr));
    return half_->want();
  }
  decoding_ = std::async(std::launch::async, [call = decode_] {
    auto texture = call();
    // Makes the half and the quarter on the worker, to spare the frame thread.
    if (texture) texture->half().half();
    return texture;
  });
}

// With a decode function of its own, the half can be released too. The function runs on a worker
// and therefore captures no `this`.
void Texture::adopt(std::unique_ptr<Texture> half) const {
  half_ = std::move(half);
  half_->whole_ = this;
  half_->decode_ = decodeHalf_ ? decodeHalf_ : [call = decode_]() -> std::shared_ptr<Texture> {
    const auto whole = call();
    return whole ? whole->halved() : nullptr;
  };
}

// Where only half_ is left, true means that the result lies in decoding_, from which finish()
// takes it without waiting.
bool Texture::ready() const {
  const auto done = [this] {
    return decoding_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  };
  if (!pixels_ && !half_) {
    want();
    if (!done()) return false;
    half();
  }
  if (pixels_) return true;
  if (!decoding_.valid()) decoding_ = std::async(std::launch::async, decode_);
  return done();
}

void Texture::finish() const {
  if (!pixels_ && !half_) half();
  // Halving the whole texture's pixels, if they are there, saves decoding.
  if (!pixels_ && whole_ && whole_->pixels_) pixels_ = std::move(whole_->halved()->pixels_);
  if (pixels_) return;
  // Starts a worker if none is pending. get() then waits and empties decoding_, so that a later
  // ready() can start another.
  ready();
  pixels_ = std::move(fitting(decoding_.get(), width_, height_)->pixels_);
}

// Textures up to 65,536 pixels, such as 256 x 256, are kept. half_ stays, which leads ready() and
// finish() to decode again.
void Texture::release() const {
  if (decode_ && count() > 64 * 1024) pixels_.reset();
}

void Texture::Free::operator()(std::uint32_t* pixels) const {
  if (surface)
    SDL_FreeSurface(surface);
  else
    std::free(pixels);
}

std::shared_ptr<Texture> Texture::standIn(int width, int height) {
  auto texture = std::make_shared<Texture>(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) texture->row(y)[x] = (x / 8 + y / 8) % 2 ? 0xffff40ffu : 0xff404040u;
  return texture;
}

// A future from std::async waits in its destructor, so destroying a texture blocks while its
// worker runs.
Texture::~Texture() { GpuTextures::discard(gpuCopy_); }

std::shared_ptr<Texture> Texture::decode(std::span<const std::uint8_t> bytes, bool premultiplied) {
  startDecoders();
  std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
      IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1), SDL_FreeSurface);
  if (!surface || surface->w < 1 || surface->h < 1 || surface->w > largest || surface->h > largest)
    return nullptr;
  if (surface->format->format != SDL_PIXELFORMAT_RGBA32)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface) return nullptr;

  // Keeps the decoder's memory: in this format the rows lie without gaps.
  auto texture = std::make_shared<Texture>(surface->w, surface->h);
  auto* pixels = static_cast<std::uint32_t*>(surface->pixels);
  // Frees the constructor's pixels and hands the surface to the deleter.
  texture->pixels_ = {pixels, Free{surface.release()}};
  if (!premultiplied) std::transform(pixels, pixels + texture->count(), pixels, premultiply);
  return texture;
}

std::vector<std::uint8_t> Texture::encodePng() const {
  startDecoders();
  finish();
  // The surface only refers to this vector, which must outlive it.
  std::vector<std::uint32_t> pixels(count());
  std::transform(pixels_.get(), pixels_.get() + count(), pixels.begin(), straight);
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width_, height_, 32, width_ * 4,
                                         SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  std::vector<std::uint8_t> bytes;
  SDL_RWops* out = SDL_AllocRW();
  if (!surface || !out) throw std::runtime_error(SDL_GetError());
  out->hidden.unknown.data1 = &bytes;
  out->write = [](SDL_RWops* self, const void* data, std::size_t size, std::size_t count) {
    auto* to = static_cast<std::vector<std::uint8_t>*>(self->hidden.unknown.data1);
    const auto* from = static_cast<const std::uint8_t*>(data);
    to->insert(to->end(), from, from + size * count);
    return count;
  };
  out->close = [](SDL_RWops* self) { return SDL_FreeRW(self), 0; };
  if (IMG_SavePNG_RW(surface.get(), out, 1) != 0) throw std::runtime_error(IMG_GetError());
  return bytes;
}

// Row height_ - 1 comes first in memory, so one run from there covers all pixels.
void Texture::fill(std::uint32_t premultipliedRgba) {
  std::fill_n(row(height_ - 1), count(), premultipliedRgba);
  changed();
}

// With fromX -3, x 5, width 10 and a source 4 wide, left is 3 and the width becomes 7 - 3 = 4:
// columns 0 to 3 land in 8 to 11.
void Texture::copyRect(const Texture& from, int fromX, int fromY, int width, int height, int x, int y) {
  // The parts outside either texture are left out.
  const int left = std::max({0, -fromX, -x}), low = std::max({0, -fromY, -y});
  width = std::min({width, from.width_ - fromX, width_ - x}) - left;
  height = std::min({height, from.height_ - fromY, height_ - y}) - low;
  if (width <= 0 || height <= 0) return;
  for (int line = low; line < low + height; ++line)
    std::memmove(row(y + line) + x + left, from.row(fromY + line) + fromX + left,
                 static_cast<std::size_t>(width) * 4);
  changed(x + left, y + low, width, height);
}

void Texture::changed(int x, int y, int width, int height) {
  half_.reset();
  // Counts from the top: in a texture 100 high, y 10 with height 20 becomes 70.
  const Area area{x, height_ - y - height, width, height};
  if (!changed_.empty()) {
    // One larger area is sent faster than two small ones.
    Area& last = changed_.back();
    const int left = std::min(last.x, area.x), upper = std::min(last.y, area.y);
    const Area both{left, upper, std::max(last.x + last.w, area.x + area.w) - left,
                    std::max(last.y + last.h, area.y + area.h) - upper};
    // Two 10 x 10 areas side by side with a gap of 10 need 300 pixels, no more than 400, and are
    // merged. With a gap of 30 they need 500 and stay apart.
    if (both.w * both.h <= (last.w * last.h + area.w * area.h) * 2) {
      last = both;
      return;
    }
  }
  changed_.push_back(area);
}

const Texture& Texture::half() const {
  if (!pixels_ && !half_) {
    want();
    // Waits for the worker, then takes over the pixels and the half it made. adopt() links that
    // half to this texture.
    const std::shared_ptr<Texture> decoded = fitting(decoding_.get(), width_, height_);
    pixels_ = std::move(decoded->pixels_);
    if (decoded->half_) adopt(std::move(decoded->half_));
  }
  if (!half_) half_ = halved();
  return *half_;
}

// Sizes round up: 5 x 3 becomes 3 x 2. At an odd edge the last column or row counts twice, as
// column 4 does here for x 2.
std::unique_ptr<Texture> Texture::halved() const {
  auto half = std::make_unique<Texture>((width_ + 1) / 2, (height_ + 1) / 2);
  for (int y = 0; y < half->height_; ++y) {
    // Starts at the top, so that both textures share their upper left corner.
    const std::uint32_t* upper = row(height_ - 1 - 2 * y);
    const std::uint32_t* lower = row(std::max(height_ - 2 - 2 * y, 0));
    std::uint32_t* to = half->row(half->height_ - 1 - y);
    for (int x = 0; x < half->width_; ++x) {
      const int left = 2 * x, right = std::min(left + 1, width_ - 1);
      to[x] = mean(upper[left], upper[right], lower[left], lower[right]);
    }
  }
  return half;
}

Sprite Sprite::whole(std::shared_ptr<Texture> texture, std::string name, float density) {
  auto data = std::make_shared<Data>();
  data->name = std::move(name);
  data->w = texture->width();
  data->h = texture->height();
  data->density = density;
  // Moved last, because the size is read from `texture` above.
  data->texture = std::move(texture);
  return Sprite(std::move(data));
}

const std::string& Sprite::name() const {
  static const std::string none;
  return data_ ? data_->name : none;
}

// 200 pixels at density 2 make 100 units.
Vec2 Sprite::size() const {
  if (!data_) return {};
  return Vec2{static_cast<float>(data_->w), static_cast<float>(data_->h)} / data_->density;
}

}  // namespace engine
