/*
 * Plays the attacks of other players as icons that fly at the boss, and does the damage at the
 * moment of the hit. SetUserData queues an attack in the player's place, and one act routine per
 * place works the queue off, blow by blow. RemoveUser only marks the place; the same routine frees
 * it once the queue is empty. An attack without a place goes straight to DamageEffectCreate.
 */
#include "game/battle_view/boss/PortalBossHelperAction.h"

#include "engine/text/Text.h"
#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/ui/icons/ProfileIconFactory.h"

namespace Orvane {
namespace {

constexpr float outside = 140;  // from a place to beyond the edge of the layout

// Starts scaling and moving together but returns only the move. Both take the same time, so
// waiting for the move covers the scaling too.
Tween IconMove(Object& icon, Vec2 to, float size, float seconds, Ease ease) {
  scaleTo(icon, size, seconds).ease(ease);
  return moveTo(icon, to.x, to.y, seconds).ease(ease);
}

Vec2 beyondEdge(const Object& place) { return {place.worldPosition().x < 0 ? -outside : outside, 0}; }

}  // namespace

// The picture and the name of another player.
class HelperUserIcon : public Component {
 public:
  Ref<Object> picturePoint;
  Ref<Text> name;
  FIELDS(picturePoint, name)

  void SetInit(const Net::Api::UserData::UserProfilData& profil) {
    name->text = profil.name;
    name->ellipsize();
    ProfileIconFactory::Create(profil.profilImage,
                               [this](Object& icon) { icon.setParent(picturePoint.get()); });
  }
};

COMPONENT(HelperUserIcon)
COMPONENT(PortalBossHelperAction)

void PortalBossHelperAction::SetUserData(std::int64_t userID, int damage) {
  Place* place = placeFor(userID);
  if (!place) return DamageEffectCreate(damage);
  place->leaving = false;
  place->blows.push_back(damage);
  // A running act takes the new blow from the queue by itself. A second one would move the same
  // icon at the same time.
  if (!place->acting.running()) place->acting = run(act(place));
}

void PortalBossHelperAction::RemoveUser(std::int64_t userID) {
  for (Place& place : places_) {
    if (place.user != userID) continue;
    place.leaving = true;
    if (!place.acting.running()) place.acting = run(act(&place));
  }
}

// Returns the player's place. A player without one gets the first free place, with an icon that
// waits outside the screen.
PortalBossHelperAction::Place* PortalBossHelperAction::placeFor(std::int64_t userID) {
  const auto* profil = battle().session().portalProgressInfo->getHelperData(std::to_string(userID));
  if (!profil) return nullptr;
  if (const auto own = std::ranges::find(places_, userID, &Place::user); own != places_.end()) return &*own;
  const auto free = std::ranges::find(places_, 0, &Place::user);
  if (free == places_.end()) return nullptr;
  // Both lists have the same size since created(), so a place and its point share an index.
  Object& point = *_ObjectPoint.at(free - places_.begin());
  auto& icon = _UserIcon.instantiate<HelperUserIcon>(&point);
  icon.SetInit(*profil);
  icon.object().setLocalPosition(beyondEdge(point));
  free->user = userID;
  free->icon = icon.object();
  return &*free;
}

Step<> PortalBossHelperAction::act(Place* place) {
  Object& icon = *place->icon;
  const Object& home = *icon.parent();
  if (icon.localPosition().length() > 1) co_await IconMove(icon, {}, 1, 0.2f, Ease::outQuint);
  for (; !place->blows.empty(); place->blows.pop_front()) {
    afterimage(icon);
    // The icon's position is relative to its place, so the place's own position is subtracted: a
    // boss centre at (0, 100) and a place at (-200, 40) give the target (200, 60).
    co_await IconMove(icon, battle().battleEnemy->getNowEnemyCenter() - home.localPosition(), 0.6f, 0.3f,
                      Ease::inQuint);
    DamageEffectCreate(place->blows.front());
    co_await IconMove(icon, {}, 1, 0.2f, Ease::outQuart);
  }
  if (!place->leaving) co_return;
  // The icon flies out on its own while the place is already free, so the next player can get it
  // at once.
  IconMove(icon, beyondEdge(home), 1, 0.3f, Ease::inQuad).then([&icon] { icon.destroy(); });
  *place = {};
}

void PortalBossHelperAction::afterimage(const Object& icon) {
  Object& ghost = icon.get<HelperUserIcon>().picturePoint->clone(icon.parent());
  CanvasGroup& group = ghost.add<CanvasGroup>();
  group.blocksRaycasts = false;
  tween(ghost, 0.8f, 0, 0.3f, [&group](float alpha) { group.alpha = alpha; });
  scaleTo(ghost, ghost.scale().x * 4, 0.3f).ease(Ease::inQuart).then([&ghost] { ghost.destroy(); });
}

void PortalBossHelperAction::DamageEffectCreate(int damage) {
  MapBattleManager& fight = battle();
  // Blows still queued when the boss dies are shown by the icon but change nothing.
  if (damage <= 0 || fight.EnemyDeadCheck()) return;
  fight.effectManager->SkillDamageEffectCreate(damage, false, fight.battleEnemy->getNowEnemyCenter());
  fight.EnemyDamageADD(damage, false);
}

}  // namespace Orvane
