#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/draw/Texture.h"

typedef struct FT_LibraryRec_* FT_Library;
typedef struct FT_FaceRec_* FT_Face;
typedef struct FT_StrokerRec_* FT_Stroker;

namespace engine {

// Draws characters into textures, at the size in which they are shown, and keeps them there. For the frame
// thread.
class Glyphs {
 public:
  Glyphs();
  ~Glyphs();

  // Width of a character as a fraction of the font size.
  float advance(char32_t character);

  // All lengths in pixels. `bold` thickens the strokes; `outline` grows the whole shape by that much.
  struct Look {
    float size, bold, outline;
  };
  struct Picture {
    int page = -1;     // number of the texture; -1: nothing to draw
    int x = 0, y = 0;  // in the texture, from the upper left
    int w = 0, h = 0;
    int left = 0, above = 0;  // from the pen position on the base line to the upper left corner
  };
  const Picture& picture(char32_t character, const Look& look);
  const Texture& page(int index) const { return *pages_[static_cast<std::size_t>(index)]; }
  // Changes when all textures were full and have been cleared: every picture must then be asked for again.
  unsigned generation() const { return generation_; }

 private:
  FT_Face faceOf(char32_t character);
  Picture make(char32_t character, const Look& look);
  Picture place(int width, int height);

  FT_Library library_ = nullptr;
  FT_Stroker stroker_ = nullptr;
  std::vector<FT_Face> faces_;  // the first font that has a character draws it
  std::unordered_map<char32_t, float> advances_;
  std::unordered_map<std::uint64_t, Picture> pictures_;
  std::vector<std::shared_ptr<Texture>> pages_;
  int x_ = 0, y_ = 0, rowHeight_ = 0;  // where the next picture goes on the last page
  unsigned generation_ = 0;
};

Glyphs& glyphs();

// Sets the folder with the fonts. Call it before the first text is drawn. The default is Debian's folder.
void setFontFolder(std::string folder);

}  // namespace engine
