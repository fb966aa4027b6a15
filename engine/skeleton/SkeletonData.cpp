/*
 * Finds the parts of a skeleton by name through indexOf(), places bones relative to their parents
 * for the set-up pose, and reads timelines between their keys.
 */
#include "engine/skeleton/SkeletonData.h"

#include <algorithm>

namespace engine {

namespace {

template <class List>
int indexOf(const List& list, std::string_view name) {
  // When names occur twice, the first one wins.
  for (std::size_t i = 0; i < list.size(); ++i)
    if (list[i].name == name) return static_cast<int>(i);
  return -1;
}

}  // namespace

int SkeletonData::Slot::find(std::string_view attachment) const { return indexOf(attachments, attachment); }
int SkeletonData::findBone(std::string_view bone) const { return indexOf(bones, bone); }
int SkeletonData::findSlot(std::string_view slot) const { return indexOf(slots, slot); }

const SkeletonData::Animation* SkeletonData::findAnimation(std::string_view animation) const {
  const int index = indexOf(animations, animation);
  // The pointer is valid only while this data exists and its list of animations stays unchanged.
  return index < 0 ? nullptr : &animations[static_cast<std::size_t>(index)];
}

std::vector<Affine> SkeletonData::setup() const {
  std::vector<Affine> placed;
  placed.reserve(bones.size());
  for (const Bone& bone : bones) {
    const Affine own = Affine::place(bone.position, bone.angle, bone.scale);
    placed.push_back(bone.parent < 0 ? own : placed[static_cast<std::size_t>(bone.parent)] * own);
  }
  return placed;
}

std::array<float, 4> SkeletonData::Timeline::at(float time) const {
  // Needs at least one key, and keys sorted by time. Before the first key its value holds, and
  // after the last key that one's.
  const auto next =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  if (next == keys.begin()) return keys.front().value;
  const Key& from = next[-1];
  if (next == keys.end() || from.step) return from.value;
  // The divisor is never 0, because next is later than time and from is not. Between 0 at 1 s and
  // 10 at 3 s, a time of 1.5 s gives a share of 0.25 and, without easing, the value 2.5.
  const float share = eased(from.ease, (time - from.time) / (next->time - from.time));
  std::array<float, 4> value = from.value;
  for (std::size_t i = 0; i < value.size(); ++i) value[i] += (next->value[i] - value[i]) * share;
  return value;
}

}  // namespace engine
