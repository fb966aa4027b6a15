/*
 * Shades a drawing by treating its alpha as the ground plan of an inflated body. The alpha is
 * averaged into a coarse grid, a height is relaxed over it, and the slopes give each pixel a
 * normal, from which shadow, light, rim and shine are mixed into the colour. The outline takes a
 * separate path, with distances at full resolution and one colour for the whole drawing. Colours
 * are divided by alpha before shading and multiplied by it again at the end.
 */
#include "tools/skeletons/Light.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <vector>

namespace {

using Rgb = std::array<float, 3>;

struct Grid {
  int width, height;
  std::vector<float> values;
  Grid(int w, int h, float value = 0) : width(w), height(h), values(std::size_t(w) * std::size_t(h), value) {}
  float& at(int x, int y) { return values[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
  float at(int x, int y) const { return const_cast<Grid*>(this)->at(x, y); }
  float smooth(float x, float y) const {
    x = std::clamp(x, 0.f, float(width - 1)), y = std::clamp(y, 0.f, float(height - 1));
    // Stops one cell early so that left + 1 and top + 1 exist; at the last cell dx is 1. This
    // needs at least 2 x 2 cells.
    const int left = std::min(int(x), width - 2), top = std::min(int(y), height - 2);
    const float dx = x - float(left), dy = y - float(top);
    return (at(left, top) * (1 - dx) + at(left + 1, top) * dx) * (1 - dy) +
           (at(left, top + 1) * (1 - dx) + at(left + 1, top + 1) * dx) * dy;
  }
};

// Eases from 0 to 1 between two limits, which must differ. They may be given in falling order:
// step(0.52, -0.35, 0.085) is 0.5, and lower values give more.
float step(float from, float to, float value) {
  const float t = std::clamp((value - from) / (to - from), 0.f, 1.f);
  return t * t * (3 - 2 * t);
}

// The fraction of each cell of `size` pixels that the drawing covers. There is an empty cell on every side.
Grid coverage(const Picture& flat, int size) {
  Grid cells((flat.width + size - 1) / size + 2, (flat.height + size - 1) / size + 2);
  for (int y = 0; y < flat.height; ++y)
    for (int x = 0; x < flat.width; ++x)
      cells.at(x / size + 1, y / size + 1) +=
          float(flat.pixels[(std::size_t(y) * std::size_t(flat.width) + std::size_t(x)) * 4 + 3]) /
          float(255 * size * size);
  return cells;
}

// The height of a skin that is inflated over the drawing. The square root of the height is a ball over a disc
// and a tube over a stripe. Solved by successive over-relaxation.
Grid cushion(const Grid& covered) {
  Grid height(covered.width, covered.height);
  const float reach = float(std::min(covered.width, covered.height));
  // Each cell aims for the mean of its neighbours plus a quarter. This factor pushes it past that
  // aim to converge in fewer turns, and has to stay below 2. For reach 36 it is about 1.84, with
  // 74 turns.
  const float over = 2 / (1 + std::sin(std::numbers::pi_v<float> / reach));
  for (int turn = 0; turn < int(reach * 1.5f) + 20; ++turn)
    for (int y = 1; y + 1 < covered.height; ++y)
      for (int x = 1; x + 1 < covered.width; ++x) {
        // Cells that are less than half covered stay at 0 and hold the skin down at the edge.
        if (covered.at(x, y) < 0.5f) continue;
        float& here = height.at(x, y);
        const float around =
            height.at(x - 1, y) + height.at(x + 1, y) + height.at(x, y - 1) + height.at(x, y + 1);
        here += over * ((around + 1) / 4 - here);
      }
  return height;
}

// The distance of every pixel from the edge of the drawing, up to `reach` pixels outside. Inside a partly
// covered pixel, the edge is at the covered fraction.
Grid distance(const Picture& flat, int reach) {
  Grid result(flat.width, flat.height, 1e6f);
  const auto alpha = [&](int x, int y) {
    return flat.pixels[(std::size_t(y) * std::size_t(flat.width) + std::size_t(x)) * 4 + 3];
  };
  for (int y = 0; y < flat.height; ++y)
    for (int x = 0; x < flat.width; ++x) {
      const int covered = alpha(x, y);
      if (covered < 8) continue;
      const bool inner = x > 0 && y > 0 && x + 1 < flat.width && y + 1 < flat.height &&
                         alpha(x - 1, y) == 255 && alpha(x + 1, y) == 255 && alpha(x, y - 1) == 255 &&
                         alpha(x, y + 1) == 255;
      // A pixel with alpha 128 is about 0.5 from the edge, and adds that to the distance of the
      // pixels around it: 3 away becomes 3.5.
      result.at(x, y) = std::min(result.at(x, y), 1 - float(covered) / 255);
      if (inner) continue;  // only pixels at the edge can be the nearest to one outside
      for (int nearY = std::max(0, y - reach); nearY <= std::min(flat.height - 1, y + reach); ++nearY)
        for (int nearX = std::max(0, x - reach); nearX <= std::min(flat.width - 1, x + reach); ++nearX)
          if (alpha(nearX, nearY) < 255)
            result.at(nearX, nearY) =
                std::min(result.at(nearX, nearY),
                         std::hypot(float(nearX - x), float(nearY - y)) + 1 - float(covered) / 255);
    }
  return result;
}

Rgb mix(const Rgb& a, const Rgb& b, float share) {
  return {a[0] + (b[0] - a[0]) * share, a[1] + (b[1] - a[1]) * share, a[2] + (b[2] - a[2]) * share};
}
Rgb times(const Rgb& a, const Rgb& b) { return {a[0] * b[0], a[1] * b[1], a[2] * b[2]}; }

// The colour of the outline: the mean colour of the drawing, made darker and slightly violet.
Rgb lineColour(const Picture& flat) {
  Rgb sum{};
  float weight = 0;
  for (std::size_t i = 0; i < flat.pixels.size(); i += 4) {
    weight += float(flat.pixels[i + 3]);
    for (std::size_t c = 0; c < 3; ++c) sum[c] += float(flat.pixels[i + c]);
  }
  for (float& part : sum) part /= std::max(weight, 1.f);
  return mix(times(sum, sum), {0.13f, 0.06f, 0.24f}, 0.62f);
}

}  // namespace

Picture Light::operator()(const Picture& flat) const {
  // Density 6 gives cells of 4 pixels. A finer grid needs more cells and also more turns in
  // cushion.
  const int cell = std::max(1, int(density / 1.5));
  const Grid height = cushion(coverage(flat, cell));
  Grid slopeX(height.width, height.height), slopeY = slopeX;
  for (int y = 1; y + 1 < height.height; ++y)
    for (int x = 1; x + 1 < height.width; ++x) {
      slopeX.at(x, y) = (height.at(x + 1, y) - height.at(x - 1, y)) / 2;
      slopeY.at(x, y) = (height.at(x, y - 1) - height.at(x, y + 1)) / 2;  // positive slope points up
    }
  const int reach = int(std::ceil(line * density)) + 1;
  // Without a line, the far value keeps around at 0 below; a real distance of 0 would give 0.5.
  const Grid away = line > 0 ? distance(flat, reach) : Grid(flat.width, flat.height, 1e6f);
  const Rgb outline = lineColour(flat);

  Picture result(flat.width, flat.height);
  for (int y = 0; y < flat.height; ++y)
    for (int x = 0; x < flat.width; ++x) {
      const std::size_t at = (std::size_t(y) * std::size_t(flat.width) + std::size_t(x)) * 4;
      const float alpha = float(flat.pixels[at + 3]) / 255;
      // Fades the outer border over one pixel: a line of 3 pixels is full up to distance 2.5 and
      // gone from 3.5.
      const float around = std::clamp(float(line * density) + 0.5f - away.at(x, y), 0.f, 1.f);
      if (alpha <= 0 && around <= 0) continue;
      Rgb colour{};
      if (alpha > 0)
        for (std::size_t c = 0; c < 3; ++c) colour[c] = float(flat.pixels[at + c]) / 255 / alpha;

      // Grid values sit at cell centres, behind one empty cell: with cells of 4, the middle of
      // pixels 0 to 3 maps to 2 / 4 + 0.5 = 1.
      const float cx = (float(x) + 0.5f) / float(cell) + 0.5f, cy = (float(y) + 0.5f) / float(cell) + 0.5f;
      const float bulge = std::sqrt(std::max(height.smooth(cx, cy), 0.f));
      float nx = -slopeX.smooth(cx, cy) * float(relief), ny = -slopeY.smooth(cx, cy) * float(relief);
      // The slopes are those of the squared bulge, so no division by the bulge is needed, which is
      // 0 at the edge; 0.05 keeps the length above 0. With relief 0 the normal is (0, 0, 1), lit
      // is 0.65, and none of the mixes below changes the colour.
      float nz = bulge * 1.15f + 0.05f;
      const float length = std::sqrt(nx * nx + ny * ny + nz * nz);
      nx /= length, ny /= length, nz /= length;

      const float lit = nx * -0.44f + ny * 0.62f + nz * 0.65f;
      colour = mix(colour, times(colour, {0.63f, 0.55f, 0.80f}), step(0.52f, -0.35f, lit) * 0.95f);
      colour = mix(colour, mix(colour, {1, 0.99f, 0.93f}, 0.55f), step(0.72f, 1.02f, lit) * 0.75f);
      const float far = step(0.35f, 0.9f, nx * 0.62f - ny * 0.72f) * step(0.75f, 0.25f, nz);
      colour = mix(colour, {0.78f, 0.86f, 1}, far * float(rim));
      const float shine = nx * -0.30f + ny * 0.46f + nz * 0.835f;
      colour = mix(colour, {1, 1, 1}, step(0.965f, 0.995f, shine) * float(gloss));

      // The outline lies behind the drawing and fills what its soft edge leaves open: alpha 0.5
      // with around 1 gives 1.
      const float total = alpha + (1 - alpha) * around;
      for (std::size_t c = 0; c < 3; ++c)
        result.pixels[at + c] = std::uint8_t(
            std::clamp(std::lround((colour[c] * alpha + outline[c] * (1 - alpha) * around) * 255), 0l, 255l));
      result.pixels[at + 3] = std::uint8_t(std::lround(total * 255));
    }
  return result;
}
