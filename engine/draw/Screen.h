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

// The window, or an invisible one, on which a world is drawn. There is at most one at a time.
class Screen {
 public:
  struct Options {
    std::string title;
    int width = 540, height = 960;
    bool visible = true;  // false: draws off screen and needs no display
    bool vsync = true;
  };
  explicit Screen(const Options& options);  // throws with the reason when there is no way to draw
  ~Screen();
  Screen(const Screen&) = delete;
  Screen& operator=(const Screen&) = delete;

  // Draws the world and shows it on the display. Returns false when the display already shows the same
  // picture.
  bool draw(World& world);
  // Draws the world and returns the picture.
  std::shared_ptr<Texture> shot(World& world);

  void resize(int width, int height);
  SDL_Window* window() const { return window_; }
  Color background{0, 0, 0, 1};
  bool restless = false;  // also draws frames that have not changed, for measurements

 private:
  void compose(World& world);
  void paint();
  static int notice(void* screen, SDL_Event* event);

  SDL_Window* window_ = nullptr;
  SDL_Renderer* renderer_ = nullptr;
  Painter painter_;
  Color painted_;                   // background colour of the last picture
  std::atomic<bool> stale_ = true;  // the display may have lost its picture
};

}  // namespace engine
