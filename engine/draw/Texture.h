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

// Pixels in memory (premultiplied RGBA) and their copy on the GPU, which is refreshed when needed. One thread
// at a time may create and write a texture; it is drawn on the frame thread. Pixel rectangles start at the
// lower left.
class Texture {
 public:
  using Decode = std::function<std::shared_ptr<Texture>()>;

  Texture(int width, int height);
  // Creates a texture whose pixels a worker decodes after the first call of want(). Whoever needs the pixels
  // earlier waits for them. `decode` returns a texture of the same size, or null, which gives a stand-in. A
  // large texture frees its pixels once the GPU has them, and is decoded again when they are needed.
  // `decodeHalf`, if given, is a faster way to make half().
  Texture(int width, int height, Decode decode, Decode decodeHalf = nullptr);
  void want(float density = 1) const;  // starts decoding; `density`: texture pixels for each design unit
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  // Decodes PNG or JPEG; null when the bytes are no picture. `premultiplied`: the file's colours already are,
  // as in our own textures.
  static std::shared_ptr<Texture> decode(std::span<const std::uint8_t> bytes, bool premultiplied = false);

  // A chequered texture, shown in place of a missing picture.
  static std::shared_ptr<Texture> standIn(int width, int height);
  std::vector<std::uint8_t> encodePng() const;

  int width() const { return width_; }
  int height() const { return height_; }
  std::uint32_t* row(int y) {  // y counts from the bottom
    const std::uint32_t* pixels = std::as_const(*this).row(y);
    decode_ = nullptr;  // written pixels can't be decoded again
    return const_cast<std::uint32_t*>(pixels);
  }
  const std::uint32_t* row(int y) const {
    finish();
    return pixels_.get() + static_cast<std::size_t>(height_ - 1 - y) * static_cast<std::size_t>(width_);
  }
  void fill(std::uint32_t premultipliedRgba);
  void copyRect(const Texture& from, int fromX, int fromY, int width, int height, int x, int y);
  // To be called after writing pixels: the next drawing sends all of them, or only this rectangle, to the
  // GPU.
  void changed() { changed(0, 0, width_, height_); }
  void changed(int x, int y, int width, int height);

  // A copy of half the width and height, made at the first call. A picture that is drawn much smaller than it
  // is would get ragged edges without it.
  const Texture& half() const;

  // Sets the position of a wholly white pixel, from the upper left. Boxes in one colour use it, so that they
  // can be drawn together with the sprites.
  void setWhite(Vec2 pixel) { white_ = pixel; }

 private:
  friend class Painter;
  friend class GpuTextures;
  struct Area {
    int x, y, w, h;  // from the upper left
  };
  // The copy on the GPU. For flashes it is twice as high and holds the white silhouettes below the pictures.
  struct GpuCopy {
    SDL_Texture* texture = nullptr;
    unsigned context = 0;  // number of the renderer that made it; other renderers can't use it
    bool silhouettes = false;
  };
  struct Free {
    SDL_Surface* surface;  // owns the pixels, if set
    Free() : surface(nullptr) {}
    explicit Free(SDL_Surface* of) : surface(of) {}
    void operator()(std::uint32_t* pixels) const;
  };
  std::size_t count() const { return static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_); }
  bool large() const { return decode_ && count() > 768 * 1024; }
  std::unique_ptr<Texture> halved() const;
  // Sets half_, which can be decoded again like this texture.
  void adopt(std::unique_ptr<Texture> half) const;
  void finish() const;  // waits until the pixels are there
  // Whether the pixels are there; if not, starts a worker that decodes them.
  bool ready() const;
  void release() const;  // frees the pixels, which the GPU has now

  int width_, height_;
  // A texture that has to be decoded holds neither pixels_ nor half_ before that, and both afterwards. half_ stays
  // alone once the GPU has the pixels, or when a small window needed only the half; finish() brings pixels_ back.
  mutable std::unique_ptr<std::uint32_t[], Free> pixels_;
  Decode decode_, decodeHalf_;
  mutable std::future<std::shared_ptr<Texture>> decoding_;
  mutable bool wanted_ = false;
  Vec2 white_{-1, -1};
  mutable std::unique_ptr<Texture> half_;
  const Texture* whole_ = nullptr;  // the full-sized texture, if this is its half
  mutable std::vector<Area> changed_;
  mutable GpuCopy gpuCopy_;
};

// The copies of textures on the GPU, all for the one renderer. Textures may be destroyed on any thread and
// may outlive the renderer.
class GpuTextures {
 public:
  static void open(SDL_Renderer* renderer);
  static void close();  // to be called before the renderer is destroyed
  // Brings a texture's copy up to date.
  static void refresh(const Texture& texture, bool silhouettes);
  // Does the same for a large texture without delaying the frame: sends a part of it at each call. Returns
  // true when all of it is there.
  static bool approach(const Texture& texture);
  // To be called once a frame: frees the copies of destroyed textures.
  static void sweep();
  // Whether anything was sent to the GPU since the last call.
  static bool changed();

 private:
  friend class Texture;
  static void discard(const Texture::GpuCopy& copy);
  static void make(const Texture& texture, bool silhouettes);
  static void send(const Texture& texture, const Texture::Area& area);
};

// A named part of a texture, as listed in a sprite sheet. Cheap to copy; an empty sprite converts to false.
class Sprite {
 public:
  struct Data {
    std::string name;
    std::shared_ptr<Texture> texture;
    int x = 0, y = 0, w = 0, h = 0;                // pixels, from the texture's upper left
    float density = 1;                             // pixels for each design unit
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
  bool unique() const { return data_.use_count() == 1; }  // no other copy exists
  friend bool operator==(const Sprite&, const Sprite&) = default;

 private:
  std::shared_ptr<const Data> data_;
};

// Templates and code name a sprite as "Textures/UI/uicommon:btn_l_001"; see Sheets.h.
template <>
struct TextForm<Sprite> {
  static bool parse(Sprite& value, std::string_view text);
  static std::string print(const Sprite& value);
};

}  // namespace engine
