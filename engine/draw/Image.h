#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

namespace engine {

// Draws a sprite over its object's rectangle; without a sprite, a box in one colour. If the template gives
// the object no size, the object takes the size of the sprite.
class Image : public Drawable {
 public:
  // How the sprite fills the rectangle. `sliced` keeps the borders that the sprite sheet names at their size.
  enum class Type { sliced, simple, tiled, filled };
  Sprite sprite;
  Type type = Type::sliced;
  Painter::Fill fill = Painter::Fill::left;  // filled: the side where the visible part begins …
  float amount = 1;                          // … and how much of the sprite is visible, from 0 to 1
  bool aspect = false;                       // keeps the sprite's proportions, in the middle of the rectangle
  bool additive = false;                     // adds light to what is behind
  // The sprite has no transparent pixel, so what lies behind it need not be drawn.
  bool opaque = false;
  FIELDS(sprite, color, type, fill, amount, aspect, additive, opaque, raycastTarget)

  void setNativeSize();
  void draw(Painter& painter, const Affine& toWorld, Color tint) override;
  bool covers(Rect world) const override;
  std::optional<Vec2> preferredSize() const override;

 protected:
  void created() override;
};

// Draws a texture that is made or changed while the game runs: the map, a downloaded picture, a battle's
// background.
class RawImage : public Drawable {
 public:
  std::shared_ptr<Texture> texture;
  Rect part{0, 0, 1, 1};  // the visible part, in fractions of the texture's size, from the lower left
  FIELDS(color, raycastTarget)

  void draw(Painter& painter, const Affine& toWorld, Color tint) override;

 protected:
  void copied(const Component& from) override;
};

template <>
struct TextForm<Image::Type> {
  static bool parse(Image::Type& value, std::string_view text);
  static std::string print(Image::Type value);
};
template <>
struct TextForm<Painter::Fill> {
  static bool parse(Painter::Fill& value, std::string_view text);
  static std::string print(Painter::Fill value);
};

}  // namespace engine
