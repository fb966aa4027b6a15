#pragma once

#include <filesystem>
#include <list>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "tools/pictures/Expression.h"

// One sprite as a complete SVG document. Lengths are in design units.
struct SpriteSource {
  std::string name, svg;
  std::string place;  // file:line, for messages
  double width = 0, height = 0;
  int density = 2;
  double left = 0, bottom = 0, right = 0, top = 0;
};

// The palette and the shared parts of content/style/. Reads the picture sheets that use them.
// content/style/README.md describes the language.
class Style {
 public:
  explicit Style(const std::filesystem::path& folder);

  std::vector<SpriteSource> readSheet(const std::filesystem::path& file) const;

 private:
  friend class SheetReader;

  struct Source {
    explicit Source(const std::filesystem::path& path);
    std::string place(pugi::xml_node node) const;  // file:line

    std::filesystem::path file;
    std::string text;
    pugi::xml_document document;
  };
  struct Part {
    const Source* source;
    pugi::xml_node node;
  };

  std::list<Source> sources_;
  std::map<std::string, Part> parts_;
  Expression::Names colours_;
};
