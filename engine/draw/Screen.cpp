#include "engine/draw/Screen.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string_view>

#include "engine/draw/DrawOrder.h"
#include "engine/object/Object.h"
#include "engine/object/World.h"

namespace engine {
namespace {

// The window opens in the middle of what a task bar leaves free. The layout is higher than many laptop screens:
// the window is then made smaller, with the same proportions. Where the layout fits twice, as on a 4K screen, the
// window is made twice as large, because everything else is too.
SDL_Rect fitted(int width, int height) {
  constexpr int titleBar = 40;
  SDL_Rect room{};
  if (SDL_GetDisplayUsableBounds(0, &room) != 0)
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
  room.h -= titleBar;
  const double fits = std::min(static_cast<double>(room.w) / width, static_cast<double>(room.h) / height);
  const double scale = fits < 1 ? fits : std::floor(fits);
  const int w = static_cast<int>(width * scale), h = static_cast<int>(height * scale);
  return {room.x + (room.w - w) / 2, room.y + (room.h - h) / 2, w, h};
}

}  // namespace

Screen::Screen(const Options& options) {
  // OpenGL ES 2 is what phones use, and it updates textures faster. The "offscreen" video driver uses it too.
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
  if (SDL_VideoInit(options.visible ? nullptr : "offscreen") != 0)
    throw std::runtime_error(std::string("no picture can be drawn: ") + SDL_GetError());
  // Where there is no display, SDL takes "offscreen" by itself, and nobody would see the window.
  if (options.visible && !SDL_GetHint(SDL_HINT_VIDEODRIVER) &&
      SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
    SDL_VideoQuit();
    throw std::runtime_error("no window can be opened: there is no display");
  }
  const SDL_Rect place =
      options.visible ? fitted(options.width, options.height) : SDL_Rect{0, 0, options.width, options.height};
  window_ = SDL_CreateWindow(options.title.c_str(), place.x, place.y, place.w, place.h,
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window_)
    renderer_ = SDL_CreateRenderer(
        window_, -1,
        options.vsync ? SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC : SDL_RENDERER_ACCELERATED);
  if (!renderer_) {
    const std::string reason = SDL_GetError();
    if (window_) SDL_DestroyWindow(window_);
    SDL_VideoQuit();
    throw std::runtime_error("no picture can be drawn: " + reason);
  }
  GpuTextures::open(renderer_);
  SDL_AddEventWatch(&Screen::notice, this);
}

Screen::~Screen() {
  SDL_DelEventWatch(&Screen::notice, this);
  GpuTextures::close();
  SDL_DestroyRenderer(renderer_);
  SDL_DestroyWindow(window_);
  SDL_VideoQuit();
}

void Screen::resize(int width, int height) { SDL_SetWindowSize(window_, width, height); }

int Screen::notice(void* screen, SDL_Event* event) {
  if (event->type == SDL_WINDOWEVENT || event->type == SDL_RENDER_TARGETS_RESET ||
      event->type == SDL_RENDER_DEVICE_RESET)
    static_cast<Screen*>(screen)->stale_ = true;
  return 0;
}

void Screen::compose(World& world) {
  GpuTextures::sweep();
  int width = 0, height = 0, pixels = 0;
  SDL_GetWindowSize(window_, &width, &height);
  SDL_GetRendererOutputSize(renderer_, &pixels, nullptr);
  const View view(static_cast<float>(width), static_cast<float>(height),
                  static_cast<float>(pixels) / static_cast<float>(std::max(width, 1)));
  setView(view);

  painter_.begin(view);
  const std::vector<DrawEntry> order = drawOrder(world);
  // Nothing behind an opaque picture that covers the whole window needs to be drawn.
  const auto cover = std::find_if(order.rbegin(), order.rend(), [&view](const DrawEntry& entry) {
    return entry.alpha >= 1 && !entry.clip && entry.drawable->covers(view.world());
  });
  for (auto at = cover == order.rend() ? order.begin() : cover.base() - 1; at != order.end(); ++at) {
    const DrawEntry& entry = *at;
    if (entry.alpha <= 0) continue;
    if (entry.clip) painter_.pushClip(*entry.clip);
    Drawable& drawable = *entry.drawable;
    const Color own = drawable.color * drawable.shade;
    const Color tint = own.withAlpha(own.a * entry.alpha);
    world.guard(&drawable, "draw", [&] { drawable.draw(painter_, drawable.object().toWorld(), tint); });
    painter_.reset();
  }
}

void Screen::paint() {
  painted_ = background;
  const auto byte = [](float value) { return static_cast<Uint8>(value * 255); };
  SDL_SetRenderDrawColor(renderer_, byte(background.r), byte(background.g), byte(background.b), 255);
  SDL_RenderClear(renderer_);
  painter_.end(renderer_);
}

bool Screen::draw(World& world) {
  compose(world);
  const bool changed = painter_.changed();
  if (!stale_.exchange(false) && !changed && painted_ == background && !restless) return false;
  paint();
  SDL_RenderPresent(renderer_);
  return true;
}

std::shared_ptr<Texture> Screen::shot(World& world) {
  painter_.waitsForTextures_ = true;
  compose(world);
  paint();
  painter_.waitsForTextures_ = false;
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer_, &width, &height);
  auto picture = std::make_shared<Texture>(width, height);
  if (SDL_RenderReadPixels(renderer_, nullptr, SDL_PIXELFORMAT_RGBA32, picture->row(height - 1), width * 4) !=
      0)
    throw std::runtime_error(std::string("the picture could not be read back: ") + SDL_GetError());
  SDL_RenderPresent(renderer_);
  return picture;
}

}  // namespace engine
