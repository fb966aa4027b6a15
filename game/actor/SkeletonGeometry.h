#pragma once
#include "engine/skeleton/Skeleton.h"

namespace Orvane {

// Positions on a skeleton, in the coordinates of its object.
struct SkeletonGeometry {
  using Skeleton = engine::Skeleton;
  using Vec2 = engine::Vec2;

  // The middle of a monster's body in the setup pose. Nothing when the skeleton has no such bone.
  static std::optional<Vec2> getMonsterCenterPoint(const Skeleton& sk) {
    const int bone = sk.data().findBone("p_center");
    if (bone < 0) return {};
    return sk.data().setup().at(bone)({0, 0});
  }
  static std::optional<Vec2> getMonsterPoint(const Skeleton& sk) { return getMonsterCenterPoint(sk); }
  // A bone's position in the setup pose, relative to its parent bone. (0, 0) when there is no such bone.
  static Vec2 GetTargetPoint(const Skeleton& sk, std::string_view targetName) {
    return sk.boneSetup(targetName).value_or(Vec2());
  }
  static Vec2 getMonsterScale(const Skeleton& sk) { return sk.data().size; }
  static Vec2 getMonsterOffset(const Skeleton& sk) { return {0, sk.data().size.y}; }
};

}  // namespace Orvane
