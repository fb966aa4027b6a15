/*
 * Takes a drawing apart into parts that hang on bones, and gives them out as sprites, as the text
 * of a skeleton or as one assembled portrait. The constructor does the reading and drawing: first
 * the root, then the other children in their order, which fill bones_, slots_, parts_ and
 * motions_, and last a size that was not given. The public methods only read these lists. Drawings
 * count in design units with y downwards, cut-out pictures in pixels, and the skeleton in design
 * units from the root with y upwards.
 */
#include "tools/skeletons/Figure.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "tools/pictures/Expression.h"
#include "tools/skeletons/Layers.h"
#include "tools/skeletons/Light.h"
#include "tools/skeletons/Motion.h"

namespace {

std::string toText(double number) { return Expression::toText(number); }

// Splits at white space, so "90,180 60,170" gives two points, while "90, 180" fails because of the
// space inside the point. Empty text gives an empty list, by which the callers notice a missing
// attribute.
std::vector<Figure::Point> points(const std::string& text) {
  std::vector<Figure::Point> result;
  std::istringstream stream(text);
  for (std::string word; stream >> word;) {
    const std::size_t comma = word.find(',');
    if (comma == std::string::npos) throw std::runtime_error("'" + word + "' is no point \"x,y\"");
    result.push_back(
        {Expression::toNumber(word.substr(0, comma)), Expression::toNumber(word.substr(comma + 1))});
  }
  return result;
}

std::string serialise(pugi::xml_node node) {
  std::ostringstream stream;
  node.print(stream, "", pugi::format_raw);
  return stream.str();
}

}  // namespace

Figure::Figure(SpriteSource source) : source_(std::move(source)) {
  pugi::xml_document document;
  // The second flag keeps white space that is the only content of an element, which pugixml would
  // otherwise drop.
  if (!document.load_string(source_.svg.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single))
    throw std::runtime_error("is no picture");
  const pugi::xml_node svg = document.document_element();
  // The definitions and the root are read ahead of the loop, wherever they stand in the drawing,
  // because each part is drawn with definitions_ and each bone is placed relative to root_. Bones
  // and parts do depend on their order: a parent must stand above its children.
  definitions_ = serialise(svg.child("defs"));
  readRoot(svg.child("root"));
  for (pugi::xml_node node : svg.children()) {
    const std::string name = node.name();
    if (name == "bone") {
      const std::vector<Point> at = points(node.attribute("at").value());
      if (at.size() != 1) throw std::runtime_error("<bone> needs name and at=\"x,y\"");
      addBone(node.attribute("name").value(), node.attribute("parent").as_string("root"), at[0]);
    } else if (name == "g") {
      readPart(node);
    } else if (name == "motion") {
      motions_.push_back(
          {node.attribute("name").value(), node.attribute("length").as_double(1), node.text().as_string()});
    } else if (name != "defs" && name != "root" && !name.empty()) {
      throw std::runtime_error("<" + name + "> stands outside of a part");
    }
  }
  Box all;
  bool any = false;
  for (const Part& part : parts_) {
    if (part.picture.width == 0 || part.slot == "shadow") continue;
    const Box box{part.left, part.top, part.left + part.picture.width, part.top + part.picture.height};
    all = any ? Box{std::min(all.left, box.left), std::min(all.top, box.top), std::max(all.right, box.right),
                    std::max(all.bottom, box.bottom)}
              : box;
    any = true;
  }
  // Without a size in the drawing, the visible parts other than the shadow give it. The height
  // counts from the root upwards, so what hangs below the root adds nothing. With density 2, a box
  // from 20 to 400 across and a top at 40 below a root with y 230 gives 190 by 210.
  if (width_ == 0) {
    width_ = (all.right - all.left) / double(source_.density);
    height_ = root_.y - all.top / double(source_.density);
  }
  // Halfway up the box, straight above or below the root, unless the drawing has its own bone of
  // this name.
  if (std::none_of(bones_.begin(), bones_.end(), [](const Bone& bone) { return bone.name == "p_center"; }))
    addBone("p_center", "root", {root_.x, (all.top + all.bottom) / 2.0 / source_.density});
}

void Figure::readRoot(pugi::xml_node node) {
  // The root is in the middle of the drawing unless `at` moves it. A missing node has only empty
  // attributes in pugixml, so the defaults then stay and width_ remains 0, which makes the
  // constructor measure the figure.
  root_ = {source_.width / 2, source_.height / 2};
  if (const std::vector<Point> at = points(node.attribute("at").value()); !at.empty()) root_ = at[0];
  if (const std::vector<Point> size = points(node.attribute("size").value()); !size.empty())
    width_ = size[0].x, height_ = size[0].y;
  soft_ = node.attribute("soft").as_bool();
  addBone("root", "", root_);
}

void Figure::addBone(const std::string& name, const std::string& parent, Point at) {
  if (name.empty()) throw std::runtime_error("a bone without a name");
  if (!parent.empty() &&
      std::none_of(bones_.begin(), bones_.end(), [&](const Bone& bone) { return bone.name == parent; }))
    throw std::runtime_error("bone '" + name + "' hangs on '" + parent + "', which stands nowhere above");
  // Parents always come before their children in this list. The place is kept relative to the
  // root, not to the parent: with the root at 100,230, a bone at 90,180 is stored as -10,50.
  bones_.push_back({name, parent, inSkeleton(at)});
}

// Reads a part such as <g bone="tail" parent="body" at="90,180 60,170 40,140">. The first point is the joint.
// With more than two points the part bends, and each point except the last gets a bone: tail, tail2, …
void Figure::readPart(pugi::xml_node group) {
  Part part;
  part.bone = group.attribute("bone").value();
  part.slot = group.attribute("slot").as_string(part.bone.c_str());
  part.look = group.attribute("look").as_string(part.slot.c_str());
  part.density = source_.density;
  try {
    if (part.bone.empty()) throw std::runtime_error("<g> outside of a part needs a bone");
    const auto known =
        std::find_if(bones_.begin(), bones_.end(), [&](const Bone& bone) { return bone.name == part.bone; });
    part.chain = points(group.attribute("at").value());
    // A bone that exists already stays where it is, so another look for the same bone can reuse
    // the whole chain. `at` then only describes the part's own chain.
    if (known == bones_.end()) {
      if (part.chain.empty()) throw std::runtime_error("a new bone needs at=\"x,y\"");
      std::string parent = group.attribute("parent").as_string("root");
      // Three points make two bones, each hanging on the one before. A single point still makes
      // one bone, hence the lower limit of 1.
      for (std::size_t i = 0; i < std::max<std::size_t>(part.chain.size() - 1, 1); ++i) {
        const std::string name = i == 0 ? part.bone : part.bone + std::to_string(i + 1);
        addBone(name, parent, part.chain[i]);
        parent = name;
      }
    }
    auto slot =
        std::find_if(slots_.begin(), slots_.end(), [&](const Slot& s) { return s.name == part.slot; });
    // The first part that names a slot decides its bone, its blending and its position in the
    // drawing order. Its look comes first in `looks`, and that is the one portrait shows.
    if (slot == slots_.end())
      slot = slots_.insert(slots_.end(), {part.slot, part.bone, {}, group.attribute("additive").as_bool()});
    slot->looks.push_back(part.look);

    Picture whole(int(std::lround(source_.width * source_.density)),
                  int(std::lround(source_.height * source_.density)));
    drawLayers(group, "", "", whole);
    if (Box box = seen(whole); !box.empty()) {
      // Leaves some transparent pixels around the part, so that it does not touch its neighbours on smaller
      // copies of the texture.
      constexpr int clear = 3;
      box = {std::max(0, box.left - clear), std::max(0, box.top - clear),
             std::min(whole.width, box.right + clear), std::min(whole.height, box.bottom + clear)};
      part.picture = cut(whole, box);
      part.left = box.left, part.top = box.top;
    }
    // Equal widths and equal pixels also mean equal heights. Parts that are copies themselves are
    // passed over, so `same` names a sprite that sprites() really gives out.
    for (const Part& other : parts_)
      if (other.same.empty() && other.picture.width == part.picture.width && part.picture.width > 0 &&
          other.picture.pixels == part.picture.pixels) {
        part.same = other.slot + "." + other.look;
        break;
      }
  } catch (const std::exception& fault) {
    throw std::runtime_error("part '" + part.slot + "': " + fault.what());
  }
  parts_.push_back(std::move(part));
}

Picture Figure::drawLayer(const std::string& svg) const {
  const int pixelWidth = int(std::lround(source_.width * source_.density)),
            pixelHeight = int(std::lround(source_.height * source_.density));
  return drawSvg(
      "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' viewBox='0 0 " +
          toText(source_.width) + ' ' + toText(source_.height) + "'>" + definitions_ + svg + "</svg>",
      pixelWidth, pixelHeight);
}

// Draws the layers of a part. Each child is a layer; a child with a `finish` further inside is a group of
// layers. "soft" layers are rounded and lit, "mark" layers are painted on the soft layer below and lit with
// it, and "flat" layers stay as drawn. `glass` makes a soft layer partly transparent.
void Figure::drawLayers(pugi::xml_node group, const std::string& before, const std::string& after,
                        Picture& whole) const {
  for (pugi::xml_node layer = group.first_child(); layer; layer = layer.next_sibling()) {
    if (layer.type() != pugi::node_element) continue;
    if (!layer.attribute("finish") &&
        layer.find_node([](pugi::xml_node inner) { return inner.attribute("finish"); })) {
      // The opening tag is rebuilt and put around each layer inside, so that a transform on the
      // group still applies although the layers are drawn one by one.
      std::string open = "<g";
      for (pugi::xml_attribute attribute : layer.attributes())
        open += ' ' + std::string(attribute.name()) + "='" + attribute.value() + '\'';
      drawLayers(layer, before + open + '>', "</g>" + after, whole);
      continue;
    }
    Picture drawn = drawLayer(before + serialise(layer) + after);
    const std::string finish = layer.attribute("finish").as_string(soft_ ? "soft" : "flat");
    if (finish == "flat") {
      lay(drawn, whole, 0, 0);
      continue;
    }
    if (finish != "soft") throw std::runtime_error("finish is soft, flat or, after a soft layer, mark");
    Light light{.density = double(source_.density)};
    // These values belong to the soft layer and must be read before the loop below moves `layer`
    // on to its marks. That loop uses up the marks, so the outer loop does not meet them; a mark
    // without a soft layer before it ends in the error above.
    light.line = layer.attribute("line").as_double(light.line);
    light.relief = layer.attribute("relief").as_double(light.relief);
    light.gloss = layer.attribute("gloss").as_double(light.gloss);
    light.rim = layer.attribute("rim").as_double(light.rim);
    const double glass = layer.attribute("glass").as_double(1);
    while (layer.next_sibling().attribute("finish").value() == std::string("mark")) {
      layer = layer.next_sibling();
      lay(drawLayer(before + serialise(layer) + after), drawn, 0, 0, true);
    }
    Box box = seen(drawn);
    if (box.empty()) continue;
    // With a line of 1.5 units at density 2, the margin is 3 + 2 = 5 pixels.
    const int margin = int(std::ceil(light.line * light.density)) + 2;
    box = {std::max(0, box.left - margin), std::max(0, box.top - margin),
           std::min(drawn.width, box.right + margin), std::min(drawn.height, box.bottom + margin)};
    Picture lit = light(cut(drawn, box));
    // Scales colour and opacity alike: with glass 0.5, a byte of 200 becomes 100.
    if (glass < 1)
      for (std::uint8_t& part : lit.pixels) part = std::uint8_t(std::lround(part * glass));
    lay(lit, whole, box.left, box.top);
  }
}

std::vector<Sprite> Figure::sprites() const {
  std::vector<Sprite> result;
  for (const Part& part : parts_)
    if (part.picture.width > 0 && part.same.empty())
      result.push_back(
          {.name = part.slot + "." + part.look, .picture = part.picture, .density = source_.density});
  return result;
}

Picture Figure::portrait() const {
  Picture whole(int(std::lround(source_.width * source_.density)),
                int(std::lround(source_.height * source_.density)));
  for (const Slot& slot : slots_)
    for (const Part& part : parts_)
      if (part.slot == slot.name && part.look == slot.looks.front() && part.picture.width > 0 &&
          part.slot != "shadow")
        lay(part.picture, whole, part.left, part.top);
  return cut(whole, seen(whole));
}

std::string Figure::size() const { return toText(std::ceil(width_)) + ' ' + toText(std::ceil(height_)); }

std::string Figure::skeleton(const std::string& sheet) const {
  std::string text = "skeleton " + source_.name + ' ' + toText(std::ceil(width_)) + ' ' +
                     toText(std::ceil(height_)) + "\nsheet " + sheet + '\n';
  for (const Bone& bone : bones_) {
    // The file wants places relative to the parent. A bone at -10,50 below a parent at -4,30 is
    // written as -6 20; the root has no parent and keeps 0 0.
    Point offset = bone.at;
    for (const Bone& parent : bones_)
      if (parent.name == bone.parent) offset = {bone.at.x - parent.at.x, bone.at.y - parent.at.y};
    text += "bone " + bone.name + ' ' + (bone.parent.empty() ? "-" : bone.parent) + ' ' + toText(offset.x) +
            ' ' + toText(offset.y) + '\n';
  }
  for (const Slot& slot : slots_)
    text += "slot " + slot.name + ' ' + slot.bone + (slot.additive ? " additive\n" : "\n");
  for (const Part& part : parts_) writePart(text, part);
  for (const Motion& motion : motions_)
    text += writeMotion(motion.name, motion.length, motion.text, bones_, slots_);
  return text;
}

void Figure::writePart(std::string& text, const Part& part) const {
  const bool bends = part.chain.size() > 2;
  text += (bends ? "mesh " : "picture ") + part.slot + ' ' + part.look + ' ';
  if (part.picture.width == 0) {
    text += "-\n";
    return;
  }
  text += part.same.empty() ? part.slot + "." + part.look : part.same;
  if (bends) {
    text += '\n';
    writeMesh(text, part);
    return;
  }
  const Point middle = inSkeleton({(part.left + part.picture.width / 2.0) / part.density,
                                   (part.top + part.picture.height / 2.0) / part.density});
  // Measures from the slot's bone and not from the part's, which can differ when a later look
  // names another bone. Both searches succeed, because readPart has entered the slot and its bone.
  const auto slot =
      std::find_if(slots_.begin(), slots_.end(), [&](const Slot& s) { return s.name == part.slot; });
  const auto bone =
      std::find_if(bones_.begin(), bones_.end(), [&](const Bone& b) { return b.name == slot->bone; });
  text += ' ' + toText(middle.x - bone->at.x) + ' ' + toText(middle.y - bone->at.y) + '\n';
}

// Writes a grid of triangles over the part. Each corner follows the bone whose section of the chain is
// nearest; near a joint it also follows the neighbouring bone.
void Figure::writeMesh(std::string& text, const Part& part) const {
  // About one cell for every 14 units, but from 2 to 8: a part of 200 pixels at density 2 is 100
  // units wide and gets 7 columns.
  const int columns = std::clamp(int(part.picture.width / part.density / 14), 2, 8),
            rows = std::clamp(int(part.picture.height / part.density / 14), 2, 8);
  const auto boneName = [&](std::size_t i) { return i == 0 ? part.bone : part.bone + std::to_string(i + 1); };
  const std::size_t stretches = part.chain.size() - 1;
  for (int y = 0; y <= rows; ++y)
    for (int x = 0; x <= columns; ++x) {
      const double u = double(x) / columns, v = double(y) / rows;
      const Point at{(part.left + u * part.picture.width) / part.density,
                     (part.top + v * part.picture.height) / part.density};
      double nearest = 1e9, along = 0;
      for (std::size_t i = 0; i < stretches; ++i) {
        const Point from = part.chain[i], way{part.chain[i + 1].x - from.x, part.chain[i + 1].y - from.y};
        // The share of the section at which the corner is nearest to it, kept between the two
        // joints. The lower limit avoids a division by zero when two points coincide.
        const double share = std::clamp(((at.x - from.x) * way.x + (at.y - from.y) * way.y) /
                                            std::max(way.x * way.x + way.y * way.y, 1e-6),
                                        0.0, 1.0);
        const double away = std::hypot(from.x + way.x * share - at.x, from.y + way.y * share - at.y);
        if (away < nearest - 1e-6) nearest = away, along = double(i) + share;
      }
      // At the tip, `along` equals the number of sections, which would name a bone after the last
      // one.
      const std::size_t bone = std::min(std::size_t(along), stretches - 1);
      const double inside = along - double(bone);
      const Point place = inSkeleton(at);
      text += "corner " + toText(u) + ' ' + toText(v) + ' ' + toText(place.x) + ' ' + toText(place.y) + ' ' +
              boneName(bone);
      // The neighbour's weight grows from 0 in the middle of a section to 0.5 at the joint, so
      // that the bend is smooth. With `along` 1.2, the corner follows the second bone and, with
      // 0.3, the first; with 0.9 it follows the first and, with 0.4, the second.
      if (inside < 0.5 && bone > 0) text += ' ' + boneName(bone - 1) + ' ' + toText(0.5 - inside);
      if (inside > 0.5 && bone + 1 < stretches) text += ' ' + boneName(bone + 1) + ' ' + toText(inside - 0.5);
      text += '\n';
    }
  text += "triangles";
  const auto filled = [&](int column, int row) {
    // Neighbouring cells share these limits, so no pixel is left out: 100 pixels in 7 columns give
    // 0 to 13, then 14 to 27.
    const int left = part.picture.width * column / columns,
              right = part.picture.width * (column + 1) / columns;
    const int top = part.picture.height * row / rows, bottom = part.picture.height * (row + 1) / rows;
    for (int y = top; y < bottom; ++y)
      for (int x = left; x < right; ++x)
        if (part.picture.pixels[(std::size_t(y) * std::size_t(part.picture.width) + std::size_t(x)) * 4 + 3])
          return true;
    return false;
  };
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < columns; ++x) {
      // Skips cells without a visible pixel. Their corners stay in the list, so the numbering
      // below holds.
      if (!filled(x, y)) continue;
      // Corners are numbered row by row, with one more than there are columns in each row. With 2
      // columns, the cell at 1,1 starts at corner 4 and gives the triangles 4 5 7 and 5 8 7, which
      // turn the same way.
      const int corner = y * (columns + 1) + x;
      for (int index :
           {corner, corner + 1, corner + columns + 1, corner + 1, corner + columns + 2, corner + columns + 1})
        text += ' ' + std::to_string(index);
    }
  text += '\n';
}
