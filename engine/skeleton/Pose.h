#pragma once
#include <memory>
#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

// The state of a figure at one moment: the placement of its bones and the pictures in its slots.
class Pose {
 public:
  struct Slot {
    int shown = -1;
    Color color;
  };

  explicit Pose(std::shared_ptr<const SkeletonData> data);

  // Puts the bones and the draw order back to the set-up pose. Slots keep their pictures until an animation
  // or a caller changes them.
  void reset();
  void resetSlots();
  void apply(const SkeletonData::Animation& animation, float time);
  void finish();  // places the bones; call it after all animations of the moment were applied

  const SkeletonData& data() const { return *data_; }
  std::vector<Slot> slots;
  const std::vector<int>& order() const { return order_; }
  Vec2 local(int bone) const { return bones_.at(static_cast<std::size_t>(bone)).position; }
  const Affine& placed(int bone) const { return placed_.at(static_cast<std::size_t>(bone)); }
  // The position of a mesh corner.
  Vec2 corner(const SkeletonData::Corner& corner) const;

 private:
  struct Bone {
    Vec2 position;
    float angle;
    Vec2 scale;
  };
  std::shared_ptr<const SkeletonData> data_;
  std::vector<Bone> bones_;
  std::vector<Affine> placed_;
  std::vector<int> order_;
};

}  // namespace engine
