/*
 * Shows a level-up badge in two ways that share one template. The first Create lets the skeleton
 * play and destroys the badge at its end. The second only places and scales the badge; UpdateLabel
 * then animates scale and alpha through a table of keys, and has to be run by the caller.
 */
#include "game/battle_view/result/BattleResultMonsterLevelUp.h"

#include <cmath>

#include "engine/skeleton/Skeleton.h"
#include "game/core/LoadManager.h"

namespace Orvane {
namespace {

// The badge grows from 0 to 1 while it fades in, then keeps its size and fades out. The last key
// is just a goal, so its time and curves are unused.
constexpr std::array<BattleResultMonsterLevelUp::AnimeKey, 3> animeKey{{
    {0.5f, 0, 0, {1, 1, 3}, {1, 5, 0}},
    {0.5f, 1, 1, {1, 1, 0}, {1, 5, 0}},
    {0, 1, 0, {}, {}},
}};

BattleResultMonsterLevelUp* place(Object& parent) {
  const Template prefab = LoadManager::load("Prefabs/UI/BattleResult/Dynamic/BattleResultMonsterLevelUp");
  if (!prefab) return nullptr;
  auto& badge = prefab.instantiate<BattleResultMonsterLevelUp>(&parent);
  badge.object().setLocalPosition({});
  return &badge;
}

}  // namespace

COMPONENT(BattleResultMonsterLevelUp)

void BattleResultMonsterLevelUp::Create(Object& parent, const char* sortingLayerName, int orderInLayer) {
  BattleResultMonsterLevelUp* made = place(parent);
  if (!made) return;
  auto& picture = made->object().get<Skeleton>();
  picture.setSorting(sortingLayerName, orderInLayer);
  picture.on(Skeleton::Moment::end, [&picture](const auto&) { picture.object().destroy(); });
}

BattleResultMonsterLevelUp* BattleResultMonsterLevelUp::Create(Object& parent, float scale) {
  BattleResultMonsterLevelUp* made = place(parent);
  if (made) made->object().setScale(scale);
  return made;
}

Step<> BattleResultMonsterLevelUp::UpdateLabel() {
  auto& group = object().get<CanvasGroup>();
  for (std::size_t i = 0; i + 1 < animeKey.size(); ++i) {
    const AnimeKey &from = animeKey.at(i), &to = animeKey.at(i + 1);
    co_await tween(object(), 0, 1, from.time, [this, &group, &from, &to](float share) {
      object().setScale(from.scaleLeap.Calc(share, from.scale, to.scale));
      group.alpha = from.alphaLeap.Calc(share, from.alpha, to.alpha);
    });
    // The wait comes after the first step. bPause is set here, so clearing it during the pop-up
    // has no effect.
    if (i > 0) continue;
    bPause = true;
    co_await until([this] { return !bPause; });
  }
  object().destroy();
}

// Both ends stay fixed: 0 gives 0 and 1 gives 1. With powers of 1, t = 0.5 becomes 0.5 to the
// power 0.5, about 0.71. Easing 3 turns that into about 1.16, past the goal, before the curve
// settles back to 1.
float BattleResultMonsterLevelUp::AnimeLeap::Tick(float t) const {
  const float way = std::pow(std::pow(t, std::pow(1 - t, pow1)), pow0);
  if (easing == 0) return way;
  const float left = way - 1;
  return left * left * (easing + left * (easing + 1)) + 1;
}

}  // namespace Orvane
