#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/pictures/Picture.h"
#include "tools/pictures/SheetSource.h"
#include "tools/pictures/SheetWriter.h"

// A figure that is drawn as a whole and taken apart at its joints. Its source is one SVG picture whose groups
// name bones; content/skeletons/README.md describes it. The result is a sheet of parts and a .skel file.
class Figure {
 public:
  explicit Figure(SpriteSource source);

  [[nodiscard]] std::vector<Sprite> sprites() const;
  // `sheet` is the resource path of the sheet that holds the sprites.
  [[nodiscard]] std::string skeleton(const std::string& sheet) const;
  // All parts as set up, cut to what is seen.
  [[nodiscard]] Picture portrait() const;
  [[nodiscard]] std::string size() const;  // "190 210"

  struct Point {
    double x = 0, y = 0;
  };
  struct Bone {
    std::string name, parent;
    Point at;  // in the skeleton
  };
  struct Slot {
    std::string name, bone;
    std::vector<std::string> looks;
    bool additive = false;
  };

 private:
  struct Part {
    std::string slot, look;
    Picture picture;           // empty: shows nothing
    int left = 0, top = 0;     // of the picture, in pixels of the whole
    std::vector<Point> chain;  // joints in the whole; the last one is the tip. More than two: it bends
    std::string bone;
    double density = 0;
    std::string same;  // the sprite of another part with the same picture
  };

  void readRoot(pugi::xml_node root);
  void readPart(pugi::xml_node group);
  void addBone(const std::string& name, const std::string& parent, Point at);
  void drawLayers(pugi::xml_node group, const std::string& before, const std::string& after,
                  Picture& whole) const;
  [[nodiscard]] Picture drawLayer(const std::string& svg) const;
  void writePart(std::string& text, const Part& part) const;
  void writeMesh(std::string& text, const Part& part) const;
  [[nodiscard]] Point inSkeleton(Point whole) const { return {whole.x - root.x, root.y - whole.y}; }

  const SpriteSource source;
  std::string definitions;
  Point root;
  double width = 0, height = 0;  // of the figure, as set up
  bool soft = false;
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<Part> parts;
  struct Motion {
    std::string name;
    double length;
    std::string text;
  };
  std::vector<Motion> motions;
};

// The whole monster of that name, from the folder where all of them are drawn.
Picture portraitOf(const std::filesystem::path& monsters, const std::string& name);
