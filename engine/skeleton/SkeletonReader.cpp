/*
 * Turns the text of a .skel file into SkeletonData in a single pass. read() cuts the text into
 * lines, run() picks the handler by the first word, and the handlers take their arguments from
 * what is left in line_. Names are looked up among what has been read so far, so a bone, slot or
 * attachment has to stand above the lines that use it. Corners and triangles go to the attachment
 * added last, timelines, events and orders to the last animation. Any fault throws and ends the
 * reading, with the file and line in its message.
 */
#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

namespace {

using Kind = SkeletonData::Timeline::Kind;

// Reads a .skel file line by line. Each line holds a command and its arguments.
class SkeletonReader {
 public:
  SkeletonReader(SkeletonData& target, const SkeletonData::FindSprite& findSprite)
      : data_(target), findSprite_(findSprite) {}

  // Takes the text apart without copying it: line_ is a view into `text`. A last line without a
  // line break is read too, because both positions are capped at the size. Faults thrown while a
  // line runs are caught here, the one place that knows its number, and thrown again as "file:12:
  // ...".
  void read(std::string_view text, const std::string& file) {
    int number = 0;
    while (!text.empty()) {
      const std::size_t end = std::min(text.find('\n'), text.size());
      line_ = text.substr(0, end);
      text.remove_prefix(std::min(end + 1, text.size()));
      ++number;
      try {
        if (const std::string_view command = word(); !command.empty() && command[0] != '#') run(command);
      } catch (const std::exception& fault) {
        throw std::runtime_error(file + ":" + std::to_string(number) + ": " + fault.what());
      }
    }
    if (data_.bones.empty()) throw std::runtime_error(file + ": has no bones");
  }

 private:
  [[noreturn]] static void fail(const std::string& what) { throw std::runtime_error(what); }

  // Returns an empty view at the end of the line, which callers use as the sign that nothing is
  // left. "\r" counts as a blank, so files with Windows line ends read the same.
  std::string_view word() {
    line_.remove_prefix(std::min(line_.find_first_not_of(" \t\r"), line_.size()));
    const std::string_view found = line_.substr(0, line_.find_first_of(" \t\r"));
    line_.remove_prefix(found.size());
    return found;
  }
  // Looks ahead by reading a word and putting line_ back, so the word is still there for the next
  // reader.
  bool more() {
    const std::string_view kept = line_;
    const bool any = !word().empty();
    line_ = kept;
    return any;
  }
  std::string name() {
    const std::string_view found = word();
    if (found.empty()) fail("a name is missing");
    return std::string(found);
  }
  // The whole word has to be a finite number: "12x", "inf" and an empty word all fail, so a
  // missing argument is reported here too.
  static float number(std::string_view text) {
    float value = 0;
    const auto [rest, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || rest != text.data() + text.size() || !std::isfinite(value))
      fail("\"" + std::string(text) + "\" is no number");
    return value;
  }
  float number() { return number(word()); }
  float numberOr(float value) { return more() ? number() : value; }
  Vec2 point() {
    const float x = number();
    return {x, number()};
  }
  static Color color(std::string_view text) {
    Color value;
    if (!Color::parse(text, value)) fail("\"" + std::string(text) + "\" is no colour");
    return value;
  }

  // Reads a name and turns it into an index by `find`, which has to return a negative number for a
  // miss. Callers can use the result as an index without a further check.
  template <class Find>
  int known(const char* kind, Find find) {
    const std::string wanted = name();
    const int index = find(wanted);
    if (index < 0) fail("there is no " + std::string(kind) + " \"" + wanted + "\"");
    return index;
  }
  int bone() {
    return known("bone", [this](const std::string& wanted) { return data_.findBone(wanted); });
  }
  int slot() {
    return known("slot", [this](const std::string& wanted) { return data_.findSlot(wanted); });
  }

  void run(std::string_view command) {
    if (command == "skeleton") {
      data_.name = name();
      data_.size = point();
    } else if (command == "sheet") {
      sheet_ = name();
    } else if (command == "bone") {
      addBone();
    } else if (command == "slot") {
      addSlot();
    } else if (command == "picture" || command == "mesh") {
      addAttachment();
    } else if (command == "corner") {
      addCorner();
    } else if (command == "triangles") {
      addTriangles();
    } else if (command == "setup") {
      // The name is searched among the attachments the slot has so far, so a "setup" line belongs
      // below the picture or mesh that it names.
      const int index = slot();
      SkeletonData::Slot& target = data_.slots[static_cast<std::size_t>(index)];
      target.shown = known("attachment", [&](const std::string& wanted) { return target.find(wanted); });
    } else if (command == "animation") {
      // Braces evaluate from left to right, so the name is read before the length. Other
      // initialisers here that read several words rely on this as well.
      data_.animations.push_back({.name = name(), .length = number()});
    } else if (data_.animations.empty()) {
      fail("\"" + std::string(command) + "\" is no command here");
    } else if (command == "event") {
      const float time = number();
      data_.animations.back().events.push_back({time, name()});
      // Events may stand in any order in the file, unlike keys and orders. The stable sort keeps
      // events of the same time in the order of their lines.
      std::stable_sort(data_.animations.back().events.begin(), data_.animations.back().events.end(),
                       [](const auto& a, const auto& b) { return a.time < b.time; });
    } else if (command == "order") {
      addOrder();
    } else {
      addTimeline(command);
    }
    // Words that no handler has taken are an error, so a surplus argument is not dropped silently.
    // What is left starts with the blank before the next word, which substr(1) cuts off.
    if (more()) fail("too many words: \"" + std::string(line_.substr(1)) + "\"");
  }

  // A parent has to be known already, so its index is always lower than that of its child. "bone
  // arm body 10 0 30 2" gives position (10, 0), angle 30 and scale (2, 2), because a missing y
  // scale repeats x.
  void addBone() {
    SkeletonData::Bone added{.name = name()};
    if (data_.findBone(added.name) >= 0) fail("a second bone \"" + added.name + "\"");
    if (data_.bones.empty()) {
      if (word() != "-") fail("the first bone has no parent: \"-\"");
    } else {
      added.parent = bone();
    }
    added.position = point();
    added.angle = numberOr(0);
    added.scale.x = numberOr(1);
    added.scale.y = numberOr(added.scale.x);
    data_.bones.push_back(std::move(added));
    // Worked out again after each bone, so that addCorner() finds a placement for every bone index
    // known at that point.
    setup_ = data_.setup();
  }

  void addSlot() {
    SkeletonData::Slot added{.name = name(), .bone = bone()};
    if (data_.findSlot(added.name) >= 0) fail("a second slot \"" + added.name + "\"");
    while (more()) {
      const std::string_view option = word();
      if (option == "additive")
        added.additive = true;
      else
        added.color = color(option);
    }
    data_.slots.push_back(std::move(added));
  }

  // The first attachment added to a slot is the one shown in the set-up.
  void addAttachment() {
    const int index = slot();
    SkeletonData::Slot& owner = data_.slots[static_cast<std::size_t>(index)];
    SkeletonData::Attachment added{.name = name()};
    if (owner.find(added.name) >= 0) fail("a second attachment \"" + added.name + "\"");
    const std::string sprite = name();
    // "-" leaves the attachment without a sprite, and drawing skips it. Other names are looked up
    // in the sheet named by the latest "sheet" line.
    if (sprite != "-") added.sprite = findSprite_(sheet_ + ":" + sprite);
    const Vec2 position = more() ? point() : Vec2();
    const float angle = numberOr(0), scale = numberOr(1);
    added.place = Affine::place(position, angle, {scale, numberOr(scale)});
    owner.attachments.push_back(std::move(added));
    // Lifts a negative index to 0 and leaves a choice made by "setup" alone: max(2, 0) stays 2.
    owner.shown = std::max(owner.shown, 0);
    last_ = index;
  }

  SkeletonData::Attachment& lastAttachment() {
    if (last_ < 0) fail("no attachment stands above");
    return data_.slots[static_cast<std::size_t>(last_)].attachments.back();
  }

  // Reads the share of the sprite, the place in the set-up pose and one or two bones, with a
  // number after the second bone. With one bone both entries name it.
  void addCorner() {
    SkeletonData::Corner added;
    added.share = point();
    const Vec2 place = point();
    added.bones[0] = added.bones[1] = bone();
    if (more()) {
      added.bones[1] = bone();
      added.second = number();
    }
    // Stores the place as seen from each bone, so that the corner can follow the bone later. For a
    // bone at (100, 0) without turn or scale, the place (130, 20) becomes (30, 20).
    for (std::size_t i = 0; i < 2; ++i)
      added.at[i] = setup_[static_cast<std::size_t>(added.bones[i])].inverse()(place);
    lastAttachment().corners.push_back(added);
  }

  // Corner numbers count from 0 within the mesh and have to be known already, so "corner" lines
  // come first. Drawing relies on both checks: it uses the numbers as offsets and steps through
  // them in threes. Several "triangles" lines add up.
  void addTriangles() {
    SkeletonData::Attachment& mesh = lastAttachment();
    while (more()) {
      const float corner = number();
      if (corner < 0 || corner >= static_cast<float>(mesh.corners.size()))
        fail("a triangle without its corner");
      mesh.triangles.push_back(static_cast<int>(corner));
    }
    if (mesh.triangles.size() % 3 != 0) fail("a triangle needs three corners");
  }

  void addOrder() {
    SkeletonData::Order added{.time = number()};
    while (more()) added.slots.push_back(slot());
    // Sorts a copy, because the sequence itself is the drawing order. Every index is valid, so the
    // right count without repeats means each slot occurs once: of three slots, 2 0 1 passes and 0
    // 0 1 fails.
    std::vector<int> sorted = added.slots;
    std::sort(sorted.begin(), sorted.end());
    if (sorted.size() != data_.slots.size() ||
        std::adjacent_find(sorted.begin(), sorted.end()) != sorted.end())
      fail("an order names every slot once");
    std::vector<SkeletonData::Order>& orders = data_.animations.back().orders;
    if (!orders.empty() && added.time <= orders.back().time) fail("times must grow");
    orders.push_back(std::move(added));
  }

  // One line holds a whole timeline: a target, then keys of time, value and an optional curve.
  // "turn arm 0 0 inQuad 0.5 90" gives a key at 0 with value 0 and the curve inQuad, and one at
  // 0.5 with value 90.
  void addTimeline(std::string_view command) {
    static constexpr std::pair<std::string_view, Kind> kinds[] = {{"turn", Kind::turn},
                                                                  {"move", Kind::move},
                                                                  {"scale", Kind::scale},
                                                                  {"tint", Kind::tint},
                                                                  {"show", Kind::show}};
    const auto* kind = std::find_if(std::begin(kinds), std::end(kinds),
                                    [&](const auto& candidate) { return candidate.first == command; });
    if (kind == std::end(kinds)) fail("\"" + std::string(command) + "\" is no command");
    SkeletonData::Timeline added{.kind = kind->second};
    added.target = added.kind == Kind::tint || added.kind == Kind::show ? slot() : bone();
    while (more()) {
      SkeletonData::Key key{.time = number()};
      if (!added.keys.empty() && key.time <= added.keys.back().time) fail("times must grow");
      readValue(added, key);
      readEase(key);
      added.keys.push_back(key);
    }
    if (added.keys.empty()) fail("a timeline without keys");
    data_.animations.back().timelines.push_back(std::move(added));
  }

  void readValue(const SkeletonData::Timeline& timeline, SkeletonData::Key& key) {
    if (timeline.kind == Kind::turn) {
      key.value[0] = number();
    } else if (timeline.kind == Kind::tint) {
      const Color value = color(word());
      key.value = {value.r, value.g, value.b, value.a};
    } else if (timeline.kind == Kind::show) {
      const SkeletonData::Slot& owner = data_.slots[static_cast<std::size_t>(timeline.target)];
      const int shown = known("attachment", [&](const std::string& wanted) {
        // known() takes a negative index for a miss, so "-" (show nothing) travels as the count of
        // attachments, one past the last index, and becomes -1 below. With three attachments that
        // is 3, then -1.
        return wanted == "-" ? static_cast<int>(owner.attachments.size()) : owner.find(wanted);
      });
      key.value[0] = static_cast<float>(shown == static_cast<int>(owner.attachments.size()) ? -1 : shown);
      // The value is an index, and nothing lies between two attachments, so the key always steps.
      key.step = true;
    } else {
      const Vec2 value = point();
      key.value = {value.x, value.y};
    }
  }

  // Reads the optional word after a key's value: the curve to the next key, or "step".
  void readEase(SkeletonData::Key& key) {
    static constexpr std::pair<std::string_view, Ease> eases[] = {
        {"linear", Ease::linear},         {"inQuad", Ease::inQuad},       {"outQuad", Ease::outQuad},
        {"inOutQuad", Ease::inOutQuad},   {"inCubic", Ease::inCubic},     {"outCubic", Ease::outCubic},
        {"inOutCubic", Ease::inOutCubic}, {"inQuart", Ease::inQuart},     {"outQuart", Ease::outQuart},
        {"outQuint", Ease::outQuint},     {"outSine", Ease::outSine},     {"inExpo", Ease::inExpo},
        {"outExpo", Ease::outExpo},       {"inOutExpo", Ease::inOutExpo}, {"inBack", Ease::inBack},
        {"outBack", Ease::outBack},
    };
    // A word that doesn't start with a letter is the time of the next key, so it is put back for
    // addTimeline().
    const std::string_view kept = line_, found = word();
    if (found.empty() || !std::isalpha(static_cast<unsigned char>(found[0]))) {
      line_ = kept;
      return;
    }
    if (found == "step") {
      key.step = true;
      return;
    }
    const auto* ease = std::find_if(std::begin(eases), std::end(eases),
                                    [&](const auto& candidate) { return candidate.first == found; });
    if (ease == std::end(eases)) fail("\"" + std::string(found) + "\" is no curve");
    key.ease = ease->second;
  }

  SkeletonData& data_;
  const SkeletonData::FindSprite& findSprite_;
  std::string_view line_;
  std::string sheet_;
  // Placement of each bone in the set-up pose, by bone index.
  std::vector<Affine> setup_;
  int last_ = -1;  // the slot that got the last attachment
};

}  // namespace

std::shared_ptr<const SkeletonData> SkeletonData::parse(std::string_view text, const std::string& file,
                                                        const FindSprite& sprite) {
  // Filled through a mutable pointer and handed out as const. If reading throws, the half-filled
  // data is freed and the caller gets none of it.
  auto data = std::make_shared<SkeletonData>();
  SkeletonReader(*data, sprite).read(text, file);
  return data;
}

}  // namespace engine
