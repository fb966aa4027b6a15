/*
 * Draws rectangles filled with a sprite, a plain colour or a part of a texture, and converts the
 * names of image types and fill directions. Image picks a Painter call by its type, after fitting
 * the rectangle if the aspect is to be kept. RawImage hands the painter a single textured part
 * instead. Both draw into the object's rectangle in local coordinates and leave the placement to
 * toWorld.
 */
#include "engine/draw/Image.h"

#include <array>

#include "engine/object/Object.h"

namespace engine {

COMPONENT(Image)
COMPONENT(RawImage)

namespace {

// The enum values are positions in these lists, so the order here must match the enumerators,
// counted from 0.
constexpr std::array<std::string_view, 4> types = {"sliced", "simple", "tiled", "filled"};
constexpr std::array<std::string_view, 5> fills = {"left", "right", "bottom", "top", "radial"};

// Leaves `value` as it was when the name is unknown.
template <class E, std::size_t N>
bool parseName(const std::array<std::string_view, N>& names, E& value, std::string_view text) {
  const auto found = std::find(names.begin(), names.end(), text);
  if (found != names.end()) value = static_cast<E>(found - names.begin());
  return found != names.end();
}

}  // namespace

bool TextForm<Image::Type>::parse(Image::Type& value, std::string_view text) {
  return parseName(types, value, text);
}
std::string TextForm<Image::Type>::print(Image::Type value) {
  return std::string(types.at(static_cast<std::size_t>(value)));
}
bool TextForm<Painter::Fill>::parse(Painter::Fill& value, std::string_view text) {
  return parseName(fills, value, text);
}
std::string TextForm<Painter::Fill>::print(Painter::Fill value) {
  return std::string(fills.at(static_cast<std::size_t>(value)));
}

// Takes the sprite's size only where none was given: a size delta of zero with both anchors at the
// same point. With the anchors apart, zero is kept.
void Image::created() {
  const Object& at = object();
  if (sprite && at.sizeDelta() == Vec2{} && at.anchorMin() == at.anchorMax()) setNativeSize();
}

void Image::setNativeSize() {
  if (sprite) object().setSize(sprite.size());
}

std::optional<Vec2> Image::preferredSize() const {
  return sprite ? std::optional(sprite.size()) : std::nullopt;
}

void Image::draw(Painter& painter, const Affine& toWorld, Color tint) {
  Rect rect = object().rect();
  if (!painter.visible(toWorld, rect)) return;
  // Set before the sprite is looked at, so it holds for the plain box too.
  painter.setAdditive(additive);
  if (!sprite) return painter.box(toWorld, rect, tint);
  if (aspect) {
    const Vec2 size = sprite.size();
    // The smaller ratio wins, so the whole sprite fits. A 100 by 50 sprite in a 200 by 200
    // rectangle is scaled by min(2, 4) = 2 to 200 by 100, and centred with 50 free above and
    // below.
    const Vec2 fitted = size * std::min(rect.w / size.x, rect.h / size.y);
    rect = {rect.center().x - fitted.x / 2, rect.center().y - fitted.y / 2, fitted.x, fitted.y};
  }
  switch (type) {
    case Type::sliced:
      return painter.sprite(sprite, toWorld, rect, tint);
    case Type::simple:
      return painter.plain(sprite, toWorld, rect, tint);
    case Type::tiled:
      return painter.tiled(sprite, toWorld, rect, tint);
    case Type::filled:
      return painter.filled(sprite, toWorld, rect, tint, fill, amount);
  }
}

// Answers true only when sure: a rotated image is refused, because its world bounds are larger
// than the image. Alpha of the groups above is not counted here.
bool Image::covers(Rect world) const {
  if (!opaque || color.a * shade.a < 1 || !object().toWorld().upright()) return false;
  const Rect own = object().worldBounds();
  return own.x <= world.x && own.y <= world.y && own.right() >= world.right() && own.top() >= world.top();
}

void RawImage::copied(const Component& from) {
  // This override replaces the base version, so without the call ownSorting would not be carried
  // over.
  Drawable::copied(from);
  texture = static_cast<const RawImage&>(from).texture;
  part = static_cast<const RawImage&>(from).part;
}

void RawImage::draw(Painter& painter, const Affine& toWorld, Color tint) {
  if (!texture) return;
  const Vec2 size{static_cast<float>(texture->width()), static_cast<float>(texture->height())};
  const Rect rect = object().rect();
  const Painter::Part whole{{rect.x, rect.y},
                            {rect.w, rect.h},
                            {part.x * size.x, (1 - part.top()) * size.y},
                            {part.w * size.x, part.h * size.y},
                            Color()};
  painter.parts(*texture, toWorld, {&whole, 1}, tint);
}

}  // namespace engine
