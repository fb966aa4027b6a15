#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"

struct SDL_Renderer;

namespace engine {

// Collects everything that is drawn in a frame into as few draw calls as possible. Positions are world
// positions (design units, the origin in the middle of the 540 x 960 layout, y up). All colours are
// premultiplied.
class Painter {
 public:
  struct Vertex {
    Vec2 position;  // world
    Vec2 pixel;     // in the texture, from its upper left
    Color tint;
  };

  // Stretches a sprite over a rectangle; the borders of a sliced sprite keep their size.
  void sprite(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint);
  // Stretches the whole sprite, ignoring its borders.
  void plain(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint);
  void tiled(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint);
  // Where the filling starts; radial: clockwise from the top.
  enum class Fill { left, right, bottom, top, radial };
  void filled(const Sprite& sprite, const Affine& toWorld, Rect rect, Color tint, Fill fill, float amount);
  void box(const Affine& toWorld, Rect rect, Color tint);  // one plain colour
  void triangles(const Texture& texture, std::span<const Vertex> vertices, std::span<const int> indices);

  // Many upright parts of one texture that are drawn together, such as the characters of a text.
  struct Part {
    Vec2 at;  // lower left, in the coordinates of toWorld
    Vec2 size;
    Vec2 pixel, span;  // in the texture, from its upper left
    Color tint;
  };
  void parts(const Texture& texture, const Affine& toWorld, std::span<const Part> parts, Color tint);

  // Additive drawing adds light instead of covering what is behind.
  void setAdditive(bool additive) { additive_ = additive; }
  // Mixes everything drawn from now on towards a colour, by the colour's alpha (1: a flat silhouette). A
  // transparent colour ends this.
  void setFlash(Color flash) { flash_ = flash; }

  // Limits drawing to an upright world rectangle; nested ones are intersected.
  void pushClip(Rect world);
  void popClip();

  float pixelsPerUnit() const { return view_.pixelsPerUnit(); }
  Rect view() const { return view_.world(); }  // the part of the world that the window shows
  // Whether any of the rectangle lies in the window, so that callers can skip what lies outside.
  bool visible(const Affine& toWorld, Rect rect) const;

  Painter();
  ~Painter();

 private:
  friend class Screen;
  struct Batches;
  void begin(const View& view);
  bool changed() const;  // whether end() would draw anything different from the last time
  void end(SDL_Renderer* renderer);
  void reset();  // resets clips and effects, so that one drawable's settings don't affect the next
  // A vertex in window pixels, with a premultiplied tint.
  struct Corner {
    Vec2 at, pixel;
    std::uint32_t tint;
  };
  // Adds a part of a texture to the mesh that send() draws.
  void piece(const Affine& toPixels, Rect rect, Rect pixels, std::uint32_t tint, bool sharp = true);
  // `smaller`: may use a half-sized copy of the texture.
  void send(const Texture& texture, bool smaller = true);
  // A texture's copy on the GPU.
  struct Target {
    SDL_Texture* texture;
    Vec2 size;
    Vec2 white;        // pixel in the texture that is wholly white, see Texture::setWhite
    float silhouette;  // offset of the white silhouette below the picture, in pixels
  };
  void send(const Target& target);
  Affine toPixels(const Affine& toWorld) const;

  std::unique_ptr<Batches> batches_;
  bool additive_ = false;
  bool waitsForTextures_ = false;  // waits for large textures instead of drawing their half-sized copies
  Color flash_{0, 0, 0, 0};
  View view_;
  std::vector<Rect> clips_;  // in window pixels; the last one applies
  std::vector<Corner> mesh_;
  std::vector<int> indices_;
};

}  // namespace engine
