/*
 * Fills the plates around the enemy from its `EnemyInfo` and turns the result of an offer into a
 * line of text. `ScoutEnemyReaction` needs its `SetInit` before `ViewReaction`, since the line for
 * a joined enemy contains the stored name.
 */
#include "game/gacha/scout/ScoutPlates.h"

#include "engine/draw/Sheets.h"

namespace Orvane {

COMPONENT(EnemyNamePlate)
COMPONENT(ScoutEnemyReaction)
COMPONENT(EnemyComment)
COMPONENT(ScoutUseDiaDialog)

void EnemyNamePlate::SetInit(const EnemyInfo& info) {
  // A rarity of 0 takes the picture for 1, and 9 the one for 7.
  _RareImage->sprite =
      sprite("Textures/UI/uibattle_com:icon_star_" + std::to_string(std::clamp(info.rarity, 1, 7)));
  // Has to follow the assignment, as the size comes from the new sprite.
  _RareImage->setNativeSize();
  _NameText->text = info.name;
  ChangeFriendIcon(info.pickupType == ACTOR_TEMPER::GOOD);
}

void EnemyNamePlate::ChangeFriendIcon(bool friendly) {
  _FriendlyIcon->setActive(friendly);
  _UnFriendlyIcon->setActive(!friendly);
}

void ScoutEnemyReaction::tell(std::string text) {
  _Text->text = std::move(text);
  StartAppearance();
}

void ScoutEnemyReaction::ViewReaction(int result) {
  if (result < 0)
    tell("逃げられてしまった！");
  else if (result == 0)
    tell("どうやら気に入らなかったようだ･･･");
  else
    tell("<color=#FFC000FF>" + enemyName_ + "</color>が仲間になった！");
}

void EnemyComment::SetInit(const EnemyInfo& info) {
  _NameText->text = info.name;
  _CommentText->text = info.pickupFlaver;
}

void ScoutUseDiaDialog::SetInit(std::string main, int count) {
  _MainText->text = std::move(main);
  _DiaCount->text = std::to_string(count);
}

}  // namespace Orvane
