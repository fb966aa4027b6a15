#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"

struct SDL_Texture;

namespace engine {

// Pixels in memory, premultiplied RGBA, and their copy on the graphics card, which is refreshed on demand.
// Made and written on any one thread at a time; drawn on the frame thread. Pixel rectangles count from the
// lower left.
class Texture {
 public:
  Texture(int width, int height);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  // PNG or JPEG; null when the bytes are no picture. `premultiplied`: the file already is, as our own pages
  // are.
  static std::shared_ptr<Texture> decode(std::span<const std::uint8_t> bytes, bool premultiplied = false);
  std::vector<std::uint8_t> encodePng() const;

  int width() const { return width_; }
  int height() const { return height_; }
  std::uint32_t* row(int y) {
    return pixels_.data() + static_cast<std::size_t>(height_ - 1 - y) * width_;
  }  // y from below
  const std::uint32_t* row(int y) const { return const_cast<Texture*>(this)->row(y); }
  void fill(std::uint32_t premultipliedRgba);
  void copyRect(const Texture& from, int fromX, int fromY, int width, int height, int x, int y);
  void changed() { changed_ = true; }  // after writing pixels: the next drawing sends them to the card

 private:
  friend class Painter;
  int width_, height_;
  std::vector<std::uint32_t> pixels_;
  bool changed_ = true;
  SDL_Texture* onCard_ = nullptr;
};

// A named part of a texture, as sheets hold them. A light value; false when it is none.
class Sprite {
 public:
  struct Data {
    std::string name;
    std::shared_ptr<Texture> texture;
    int x = 0, y = 0, w = 0, h = 0;                // pixels, from the texture's upper left
    float density = 1;                             // pixels a design unit
    int left = 0, bottom = 0, right = 0, top = 0;  // borders of a nine-slice, in pixels
  };
  Sprite() = default;
  explicit Sprite(std::shared_ptr<const Data> data) : data_(std::move(data)) {}
  // A whole texture as a sprite, for downloaded pictures.
  static Sprite whole(std::shared_ptr<Texture> texture, std::string name, float density = 1);

  explicit operator bool() const { return data_ != nullptr; }
  const Data& operator*() const { return *data_; }
  const Data* operator->() const { return data_.get(); }
  const std::string& name() const;
  Vec2 size() const;  // in design units
  bool sliced() const { return data_ && (data_->left | data_->bottom | data_->right | data_->top); }
  friend bool operator==(const Sprite&, const Sprite&) = default;

 private:
  std::shared_ptr<const Data> data_;
};

// Templates and code name a sprite as "Textures/UI/uicommon:btn_l_001". A missing one is logged once and
// gives a visible stand-in.
template <>
struct TextForm<Sprite> {
  static bool parse(Sprite& value, std::string_view text);
  static std::string print(const Sprite& value);
};

}  // namespace engine
