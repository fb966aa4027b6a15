#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/Texture.h"

struct SDL_Renderer;

namespace engine {

// Collects everything that is drawn in a frame into as few calls as possible. Positions are world positions
// (design units, the origin in the middle of the 540 x 960 layout, y up). One blend mode: premultiplied.
class Painter {
 public:
  struct Vertex {
    Vec2 position;  // world
    Vec2 pixel;     // in the texture, from its upper left
    Color tint;
  };

  // A sprite stretched over a rectangle; its borders keep their size when it has some.
  void sprite(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint);
  void plain(const Sprite& sprite, const Affine& toWorld, Rect rect,
             Color tint);  // stretched whole, borders ignored
  void tiled(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint);
  enum class Fill { left, right, bottom, top, radial };  // where it starts; radial: clockwise from the top
  void filled(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint, Fill fill, float amount);
  void box(const Affine& toWorld, Rect rect, Color tint);  // one plain colour
  void triangles(const Texture& texture, std::span<const Vertex> vertices, std::span<const int> indices);

  // Light is added instead of covering what is behind.
  void setAdditive(bool additive) { additive_ = additive; }
  // Everything drawn from now on is mixed towards a colour by its alpha (1: a flat silhouette); clear ends
  // it.
  void setFlash(Color flash) { flash_ = flash; }

  // Upright world rectangles, nested ones are cut together.
  void pushClip(Rect world);
  void popClip();

  float pixelsPerUnit() const { return scale_; }
  Rect view() const { return view_; }  // what of the world the window shows

 private:
  friend class Screen;
  struct Impl;
  std::unique_ptr<Impl> impl_;
  bool additive_ = false;
  Color flash_{0, 0, 0, 0};
  float scale_ = 1;
  Rect view_{-270, -480, 540, 960};

 public:
  Painter();
  ~Painter();
};

}  // namespace engine
