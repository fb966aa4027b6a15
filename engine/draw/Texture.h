#pragma once
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <future>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/draw/Geometry.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;

namespace engine {

// Pixels in memory, premultiplied RGBA, and their copy on the GPU, which is refreshed on demand.
// Made and written on any one thread at a time; drawn on the frame thread. Pixel rectangles count from the
// lower left.
class Texture {
 public:
  using Decode = std::function<std::shared_ptr<Texture>()>;

  Texture(int width, int height);
  // Its pixels are decoded on a worker once somebody wants it; who needs them first waits for them. `decode`
  // gives a texture of the same size, or null for a stand-in. A large one gives up its memory once the GPU
  // has what is drawn of it, and is decoded again when more is needed. `decodeHalf` is a quicker way to its
  // half(), if there is one.
  Texture(int width, int height, Decode decode, Decode decodeHalf = nullptr);
  void want(float density = 1) const;  // pixels a design unit of what will be drawn of it
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  // PNG or JPEG; null when the bytes are no picture. `premultiplied`: the file already is, as our own pages
  // are.
  static std::shared_ptr<Texture> decode(std::span<const std::uint8_t> bytes, bool premultiplied = false);

  // A chequered one, for a picture that is missing.
  static std::shared_ptr<Texture> standIn(int width, int height);
  std::vector<std::uint8_t> encodePng() const;

  int width() const { return width_; }
  int height() const { return height_; }
  std::uint32_t* row(int y) {  // y from below
    const std::uint32_t* pixels = std::as_const(*this).row(y);
    decode_ = nullptr;  // what is written has to stay
    return const_cast<std::uint32_t*>(pixels);
  }
  const std::uint32_t* row(int y) const {
    finish();
    return pixels_.get() + static_cast<std::size_t>(height_ - 1 - y) * static_cast<std::size_t>(width_);
  }
  void fill(std::uint32_t premultipliedRgba);
  void copyRect(const Texture& from, int fromX, int fromY, int width, int height, int x, int y);
  // After writing pixels: the next drawing sends them to the GPU, all or only that rectangle.
  void changed() { changed(0, 0, width_, height_); }
  void changed(int x, int y, int width, int height);

  // Half as wide and high, made when first asked for: pictures drawn much smaller than they are would get
  // ragged edges.
  const Texture& half() const;

  // A wholly white pixel that plain boxes use, so that they need no other texture; from the upper left.
  void setWhite(Vec2 pixel) { white_ = pixel; }

 private:
  friend class Painter;
  friend class GpuTextures;
  struct Area {
    int x, y, w, h;  // from the upper left
  };
  // The copy on the GPU. One for flashing holds the white silhouettes below the pictures.
  struct GpuCopy {
    SDL_Texture* texture = nullptr;
    unsigned context = 0;  // a renderer that was opened later knows nothing of it
    bool silhouettes = false;
  };
  struct Free {
    SDL_Surface* surface;  // that the pixels belong to, if any
    Free() : surface(nullptr) {}
    explicit Free(SDL_Surface* of) : surface(of) {}
    void operator()(std::uint32_t* pixels) const;
  };
  std::size_t count() const { return static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_); }
  bool large() const { return decode_ && count() > 768 * 1024; }
  std::unique_ptr<Texture> halved() const;
  void adopt(std::unique_ptr<Texture> half) const;  // which can be decoded again, as this one
  void finish() const;                              // afterwards the pixels are there
  bool ready() const;                               // whether they are; else a worker is at it
  void release() const;                             // gives up the pixels: the GPU has what is drawn of them

  int width_, height_;
  mutable std::unique_ptr<std::uint32_t[], Free> pixels_;
  Decode decode_, decodeHalf_;
  mutable std::future<std::shared_ptr<Texture>> decoding_;
  mutable bool wanted_ = false;
  Vec2 white_{-1, -1};
  mutable std::unique_ptr<Texture> half_;
  const Texture* whole_ = nullptr;  // of a decoded half
  mutable std::vector<Area> changed_;
  mutable GpuCopy gpuCopy_;
};

// The copies of textures on the GPU, on behalf of the one renderer. Textures may die on any thread and
// outlive the renderer.
class GpuTextures {
 public:
  static void open(SDL_Renderer* renderer);
  static void close();  // before the renderer goes
  // Brings a texture's copy up to date.
  static void refresh(const Texture& texture, bool silhouettes);
  // The same for a large picture without holding up the frame: a piece in each. True when it is all there.
  static bool approach(const Texture& texture);
  // Once a frame: frees the copies of textures that have died.
  static void sweep();
  // Whether anything came to the GPU since the last question.
  static bool changed();

 private:
  friend class Texture;
  static void discard(const Texture::GpuCopy& copy);
  static void make(const Texture& texture, bool silhouettes);
  static void send(const Texture& texture, const Texture::Area& area);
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
  bool unique() const { return data_.use_count() == 1; }  // nobody else uses it
  friend bool operator==(const Sprite&, const Sprite&) = default;

 private:
  std::shared_ptr<const Data> data_;
};

// Templates and code name a sprite as "Textures/UI/uicommon:btn_l_001", see Sheets.h.
template <>
struct TextForm<Sprite> {
  static bool parse(Sprite& value, std::string_view text);
  static std::string print(const Sprite& value);
};

}  // namespace engine
