/*
 * Fills the rank dialog with the new rank and its limits, then fades it in. `create` loads the
 * prefab below the given parent and calls `setParameter`; if the prefab is missing, nothing
 * appears. Closing fades the dialog out and then destroys it, and the result page can wait for
 * that by watching the parent's children.
 */
#include "game/battle_view/result/PlayerRankUpDialog.h"

#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(PlayerRankUpDialog)

void PlayerRankUpDialog::create(Object& parent, const Net::Api::BeforeAfter& rank) {
  if (const Template dialog = LoadManager::load("Prefabs/UI/BattleResult/PlayerRankUpDialog"))
    dialog.instantiate<PlayerRankUpDialog>(&parent).setParameter(rank);
}

void PlayerRankUpDialog::setParameter(const Net::Api::BeforeAfter& rank) {
  m_beforeRank->text = std::to_string(rank.before);
  m_afterRank->text = std::to_string(rank.after);
  const MasterUserLevelTable *before = game().master.getUserLevelTable(rank.before),
                             *after = game().master.getUserLevelTable(rank.after);
  // Takes the limit as a pointer to member, so one function serves three rows of the table. A
  // limit that rises from 50 to 55 shows "55" and "(+5)". Without a rise, or without the old row,
  // the gain text is left alone.
  const auto show = [&](int MasterUserLevelTable::*limit, Text& now, Text& gain) {
    if (!after) return;
    now.text = std::to_string(after->*limit);
    if (before && after->*limit > before->*limit)
      gain.text = "(+" + std::to_string(after->*limit - before->*limit) + ")";
  };
  show(&MasterUserLevelTable::addHaveMonster, *m_maxHaveMon, *m_maxHaveMonDiff);
  show(&MasterUserLevelTable::addFriend, *m_maxFriend, *m_maxFriendDiff);
  show(&MasterUserLevelTable::addTeam, *m_maxDeck, *m_maxDeckDiff);

  m_skelton->play(OrvaneCommon::Anim_Result_Rank_Start, false);
  m_skelton->queue(OrvaneCommon::Anim_Result_Rank_Loop, true);
  group->alpha = 0;
  fade(1);
}

void PlayerRankUpDialog::onClose() {
  // A second close during the fade must not repeat the sound or start another fade.
  if (std::exchange(closing_, true)) return;
  playSE("SE-5FILED_TAP");
  fade(0).then([this] { object().destroy(); });
}

Tween PlayerRankUpDialog::fade(float to) {
  // A close during the fade-in stops it and starts from the alpha reached so far, so the dialog
  // does not jump to full opacity.
  cancelTweens(object());
  return tween(object(), group->alpha, to, OrvaneCommon::UIMoveTime,
               [this](float alpha) { group->alpha = alpha; });
}

}  // namespace Orvane
