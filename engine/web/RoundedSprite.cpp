/*
 * Draws a white box with round corners pixel by pixel and keeps it in a table for the life of the
 * program, so later calls with the same radius and border get the same sprite.
 */
#include "engine/web/RoundedSprite.h"

#include <cmath>
#include <map>

namespace engine {

Sprite roundedSprite(int radius, int border) {
  static std::map<std::pair<int, int>, Sprite> made;
  Sprite& sprite = made[{radius, border}];
  if (sprite) return sprite;
  constexpr int density = 2;
  // The corner covers the border as well, and two plain pixels between the corners are left to
  // stretch: radius 8 and border 1 give corner 16 and side 34.
  const int corner = std::max(radius, border + 1) * density, side = 2 * corner + 2;
  auto texture = std::make_shared<Texture>(side, side);
  const float outer = static_cast<float>(radius * density);
  const float inner = outer - static_cast<float>(border * density);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      // The distance from the nearest corner's centre; along straight sides, the distance from the side's
      // inner line.
      const float half = static_cast<float>(side) / 2, straight = half - outer;
      const float dx = std::max(0.f, std::abs(static_cast<float>(x) + 0.5f - half) - straight);
      const float dy = std::max(0.f, std::abs(static_cast<float>(y) + 0.5f - half) - straight);
      const float way = std::hypot(dx, dy);
      const auto within = [way](float length) { return std::min(1.f, std::max(0.f, length + 0.5f - way)); };
      // Without a border, inner equals outer, and the subtraction would leave nothing of the box.
      const float share = within(outer) - (border > 0 ? within(inner) : 0);
      const auto level = static_cast<std::uint32_t>(std::lround(share * 255));
      texture->row(y)[x] = level * 0x01010101u;
    }
  texture->changed();
  auto data = std::make_shared<Sprite::Data>();
  data->name = "rounded";
  data->texture = std::move(texture);
  data->w = data->h = side;
  data->density = density;
  data->left = data->right = data->top = data->bottom = corner;
  return sprite = Sprite(std::move(data));
}

}  // namespace engine
