#pragma once
#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/Texture.h"
#include "engine/tween/Tween.h"

namespace engine {

// The contents of a .skel file: bones, pictures and animations of a figure. Read once and shared by all
// figures that use it. README.md describes the format.
struct SkeletonData {
  struct Bone {
    std::string name;
    int parent = -1;  // always an earlier bone in the list
    Vec2 position{};
    float angle = 0;
    Vec2 scale{1, 1};
  };

  // A corner of a mesh follows one bone or two.
  struct Corner {
    Vec2 share;  // position in the sprite, 0 to 1, from its upper left
    std::array<int, 2> bones{};
    std::array<Vec2, 2> at;  // in the coordinates of these bones
    float second = 0;        // weight of the second bone, 0 to 1
  };

  struct Attachment {
    std::string name;
    Sprite sprite{};  // without a sprite nothing is drawn
    Affine place{};   // placement of the sprite's middle, relative to the slot's bone
    std::vector<Corner> corners{};
    std::vector<int> triangles{};  // three corner indices each; empty: a plain rectangle
  };

  struct Slot {
    std::string name;
    int bone = 0;
    int shown = -1;  // index of the shown attachment; -1: none
    Color color{};
    bool additive = false;
    std::vector<Attachment> attachments{};
    int find(std::string_view attachment) const;  // -1 when there is no attachment of that name
  };

  struct Key {
    float time = 0;
    std::array<float, 4> value{};
    Ease ease = Ease::linear;  // curve to the next key
    bool step = false;         // keeps the value until the next key, instead of moving towards it
  };
  struct Timeline {
    enum class Kind { turn, move, scale, tint, show } kind;
    int target = 0;  // index of a bone, or of a slot for tint and show
    std::vector<Key> keys{};
    std::array<float, 4> at(float time) const;
  };
  struct Order {
    float time = 0;
    std::vector<int> slots{};  // all slots, rear to front
  };
  struct Event {
    float time = 0;
    std::string name;
  };
  struct Animation {
    std::string name;
    float length = 0;
    std::vector<Timeline> timelines{};
    std::vector<Order> orders{};
    std::vector<Event> events{};  // by time
  };

  std::string name;
  Vec2 size;
  std::vector<Bone> bones;
  std::vector<Slot> slots;  // rear to front
  std::vector<Animation> animations;

  int findBone(std::string_view bone) const;
  int findSlot(std::string_view slot) const;
  const Animation* findAnimation(std::string_view animation) const;
  // The placement of the bones in the set-up pose, in the skeleton's coordinates.
  std::vector<Affine> setup() const;

  // Finds a sprite by its full name, "Skeletons/title:button".
  using FindSprite = std::function<Sprite(const std::string& name)>;
  // Throws std::runtime_error("file:line: what") on a damaged file.
  static std::shared_ptr<const SkeletonData> parse(std::string_view text, const std::string& file,
                                                   const FindSprite& sprite);
};

}  // namespace engine
