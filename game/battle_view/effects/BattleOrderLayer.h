#pragma once

// The drawing order of a battle's parts within the sorting layer "Battle", from back to front.
namespace Orvane::BattleOrderLayer {

inline constexpr int Enemy_AttackBack = 8, Enemy_Skeleton = 10, Enemy_AttackFront = 12,
                     SkillEffect_Enemy = 15, UserDeckEffect = 40, UserDeckSkillEffect = 41, InfoEffect = 50;

}  // namespace Orvane::BattleOrderLayer
