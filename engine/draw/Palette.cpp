/*
 * Turns text into colours. A text is first tried as a literal colour, then as a name in the
 * palette resource, which the first lookup reads into a map that later lookups share.
 */
#include <map>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/draw/Geometry.h"
#include "engine/platform/Resources.h"

namespace engine {
namespace {

// Finds a colour by the name that the pictures use; null when there is none.
const Color* findPaletteColor(std::string_view name) {
  static std::map<std::string, Color, std::less<>> palette;
  if (palette.empty()) {
    pugi::xml_document tree;
    tree.load_string(resources().read("Text/palette", ".xml").value_or("").c_str());
    for (const pugi::xml_node& colour : tree.document_element().children("colour"))
      Color::parse(colour.attribute("value").value(), palette[colour.attribute("name").value()]);
  }
  const auto found = palette.find(name);
  return found == palette.end() ? nullptr : &found->second;
}

}  // namespace

Color paletteColor(std::string_view name) {
  if (const Color* color = findPaletteColor(name)) return *color;
  throw std::out_of_range("the palette has no colour " + std::string(name));
}

bool TextForm<Color>::parse(Color& value, std::string_view text) {
  const std::size_t blank = text.find(' ');
  const std::string_view name = text.substr(0, blank);
  Color read;
  if (!Color::parse(name, read)) {
    const Color* named = findPaletteColor(name);
    if (!named) return false;
    read = *named;
  }
  // The number after the first blank replaces the colour's own alpha, so a palette name followed
  // by " 0.5" gives that colour with alpha 0.5.
  if (blank != text.npos && !setFromText({"", &read.a, typeOf<float>()}, text.substr(blank + 1)))
    return false;
  // Written only after the whole text has been read, so a failed parse leaves the caller's colour
  // as it was.
  value = read;
  return true;
}

}  // namespace engine
