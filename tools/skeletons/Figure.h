#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/pictures/Picture.h"
#include "tools/pictures/SheetSource.h"
#include "tools/pictures/SheetWriter.h"

// A figure that is drawn in one piece and then taken apart at its joints. The source is an SVG picture whose
// groups name bones; content/skeletons/README.md describes it. The result is a sprite sheet with the parts,
// and a .skel file.
class Figure {
 public:
  explicit Figure(SpriteSource source);

  std::vector<Sprite> sprites() const;
  // The text of the .skel file. `sheet` is the resource path of the sheet with the sprites.
  std::string skeleton(const std::string& sheet) const;
  // A picture of the whole figure in its set-up pose, cropped to its visible part.
  Picture portrait() const;
  std::string size() const;  // "190 210"

  struct Point {
    double x = 0, y = 0;
  };
  struct Bone {
    std::string name, parent;
    Point at;  // in the skeleton's coordinates
  };
  struct Slot {
    std::string name, bone;
    std::vector<std::string> looks;
    bool additive = false;
  };

 private:
  struct Part {
    std::string slot, look;
    Picture picture;        // without a picture, the part shows nothing
    int left = 0, top = 0;  // position in the whole drawing, in pixels
    // Joints in the whole drawing; the last point is the tip. A part with more than two points bends.
    std::vector<Point> chain;
    std::string bone;
    double density = 0;
    std::string same;  // name of another part's sprite that has the same picture
  };

  void readRoot(pugi::xml_node root);
  void readPart(pugi::xml_node group);
  void addBone(const std::string& name, const std::string& parent, Point at);
  void drawLayers(pugi::xml_node group, const std::string& before, const std::string& after,
                  Picture& whole) const;
  Picture drawLayer(const std::string& svg) const;
  void writePart(std::string& text, const Part& part) const;
  void writeMesh(std::string& text, const Part& part) const;
  Point inSkeleton(Point whole) const { return {whole.x - root_.x, root_.y - whole.y}; }

  const SpriteSource source_;
  std::string definitions_;
  Point root_;
  double width_ = 0, height_ = 0;  // of the figure in its set-up pose
  bool soft_ = false;
  std::vector<Bone> bones_;
  std::vector<Slot> slots_;
  std::vector<Part> parts_;
  struct Motion {
    std::string name;
    double length;
    std::string text;
  };
  std::vector<Motion> motions_;
};

// The picture of a monster, from the folder of all monsters' sources.
Picture portraitOf(const std::filesystem::path& monsters, const std::string& name);
