#pragma once
#include <SDL.h>

#include "engine/draw/Screen.h"
#include "engine/object/World.h"

// Reading a pixel back makes the driver do what it has only noted down.
inline void finishDrawing(engine::Screen& screen) {
  const SDL_Rect corner{0, 0, 1, 1};
  std::uint32_t pixel = 0;
  SDL_RenderReadPixels(SDL_GetRenderer(screen.window()), &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
}

// A frame as the window draws it.
inline void draw(engine::Screen& screen) {
  screen.draw(engine::world());
  finishDrawing(screen);
}
