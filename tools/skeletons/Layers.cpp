/*
 * Trims, stacks and scales pictures of four bytes a pixel, whose colours are already multiplied by
 * alpha. The bounds from seen can go to cut, lay draws into the lower picture in place, and fitted
 * makes a square copy. Neither cut nor lay checks bounds, so boxes and offsets must stay inside
 * the picture.
 */
#include "tools/skeletons/Layers.h"

#include <algorithm>
#include <cmath>
#include <cstring>

Box seen(const Picture& picture) {
  // Starts inside out, so that the first visible pixel sets all four sides; if there is none,
  // right stays 0 and empty() is true. right and bottom lie one past the last pixel.
  Box box{picture.width, picture.height, 0, 0};
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      if (picture.pixels[(std::size_t(y) * std::size_t(picture.width) + std::size_t(x)) * 4 + 3] > 2)
        box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x + 1),
               std::max(box.bottom, y + 1)};
  return box;
}

Picture cut(const Picture& picture, Box box) {
  Picture result(box.right - box.left, box.bottom - box.top);
  for (int y = 0; y < result.height; ++y)
    std::memcpy(
        &result.pixels[std::size_t(y) * std::size_t(result.width) * 4],
        &picture.pixels[(std::size_t(box.top + y) * std::size_t(picture.width) + std::size_t(box.left)) * 4],
        std::size_t(result.width) * 4);
  return result;
}

void lay(const Picture& over, Picture& under, int left, int top, bool inside) {
  for (int y = 0; y < over.height; ++y)
    for (int x = 0; x < over.width; ++x) {
      const std::uint8_t* from =
          &over.pixels[(std::size_t(y) * std::size_t(over.width) + std::size_t(x)) * 4];
      std::uint8_t* to =
          &under.pixels[(std::size_t(top + y) * std::size_t(under.width) + std::size_t(left + x)) * 4];
      // With inside, the lower alpha comes out as it was: 100 over 200 gives (100 * 200 + 200 *
      // 155 + 127) / 255 = 200.
      const int cover = inside ? to[3] : 255, rest = 255 - from[3];
      for (int c = 0; c < 4; ++c) to[c] = std::uint8_t((from[c] * cover + to[c] * rest + 127) / 255);
    }
}

Picture fitted(const Picture& picture, int size) {
  const double scale = double(std::max(picture.width, picture.height)) / size;
  // A picture of 200 x 100 at size 50 has scale 4 and top -100, so the upper 25 rows stay empty.
  const double left = (picture.width - size * scale) / 2, top = picture.height - size * scale;
  Picture result(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      // Each new pixel is the mean of all pixels that it covers.
      double sum[4] = {}, weight = 0;
      const double fromX = left + x * scale, fromY = top + y * scale;
      for (int row = int(std::floor(fromY)); row < fromY + scale; ++row)
        for (int column = int(std::floor(fromX)); column < fromX + scale; ++column) {
          const double share = (std::min(column + 1.0, fromX + scale) - std::max(double(column), fromX)) *
                               (std::min(row + 1.0, fromY + scale) - std::max(double(row), fromY));
          // Counted before the bounds check, so that area outside the picture weighs in as
          // transparent.
          weight += share;
          if (row < 0 || column < 0 || row >= picture.height || column >= picture.width) continue;
          for (std::size_t c = 0; c < 4; ++c)
            sum[c] +=
                share *
                picture.pixels[(std::size_t(row) * std::size_t(picture.width) + std::size_t(column)) * 4 + c];
        }
      for (std::size_t c = 0; c < 4; ++c)
        result.pixels[(std::size_t(y) * std::size_t(size) + std::size_t(x)) * 4 + c] =
            std::uint8_t(std::lround(sum[c] / weight));
    }
  return result;
}
