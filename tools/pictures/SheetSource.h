#pragma once

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "tools/pictures/Expression.h"

// One sprite as a complete SVG document. Lengths are design units.
struct SpriteSource {
  std::string name, svg;
  std::string place;  // file:line, for messages
  double width = 0, height = 0;
  int density = 2;
  double left = 0, bottom = 0, right = 0, top = 0;
};

// The palette and the shared parts of content/style/, and the reader of picture sheets that are built from
// them. content/style/README.md describes the language.
class Style {
 public:
  explicit Style(const std::filesystem::path& folder);

  [[nodiscard]] std::vector<SpriteSource> readSheet(const std::filesystem::path& file) const;

 private:
  friend class SheetReader;

  struct Part {
    std::string place;
    pugi::xml_node node;
  };

  Expression::Names colours;
  std::map<std::string, Part> parts;
  std::vector<pugi::xml_document> documents;  // own the nodes of the parts
};
