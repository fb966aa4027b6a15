#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"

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

  // Many upright parts of one texture that belong together, as the characters of a text.
  struct Part {
    Vec2 at;  // lower left, in the coordinates of toWorld
    Vec2 size;
    Vec2 pixel, span;  // in the texture, from its upper left
    Color tint;
  };
  void parts(const Texture& texture, const Affine& toWorld, std::span<const Part> parts, Color tint);

  // Light is added instead of covering what is behind.
  void setAdditive(bool additive) { additive_ = additive; }
  // Everything drawn from now on is mixed towards a colour by its alpha (1: a flat silhouette); clear ends
  // it.
  void setFlash(Color flash) { flash_ = flash; }

  // Upright world rectangles, nested ones are cut together.
  void pushClip(Rect world);
  void popClip();

  float pixelsPerUnit() const { return view_.pixelsPerUnit(); }
  Rect view() const { return view_.world(); }  // what of the world the window shows
  // Whether any of this rectangle can show, so that what is far outside costs nothing.
  bool visible(const Affine& toWorld, Rect rect) const;

  Painter();
  ~Painter();

 private:
  friend class Screen;
  struct Batches;
  void begin(const View& view);
  bool changed() const;  // whether end() would draw anything else than the last time
  void end(SDL_Renderer* renderer);
  void reset();  // clips and effects, so that nobody's leftovers reach the next drawable
  // In window pixels, with a premultiplied tint.
  struct Corner {
    Vec2 at, pixel;
    std::uint32_t tint;
  };
  // Adds a part of a texture to the mesh that send() draws.
  void piece(const Affine& toPixels, Rect rect, Rect pixels, std::uint32_t tint, bool sharp = true);
  void send(const Texture& texture, bool smaller = true);  // may take a smaller copy, if that looks better
  // A texture's copy on the GPU.
  struct Target {
    SDL_Texture* texture;
    Vec2 size;
    Vec2 white;        // see Texture::setWhite
    float silhouette;  // how far below the picture its silhouette lies
  };
  void send(const Target& target);
  Affine toPixels(const Affine& toWorld) const;

  std::unique_ptr<Batches> batches_;
  bool additive_ = false;
  bool patient_ = false;  // waits for large pictures
  Color flash_{0, 0, 0, 0};
  View view_;
  std::vector<Rect> clips_;  // in window pixels; the last holds
  std::vector<Corner> mesh_;
  std::vector<int> indices_;
};

}  // namespace engine
