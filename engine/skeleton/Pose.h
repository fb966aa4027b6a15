#pragma once
#include <memory>
#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

// A figure as it stands at one moment: where its bones are and what its slots show.
class Pose {
 public:
  struct Slot {
    int shown = -1;
    Color color;
  };

  explicit Pose(std::shared_ptr<const SkeletonData> data);

  // Bones and draw order as set up. Slots keep what they show until an animation or somebody changes it.
  void reset();
  void resetSlots();
  void apply(const SkeletonData::Animation& animation, float time);
  void finish();  // after all animations of the moment: places the bones

  const SkeletonData& data() const { return *data_; }
  std::vector<Slot> slots;
  const std::vector<int>& order() const { return order_; }
  Vec2 local(int bone) const { return bones_.at(static_cast<std::size_t>(bone)).position; }
  const Affine& placed(int bone) const { return placed_.at(static_cast<std::size_t>(bone)); }
  // Where a corner of a mesh is.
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
