#pragma once
#include <atomic>
#include <memory>
#include <string>

#include "engine/draw/Painter.h"

union SDL_Event;
struct SDL_Renderer;
struct SDL_Window;

namespace engine {

class World;

// The window, or a picture of the same size in memory, on which a world is drawn. At most one at a time.
class Screen {
 public:
  struct Options {
    std::string title;
    int width = 540, height = 960;
    bool visible = true;  // false: no display is needed, and nothing appears on one
    bool vsync = true;
  };
  explicit Screen(const Options& options);  // throws with the reason when there is no way to draw
  ~Screen();
  Screen(const Screen&) = delete;
  Screen& operator=(const Screen&) = delete;

  // Paints everything that the world shows and puts it on the display. False when it is there already.
  bool draw(World& world);
  // The same as a picture.
  std::shared_ptr<Texture> shot(World& world);

  void resize(int width, int height);
  SDL_Window* window() const { return window_; }
  Color background{0, 0, 0, 1};
  bool restless = false;  // draws also what has not changed, for whoever measures that

 private:
  void compose(World& world);
  void paint();
  static int notice(void* screen, SDL_Event* event);

  SDL_Window* window_ = nullptr;
  SDL_Renderer* renderer_ = nullptr;
  Painter painter_;
  Color painted_;                   // the background
  std::atomic<bool> stale_ = true;  // the display may have lost its picture
};

}  // namespace engine
