#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

namespace engine {

// A sprite over its object's rectangle; without one, a plain box of its colour. An object whose template
// gives it no size takes the sprite's.
class Image : public Drawable {
 public:
  // How the sprite meets the rectangle. A sliced one keeps the borders that its sheet gives it.
  enum class Type { sliced, simple, tiled, filled };
  Sprite sprite;
  Type type = Type::sliced;
  Painter::Fill fill = Painter::Fill::left;  // filled: from where …
  float amount = 1;                          // … and how much of it shows
  bool aspect = false;                       // keeps the sprite's proportions, in the middle of the rectangle
  bool additive = false;                     // shines on what is behind
  bool opaque = false;                       // no part of its sprite lets anything through
  FIELDS(sprite, color, type, fill, amount, aspect, additive, opaque, raycastTarget)

  void setNativeSize();
  void draw(Painter& painter, const Affine& toWorld, Color tint) override;
  bool covers(Rect world) const override;
  std::optional<Vec2> preferredSize() const override;

 protected:
  void created() override;
};

// A texture that is made or changed while the game runs: the map, a downloaded picture, a battle's
// background.
class RawImage : public Drawable {
 public:
  std::shared_ptr<Texture> texture;
  Rect part{0, 0, 1, 1};  // what of it shows, in shares of its size, from the lower left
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
