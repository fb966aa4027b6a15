#pragma once
#include <SDL.h>

#include "engine/draw/Screen.h"
#include "engine/object/World.h"

// Waits until the frame is really drawn: the driver has only queued it, and reading a pixel makes it finish.
inline void finishDrawing(engine::Screen& screen) {
  const SDL_Rect corner{0, 0, 1, 1};
  std::uint32_t pixel = 0;
  SDL_RenderReadPixels(SDL_GetRenderer(screen.window()), &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
}

// Draws a frame as the window does.
inline void draw(engine::Screen& screen) {
  screen.draw(engine::world());
  finishDrawing(screen);
}
