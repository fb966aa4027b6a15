#include <SDL.h>

#include <mutex>
#include <stdexcept>

#include "engine/draw/Texture.h"

namespace engine {
namespace {

SDL_Renderer* renderer = nullptr;
std::mutex mutex;      // guards the variables below
unsigned current = 0;  // number of the current renderer; copies made by an earlier one are invalid
std::vector<SDL_Texture*> dead;
constexpr std::size_t usualPage = 1024 * 1024;  // pixels; a picture up to this size is sent in one piece
constexpr int roomInFrame = 512 * 1024;
int room = roomInFrame;  // pixels of large pictures that this frame may still send
bool sent = false;       // whether anything was sent since the last call of changed()

}  // namespace

void GpuTextures::open(SDL_Renderer* opened) {
  const std::lock_guard lock(mutex);
  renderer = opened;
  ++current;
}

void GpuTextures::close() {
  sweep();
  const std::lock_guard lock(mutex);
  renderer = nullptr;
  ++current;
}

void GpuTextures::discard(const Texture::GpuCopy& copy) {
  if (!copy.texture) return;
  const std::lock_guard lock(mutex);
  if (copy.context == current) dead.push_back(copy.texture);
}

void GpuTextures::sweep() {
  const std::lock_guard lock(mutex);
  for (SDL_Texture* texture : dead) SDL_DestroyTexture(texture);
  dead.clear();
  room = roomInFrame;
}

bool GpuTextures::changed() { return std::exchange(sent, false); }

void GpuTextures::make(const Texture& texture, bool silhouettes) {
  Texture::GpuCopy& copy = texture.gpuCopy_;
  if (copy.context != current) copy = {};
  if (copy.texture && (copy.silhouettes || !silhouettes)) return;
  discard(copy);
  copy = {SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, texture.width_,
                            texture.height_ * (silhouettes ? 2 : 1)),
          current, silhouettes};
  if (!copy.texture) throw std::runtime_error(SDL_GetError());
  SDL_SetTextureScaleMode(copy.texture, SDL_ScaleModeLinear);
  // Colours are premultiplied, so a vertex colour with alpha 0 adds light instead of covering.
  SDL_SetTextureBlendMode(
      copy.texture, SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                               SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                               SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD));
  texture.changed_ = {{0, 0, texture.width_, texture.height_}};
}

void GpuTextures::send(const Texture& texture, const Texture::Area& area) {
  sent = true;
  const Texture::GpuCopy& copy = texture.gpuCopy_;
  const std::uint32_t* from = texture.pixels_.get() + area.y * texture.width_ + area.x;
  SDL_Rect to{area.x, area.y, area.w, area.h};
  SDL_UpdateTexture(copy.texture, &to, from, texture.width_ * 4);
  if (!copy.silhouettes) return;
  // The white silhouette of a picture is its alpha in all channels. It is sent in strips, which keeps the
  // buffer small.
  constexpr int strip = 16;  // rows
  std::vector<std::uint32_t> white(static_cast<std::size_t>(area.w) * strip);
  for (int y = 0; y < area.h; y += strip) {
    to = {area.x, texture.height_ + area.y + y, area.w, std::min(strip, area.h - y)};
    auto next = white.begin();
    for (int row = 0; row < to.h; ++row, from += texture.width_)
      next = std::transform(from, from + area.w, next,
                            [](std::uint32_t rgba) { return (rgba >> 24) * 0x01010101u; });
    SDL_UpdateTexture(copy.texture, &to, white.data(), area.w * 4);
  }
}

void GpuTextures::refresh(const Texture& texture, bool silhouettes) {
  make(texture, silhouettes);
  if (texture.changed_.empty()) return;
  texture.finish();
  for (const Texture::Area& area : texture.changed_) send(texture, area);
  texture.changed_.clear();
  texture.release();
}

bool GpuTextures::approach(const Texture& texture) {
  const bool here = texture.gpuCopy_.texture && texture.gpuCopy_.context == current;
  if (here && texture.changed_.empty()) return true;
  if (room <= 0 || !texture.ready()) return false;
  texture.finish();
  make(texture, false);
  Texture::Area& rest = texture.changed_.back();
  const int rows = texture.count() <= usualPage ? rest.h : std::clamp(room / rest.w, 1, rest.h);
  send(texture, {rest.x, rest.y, rest.w, rows});
  room -= rows * rest.w;
  rest.y += rows;
  rest.h -= rows;
  if (rest.h == 0) texture.changed_.pop_back();
  if (!texture.changed_.empty()) return false;
  texture.release();
  return true;
}

}  // namespace engine
