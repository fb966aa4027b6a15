#include "engine/draw/Painter.h"

#include <SDL.h>

#include <array>
#include <cmath>
#include <cstring>
#include <map>
#include <numbers>

namespace engine {
namespace {

// The textures that are drawn enlarged, with the first and last frame of doing so without a break. The keys
// are only compared.
struct FrameSpan {
  unsigned first, last;
};
std::map<const Texture*, FrameSpan> enlarged;
unsigned frame = 0;

// Whether the texture has been drawn enlarged for longer than a moment. Mostly a button or a word swells for
// a few frames only; the full-size texture would arrive too late for that, and then take up memory.
bool staysEnlarged(const Texture& texture) {
  constexpr unsigned moment = 12;  // frames
  FrameSpan& span = enlarged.try_emplace(&texture, FrameSpan{frame, frame}).first->second;
  span.last = frame;
  return frame - span.first >= moment;
}

std::uint32_t pack(Color tint) {
  const float alpha = std::clamp(tint.a, 0.f, 1.f) * 255;
  const auto channel = [&](float value) {
    return static_cast<std::uint32_t>(std::clamp(value, 0.f, 1.f) * alpha + 0.5f);
  };
  return channel(tint.r) | channel(tint.g) << 8 | channel(tint.b) << 16 | channel(1) << 24;
}

SDL_Color unpack(std::uint32_t tint) {
  const auto byte = [&](int shift) { return static_cast<Uint8>(tint >> shift & 255); };
  return {byte(0), byte(8), byte(16), byte(24)};
}

Uint8 share(Uint8 value, float factor) {
  return static_cast<Uint8>(std::lround(static_cast<float>(value) * factor));
}

bool same(const SDL_Rect& a, const SDL_Rect& b) {
  return a.x == b.x && a.y == b.y && a.w == b.w && a.h == b.h;
}

SDL_Rect whole(Rect pixels) {
  const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
  const int x = round(pixels.x), y = round(pixels.y);
  return {x, y, round(pixels.right()) - x, round(pixels.top()) - y};
}

}  // namespace

// Groups triangles into batches: one texture and one clip each, drawn by one call. Later triangles may join
// an earlier batch if they overlap nothing that was drawn in between. So a list of boxes and texts needs two
// calls instead of two for each row. A coarse grid over the window records which cells each batch covers.
struct Painter::Batches {
  static constexpr int rows = 128, columns = 64, lookBack = 12;
  struct Batch {
    Target target;
    SDL_Rect clip;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
    std::array<std::uint64_t, rows> touched;
  };
  std::vector<Batch> batches;  // the first `count` are in use
  std::size_t count = 0;
  std::vector<Batch> drawn;  // the batches of the last picture; the first `drawnCount` are in use
  std::size_t drawnCount = 0;
  Vec2 window;
  Texture white{1, 1};

  Batches() {
    white.fill(~0u);
    white.setWhite({0.5f, 0.5f});
  }

  // The batch to add triangles to. Null when the bounds lie outside the clip.
  Batch* take(const Target& target, Rect clip, Rect bounds) {
    const SDL_Rect cut = whole(clip);
    bounds = bounds.intersect(clip);
    if (bounds.w <= 0 || bounds.h <= 0) return nullptr;
    const auto cell = [](float at, float length, int cells) {
      return std::clamp(static_cast<int>(at * static_cast<float>(cells) / length), 0, cells - 1);
    };
    const int left = cell(bounds.x, window.x, columns), right = cell(bounds.right(), window.x, columns);
    const int low = cell(bounds.y, window.y, rows), high = cell(bounds.top(), window.y, rows);
    const std::uint64_t mask = (~0ull >> (columns - 1 - (right - left))) << left;

    Batch* found = nullptr;
    for (std::size_t at = count; at > 0 && at + lookBack > count && !found; --at) {
      Batch& batch = batches[at - 1];
      if (batch.target.texture == target.texture && same(batch.clip, cut)) {
        found = &batch;
      } else {
        std::uint64_t touched = 0;
        for (int row = low; row <= high; ++row) touched |= batch.touched[static_cast<std::size_t>(row)];
        if (touched & mask) break;
      }
    }
    if (!found) {
      if (count == batches.size()) batches.emplace_back();
      found = &batches[count++];
      found->target = target;
      found->clip = cut;
      found->vertices.clear();
      found->indices.clear();
      found->touched.fill(0);
    }
    for (int row = low; row <= high; ++row) found->touched[static_cast<std::size_t>(row)] |= mask;
    return found;
  }
};

Painter::Painter() : batches_(std::make_unique<Batches>()) {}
Painter::~Painter() = default;

void Painter::begin(const View& view) {
  std::erase_if(enlarged, [](const auto& entry) { return entry.second.last != frame; });
  ++frame;
  view_ = view;
  batches_->count = 0;
  batches_->window = Vec2{view.world().w, view.world().h} * view.pixelsPerUnit();
  clips_.assign(1, {0, 0, batches_->window.x, batches_->window.y});
  reset();
}

void Painter::reset() {
  additive_ = false;
  flash_ = {0, 0, 0, 0};
  clips_.resize(1);
  mesh_.clear();
  indices_.clear();
}

bool Painter::changed() const {
  const auto equal = []<class T>(const std::vector<T>& a, const std::vector<T>& b) {
    return a.size() == b.size() && std::memcmp(a.data(), b.data(), a.size() * sizeof(T)) == 0;
  };
  const bool sent = GpuTextures::changed();
  return sent || batches_->count != batches_->drawnCount ||
         !std::equal(batches_->batches.begin(),
                     batches_->batches.begin() + static_cast<std::ptrdiff_t>(batches_->count),
                     batches_->drawn.begin(), [&](const Batches::Batch& a, const Batches::Batch& b) {
                       return a.target.texture == b.target.texture && same(a.clip, b.clip) &&
                              equal(a.vertices, b.vertices) && equal(a.indices, b.indices);
                     });
}

void Painter::end(SDL_Renderer* renderer) {
  const SDL_Rect all = whole(clips_.front());
  for (std::size_t i = 0; i < batches_->count; ++i) {
    const Batches::Batch& batch = batches_->batches[i];
    SDL_RenderSetClipRect(renderer, same(batch.clip, all) ? nullptr : &batch.clip);
    SDL_RenderGeometry(renderer, batch.target.texture, batch.vertices.data(),
                       static_cast<int>(batch.vertices.size()), batch.indices.data(),
                       static_cast<int>(batch.indices.size()));
  }
  SDL_RenderSetClipRect(renderer, nullptr);
  std::swap(batches_->batches, batches_->drawn);
  batches_->drawnCount = std::exchange(batches_->count, 0);
}

Affine Painter::toPixels(const Affine& toWorld) const {
  const float scale = view_.pixelsPerUnit();
  const Rect world = view_.world();
  return Affine{scale, 0, 0, -scale, -world.x * scale, world.top() * scale} * toWorld;
}

void Painter::pushClip(Rect world) { clips_.push_back(clips_.back().intersect(toPixels({}).bounds(world))); }

void Painter::popClip() {
  if (clips_.size() > 1) clips_.pop_back();
}

bool Painter::visible(const Affine& toWorld, Rect rect) const {
  const Rect shown = toPixels(toWorld).bounds(rect).intersect(clips_.back());
  return shown.w > 0 && shown.h > 0;
}

void Painter::piece(const Affine& to, Rect rect, Rect pixels, std::uint32_t tint, bool sharp) {
  std::array<Vec2, 4> at = {to({rect.x, rect.y}), to({rect.right(), rect.y}), to({rect.right(), rect.top()}),
                            to({rect.x, rect.top()})};
  // Corners on whole pixels keep upright edges sharp, and neighbouring parts meet without a gap.
  if (sharp && to.upright())
    for (Vec2& corner : at) corner = {std::round(corner.x), std::round(corner.y)};
  const int first = static_cast<int>(mesh_.size());
  mesh_.push_back({at[0], {pixels.x, pixels.top()}, tint});
  mesh_.push_back({at[1], {pixels.right(), pixels.top()}, tint});
  mesh_.push_back({at[2], {pixels.right(), pixels.y}, tint});
  mesh_.push_back({at[3], {pixels.x, pixels.y}, tint});
  for (const int corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(first + corner);
}

void Painter::send(const Texture& texture, bool smaller) {
  if (mesh_.size() < 3) return mesh_.clear();
  const Texture* copy = &texture;
  float shrunk = 1;
  if (smaller) {
    // How many texture pixels fall on one window pixel, measured on the first triangle. If the picture is
    // stretched in one direction, the other direction counts.
    const auto along = [&](std::size_t from, std::size_t to) {
      return (mesh_[to].pixel - mesh_[from].pixel).length() /
             std::max((mesh_[to].at - mesh_[from].at).length(), 0.1f);
    };
    const auto shrink = [&] { copy = &copy->half(), shrunk *= 2; };
    // Our own textures have two pixels for each design unit, and their sprites begin at even pixels. In a
    // window of one pixel a unit the half-sized copy looks the same and takes a quarter of the memory, so it
    // is used even when the sprite is slightly enlarged, as buttons are.
    const float enough = !texture.decode_ ? 2.24f : pixelsPerUnit() < 1.01f ? 1.7f : 1.97f;
    const float dense = std::max(along(0, 1), along(1, 2));
    for (float left = dense; left > enough && std::min(copy->width_, copy->height_) > 16; left /= 2) shrink();
    if (copy != &texture && texture.large() && !texture.gpuCopy_.texture) texture.release();

    // A large texture is sent to the GPU over several frames. Until it is there, and while it flashes, its
    // half-sized copy is drawn.
    if (copy->large() && !waitsForTextures_) {
      copy->half();  // waits for the first decoding, which may deliver the full size too
      const bool onlySwells = !copy->pixels_ && !copy->gpuCopy_.texture && dense > 1.1f &&
                              pixelsPerUnit() < 1.01f && !staysEnlarged(*copy);
      if (onlySwells || (flash_.a > 0 ? !copy->pixels_ : !GpuTextures::approach(*copy))) shrink();
    }
  }
  GpuTextures::refresh(*copy, flash_.a > 0);
  const Texture::GpuCopy& gpu = copy->gpuCopy_;
  const float width = static_cast<float>(copy->width_) * shrunk;
  const float height = static_cast<float>(copy->height_) * shrunk;
  send(Target{gpu.texture,
              {width, height * (gpu.silhouettes ? 2 : 1)},
              shrunk > 2 ? Vec2{-1, -1} : texture.white_,
              gpu.silhouettes ? height : 0});
}

void Painter::send(const Target& target) {
  Vec2 low = mesh_.front().at, high = low;
  for (const Corner& corner : mesh_) {
    low = {std::min(low.x, corner.at.x), std::min(low.y, corner.at.y)};
    high = {std::max(high.x, corner.at.x), std::max(high.y, corner.at.y)};
  }
  if (auto* batch = batches_->take(target, clips_.back(), {low.x, low.y, high.x - low.x, high.y - low.y})) {
    const auto append = [&](float below, auto colour) {
      const int first = static_cast<int>(batch->vertices.size());
      for (const Corner& corner : mesh_)
        batch->vertices.push_back(
            {{corner.at.x, corner.at.y},
             colour(unpack(corner.tint)),
             {corner.pixel.x / target.size.x, (corner.pixel.y + below) / target.size.y}});
      for (const int index : indices_) batch->indices.push_back(first + index);
    };
    const auto picture = [&](SDL_Color tint) {
      if (additive_) tint.a = 0;
      return tint;
    };
    const float flash = std::clamp(flash_.a, 0.f, 1.f);
    if (flash == 0) {
      append(0, picture);
    } else {
      // Draws the picture weaker and adds its white silhouette in the flash colour. The result is exact at
      // soft edges too.
      append(0, [&](SDL_Color tint) {
        return picture(
            {share(tint.r, 1 - flash), share(tint.g, 1 - flash), share(tint.b, 1 - flash), tint.a});
      });
      append(target.silhouette, [&](SDL_Color tint) {
        return SDL_Color{share(tint.a, flash * flash_.r), share(tint.a, flash * flash_.g),
                         share(tint.a, flash * flash_.b), 0};
      });
    }
  }
  mesh_.clear();
  indices_.clear();
}

void Painter::plain(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint) {
  if (!sprite || tint.a <= 0) return;
  piece(toPixels(toWorld), rect,
        {static_cast<float>(sprite->x), static_cast<float>(sprite->y), static_cast<float>(sprite->w),
         static_cast<float>(sprite->h)},
        pack(tint));
  send(*sprite->texture);
}

void Painter::sprite(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint) {
  if (!sprite.sliced()) return plain(sprite, toWorld, rect, tint);
  if (tint.a <= 0) return;
  const Affine to = toPixels(toWorld);
  const std::uint32_t packed = pack(tint);
  // Cuts each side into border, middle and border. Borders that don't fit shrink in proportion.
  const auto cut = [&](float start, float length, int pixelStart, int pixels, int first, int last,
                       std::array<float, 4>& at, std::array<float, 4>& in) {
    const float borders = static_cast<float>(first + last) / sprite->density;
    const float shrink = borders > length ? length / borders : 1;
    at = {start, start + static_cast<float>(first) / sprite->density * shrink,
          start + length - static_cast<float>(last) / sprite->density * shrink, start + length};
    in = {static_cast<float>(pixelStart), static_cast<float>(pixelStart + first),
          static_cast<float>(pixelStart + pixels - last), static_cast<float>(pixelStart + pixels)};
  };
  std::array<float, 4> x, y, u, v;
  cut(rect.x, rect.w, sprite->x, sprite->w, sprite->left, sprite->right, x, u);
  cut(rect.y, rect.h, 0, sprite->h, sprite->bottom, sprite->top, y, v);
  const float below = static_cast<float>(sprite->y + sprite->h);  // v is measured upwards from here
  for (std::size_t row = 0; row < 3; ++row)
    for (std::size_t column = 0; column < 3; ++column) {
      const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      if (part.w <= 0 || part.h <= 0) continue;
      piece(to, part, {u[column], below - v[row + 1], u[column + 1] - u[column], v[row + 1] - v[row]},
            packed);
    }
  send(*sprite->texture);
}

void Painter::tiled(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint) {
  if (!sprite || tint.a <= 0) return;
  const Affine to = toPixels(toWorld);
  const std::uint32_t packed = pack(tint);
  const Vec2 tile = sprite.size();
  // Tiles start at the lower left; the last ones are cut off.
  for (float y = 0; y < rect.h; y += tile.y)
    for (float x = 0; x < rect.w; x += tile.x) {
      const Vec2 part{std::min(tile.x, rect.w - x), std::min(tile.y, rect.h - y)};
      const Vec2 pixels = part * sprite->density;
      piece(to, {rect.x + x, rect.y + y, part.x, part.y},
            {static_cast<float>(sprite->x), static_cast<float>(sprite->y + sprite->h) - pixels.y, pixels.x,
             pixels.y},
            packed);
    }
  send(*sprite->texture);
}

void Painter::filled(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint, Fill fill,
                     float amount) {
  amount = std::clamp(amount, 0.f, 1.f);
  if (!sprite || tint.a <= 0 || amount <= 0) return;
  const std::uint32_t packed = pack(tint);
  const Affine to = toPixels(toWorld);
  // A vertex at x, y, which are fractions of both the rectangle and the sprite, from the lower left.
  const auto corner = [&](float x, float y) -> Corner {
    return {to({rect.x + x * rect.w, rect.y + y * rect.h}),
            {static_cast<float>(sprite->x) + x * static_cast<float>(sprite->w),
             static_cast<float>(sprite->y) + (1 - y) * static_cast<float>(sprite->h)},
            packed};
  };
  if (fill != Fill::radial) {
    const float left = fill == Fill::right ? 1 - amount : 0, right = fill == Fill::left ? amount : 1;
    const float low = fill == Fill::top ? 1 - amount : 0, high = fill == Fill::bottom ? amount : 1;
    mesh_ = {corner(left, low), corner(right, low), corner(right, high), corner(left, high)};
    indices_ = {0, 1, 2, 0, 2, 3};
  } else {
    // A fan of triangles around the middle, with a vertex at each corner of the rectangle that it passes.
    mesh_ = {corner(0.5f, 0.5f)};
    const auto edge = [&](float turn) {
      const float angle = turn * 2 * std::numbers::pi_v<float>;
      const float x = std::sin(angle), y = std::cos(angle), far = std::max(std::abs(x), std::abs(y)) * 2;
      mesh_.push_back(corner(0.5f + x / far, 0.5f + y / far));
    };
    edge(0);
    for (const float turn : {0.125f, 0.375f, 0.625f, 0.875f})
      if (turn < amount) edge(turn);
    edge(amount);
    for (int i = 2; i < static_cast<int>(mesh_.size()); ++i)
      for (const int index : {0, i - 1, i}) indices_.push_back(index);
  }
  send(*sprite->texture);
}

void Painter::box(const Affine& toWorld, Rect rect, Color tint) {
  if (tint.a <= 0) return;
  // In a small window a thin line would now and then fall between two pixels.
  if (const float pixel = 1.001f / pixelsPerUnit(); pixelsPerUnit() < 1) {
    if (rect.w >= 1) rect.w = std::max(rect.w, pixel);
    if (rect.h >= 1) rect.h = std::max(rect.h, pixel);
  }
  // Uses the white pixel of the last texture that has one, so that the box joins its batch. Not for a flash,
  // which needs silhouettes.
  for (std::size_t i = batches_->count; flash_.a <= 0 && i > 0; --i) {
    const Target target = batches_->batches[i - 1].target;
    if (target.white.x < 0) continue;
    piece(toPixels(toWorld), rect, {target.white.x, target.white.y, 0, 0}, pack(tint));
    return send(target);
  }
  piece(toPixels(toWorld), rect, {0.5f, 0.5f, 0, 0}, pack(tint));
  send(batches_->white);
}

void Painter::triangles(const Texture& texture, std::span<const Vertex> vertices,
                        std::span<const int> indices) {
  const Affine to = toPixels({});
  const auto add = [&](const Vertex& vertex) {
    mesh_.push_back({to(vertex.position), vertex.pixel, pack(vertex.tint)});
  };
  const auto corner = [&](std::size_t index) { return vertices[static_cast<std::size_t>(indices[index])]; };
  // send() chooses the size of the texture by the first triangle. So the largest triangle is put in front: a
  // part of a figure that has shrunk to nothing must not make all other parts blurred.
  std::size_t largest = 0;
  float most = 0;
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
    const Vec2 a = corner(i + 1).position - corner(i).position,
               b = corner(i + 2).position - corner(i).position;
    if (const float area = std::abs(a.x * b.y - a.y * b.x); area > most) most = area, largest = i;
  }
  if (most == 0) return;
  for (std::size_t i = largest; i < largest + 3; ++i) add(corner(i));
  for (const Vertex& vertex : vertices) add(vertex);
  for (const int index : indices) indices_.push_back(index + 3);
  send(texture);
}

void Painter::parts(const Texture& texture, const Affine& toWorld, std::span<const Part> parts, Color tint) {
  if (tint.a <= 0) return;
  if (parts.empty()) return;
  Affine to = toPixels(toWorld);
  // Where one texture pixel is one window pixel, the parts are moved to whole pixels together, which keeps
  // texts sharp.
  const bool exact = to.upright() && std::abs(parts[0].size.x * to.a - parts[0].span.x) < 0.01f;
  if (exact) to = {to.a, 0, 0, to.d, std::round(to.tx), std::round(to.ty)};
  for (const Part& part : parts)
    piece(to, {part.at.x, part.at.y, part.size.x, part.size.y},
          {part.pixel.x, part.pixel.y, part.span.x, part.span.y}, pack(part.tint * tint), exact);
  send(texture, false);
}

}  // namespace engine
