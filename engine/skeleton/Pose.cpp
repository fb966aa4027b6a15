/*
 * Computes where the bones of a figure are and what its slots show. For each moment, reset() comes
 * first, then apply() for every animation, then finish(). apply() only changes the bones' own
 * values; finish() turns them into placed_, which corner() reads.
 */
#include "engine/skeleton/Pose.h"

#include <algorithm>
#include <numeric>

namespace engine {

// slots is declared before data_, so it is sized while the parameter still holds the data. The
// members after data_ must read data_, because the parameter has been moved from.
Pose::Pose(std::shared_ptr<const SkeletonData> data)
    : slots(data->slots.size()),
      data_(std::move(data)),
      bones_(data_->bones.size()),
      placed_(data_->bones.size()),
      order_(data_->slots.size()) {
  resetSlots();
  reset();
  finish();
}

void Pose::reset() {
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    const SkeletonData::Bone& setup = data_->bones[i];
    bones_[i] = {setup.position, setup.angle, setup.scale};
  }
  std::iota(order_.begin(), order_.end(), 0);
}

void Pose::resetSlots() {
  for (std::size_t i = 0; i < slots.size(); ++i) slots[i] = {data_->slots[i].shown, data_->slots[i].color};
}

void Pose::apply(const SkeletonData::Animation& animation, float time) {
  using Kind = SkeletonData::Timeline::Kind;
  for (const SkeletonData::Timeline& timeline : animation.timelines) {
    const std::array<float, 4> value = timeline.at(time);
    const auto target = static_cast<std::size_t>(timeline.target);
    if (timeline.kind == Kind::tint) {
      slots[target].color = {value[0], value[1], value[2], value[3]};
    } else if (timeline.kind == Kind::show) {
      slots[target].shown = static_cast<int>(value[0]);
    } else {
      // Values are relative to the set-up, not to the current pose: a set-up angle of 10 and a
      // value of 5 give 15, whatever an earlier animation set.
      const SkeletonData::Bone& setup = data_->bones[target];
      Bone& bone = bones_[target];
      if (timeline.kind == Kind::turn) bone.angle = setup.angle + value[0];
      if (timeline.kind == Kind::move) bone.position = setup.position + Vec2{value[0], value[1]};
      if (timeline.kind == Kind::scale) bone.scale = setup.scale * Vec2{value[0], value[1]};
    }
  }
  // The last order in the list that has begun wins, so the list must be sorted by time.
  for (const SkeletonData::Order& order : animation.orders)
    if (order.time <= time) order_ = order.slots;
}

void Pose::finish() {
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    const Affine own = Affine::place(bones_[i].position, bones_[i].angle, bones_[i].scale);
    const int parent = data_->bones[i].parent;
    placed_[i] = parent < 0 ? own : placed_[static_cast<std::size_t>(parent)] * own;
  }
}

Vec2 Pose::corner(const SkeletonData::Corner& corner) const {
  const Vec2 first = placed(corner.bones[0])(corner.at[0]);
  if (corner.second == 0) return first;
  // With a second weight of 0.25, the points (10, 0) and (14, 4) blend to (11, 1).
  return first * (1 - corner.second) + placed(corner.bones[1])(corner.at[1]) * corner.second;
}

}  // namespace engine
