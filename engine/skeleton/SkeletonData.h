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

// What a .skel file describes: the bones and pictures of a figure, and its animations. Read once and shared
// by all who show it. README.md describes the file.
struct SkeletonData {
  struct Bone {
    std::string name;
    int parent = -1;  // always an earlier one
    Vec2 position{};
    float angle = 0;
    Vec2 scale{1, 1};
  };

  // A corner of a mesh hangs on one bone or between two.
  struct Corner {
    Vec2 share;  // in the sprite, from its upper left: 0 to 1
    std::array<int, 2> bones{};
    std::array<Vec2, 2> at;  // in the coordinates of these bones
    float second = 0;        // how much of it follows the second bone
  };

  struct Attachment {
    std::string name;
    Sprite sprite{};  // none: this one shows nothing
    Affine place{};   // of the sprite's middle, in the slot's bone
    std::vector<Corner> corners{};
    std::vector<int> triangles{};  // three corners each; none: a plain picture
  };

  struct Slot {
    std::string name;
    int bone = 0;
    int shown = -1;  // of its attachments
    Color color{};
    bool additive = false;
    std::vector<Attachment> attachments{};
    int find(std::string_view attachment) const;  // -1 when it has none of that name
  };

  struct Key {
    float time = 0;
    std::array<float, 4> value{};
    Ease ease = Ease::linear;  // on the way to the next key
    bool step = false;         // stays until the next key
  };
  struct Timeline {
    enum class Kind { turn, move, scale, tint, show } kind;
    int target = 0;  // a bone, or a slot for tint and show
    std::vector<Key> keys{};
    std::array<float, 4> at(float time) const;
  };
  struct Order {
    float time = 0;
    std::vector<int> slots{};  // all of them, rear to front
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
  // Where the bones stand in the set-up pose, in the skeleton's coordinates.
  std::vector<Affine> setup() const;

  // Finds a sprite by its full name, "Skeletons/title:button".
  using FindSprite = std::function<Sprite(const std::string& name)>;
  // Throws std::runtime_error("file:line: what") on a damaged file.
  static std::shared_ptr<const SkeletonData> parse(std::string_view text, const std::string& file,
                                                   const FindSprite& sprite);
};

}  // namespace engine
