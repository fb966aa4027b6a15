/*
 * Fills and runs one row of a fight list. setData() stores the fight and its list, fills the
 * common parts, chooses between the running and the ended view, and finally lets the list add its
 * details. For a running fight, frame() then keeps the time and the fight button current, with the
 * list deciding on the format and on when time is up. Taps fold the row, open dialogs or start
 * fight(), which joins through BossEntry.
 */
#include "game/portal/boss/BossRow.h"

#include <fmt/format.h>

#include "engine/draw/Sheets.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/portal/boss/BossEntry.h"
#include "game/portal/boss/FightLists.h"
#include "game/portal/lists/PlayerRows.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/texts/Wording.h"

namespace Orvane {

COMPONENT(BossRow)

CharacterBoxScript* showBossIcon(Object& holder, const std::string& enemyId) {
  const auto* boss = game().master.getPortalBossStatusInfo(enemyId);
  // The boss's entry names its monster, and the picture comes from the monster. A gap in either
  // table ends in null.
  const MonsterInfo* monster = boss ? game().master.getMonsterInfo(boss->obj_id) : nullptr;
  if (!monster) return nullptr;
  CharacterBoxScript& cell = CharacterBoxScript::CreateIcon(&holder, *monster);
  // Scales by width alone: a cell 120 wide in a holder 60 wide gets the scale 0.5.
  cell.object().setScale(holder.size().x / cell.object().size().x);
  // A value outside 1 to 5 is not cast, and the cell keeps the element image it has.
  if (boss->ele >= 1 && boss->ele <= 5) cell.setElementImage(static_cast<ACTOR_ATTRIBUTE>(boss->ele));
  return &cell;
}

void BossRow::setData(const Detail& data, const FightList& list) {
  // Stored first, because the methods called below read the fight and the list from these members.
  data_ = data, list_ = list;
  const auto& [info, stat] = data_;
  const auto* boss = game().master.getPortalBossStatusInfo(info.enemy_id);
  monsterName->text = boss ? boss->name : "";
  monsterName->ellipsize();
  icon_ = showBossIcon(*monsterIcon, info.enemy_id);
  masterIcon->setActive(info.boss_type == Net::Api::PortalBattleData::BossType::Guardian);

  userName->text = "発見者：" + info.find_user_name;
  userName->ellipsize();
  portalName->text = info.portal_info.name;
  portalName->ellipsize();
  std::string finderImage = stat.is_find_by_oneself ? game().user->userInfo.profilImage : "";
  // Another player's picture is found only among the helpers, by the finder's id. If the finder is
  // not there, the name stays empty.
  for (const auto& helper : stat.helpers)
    if (helper.user_id == info.find_user_id && !stat.is_find_by_oneself) finderImage = helper.profilImage;
  PortalUtils::showPlayer(*userIcon, finderImage);
  sosTypeIcon->sprite = game().GetTextureSet().GetPortalElement(stat.is_find_by_oneself ? "icon_myself"
                                                                : stat.is_friend_help   ? "icon_friend"
                                                                                        : "icon_user");
  sosTypeIcon->setNativeSize();

  livePart->setActive(!stat.finished);
  resultPart->setActive(stat.finished);
  // Comes after livePart has been switched, since setBossParam() ends with frame(), which does
  // nothing while livePart is hidden.
  stat.finished ? setJoinParam() : setBossParam();
  // Comes last, so the list can use icon() and change what has been set above.
  list.describe(*this, data_);
}

// The plate grows with its text: the contribution to a fight has up to eight digits.
void BossRow::setNote(const char* icon, const std::string& text) {
  m_noteSign->sprite = findSprite("Textures/UI/icons", icon);
  note->text = text;
  Object &words = note->object(), &plate = *words.parent();
  // A text 130 wide in a box of 100 widens both the text and the plate by 30. A shorter text
  // changes nothing, and the plate is never narrowed.
  const float more = std::max(0.f, note->preferredWidth() - words.size().x);
  for (Object* wider : {&words, &plate}) wider->setSize(wider->size() + Vec2{more, 0});
  plate.setActive(true);
}

void BossRow::setBossParam() {
  const auto& [info, stat] = data_;
  // The check avoids a division by zero; such a boss shows an empty bar.
  const float life =
      info.max_hp > 0 ? static_cast<float>(stat.remain_hp) / static_cast<float>(info.max_hp) : 0;
  monsterHp->text = fmt::format("{}/{}", stat.remain_hp, info.max_hp);
  // Each limit belongs to the upper colour: 300 of 1000 is 0.3 and gives gold, and so does exactly
  // 0.25.
  hpFill->sprite = findSprite("Textures/UI/parts", life < 0.25f   ? "gauge_coral"
                                                   : life < 0.5f  ? "gauge_gold"
                                                   : life < 0.75f ? "gauge_leaf"
                                                                  : "gauge_sky");
  monsterHpBar->set(life);
  fightLabel->text = stat.is_helped ? "再戦" : "参戦";
  retryCost->object().parent()->setActive(stat.is_helped && stat.retry_cost > 0);
  retryCost->text = "x" + std::to_string(stat.retry_cost);
  // Sets the time and the button at once instead of leaving them stale until the next frame.
  frame();
}

// A fight that ended because its time ran out has no `finished_at`.
void BossRow::setJoinParam() {
  const auto& [info, stat] = data_;
  passageTime->text = list_->ago(Util::UnixNow() - (info.finished_at != 0 ? info.finished_at : info.end_at));
  win->setActive(stat.defeated);
  lose->setActive(!stat.defeated);
}

void BossRow::frame() {
  if (!livePart->activeSelf()) return;
  const std::int64_t left = data_.boss_info.end_at - Util::UnixNow();
  timeCount->text = list_->timeLeft(left);
  // Time and life are both checked, so the button locks as soon as either has run out.
  fightButton->interactable = !list_->isOver(left) && data_.boss_stat.remain_hp > 0;
}

void BossRow::onClickElement() {
  isOpen_ = !isOpen_;
  // The details stay hidden while the height changes and return only at the end, if the row is
  // open by then.
  detailObj->setActive(false);
  arrowImage->setAngle(isOpen_ ? 90 : -90);
  // A second tap can come during the movement. The old tween must stop, or both would set the
  // height; the new one starts from the height reached so far.
  fold_.cancel();
  fold_ = tween(object(), object().size().y, isOpen_ ? MAX_HEIGHT : MIN_HEIGHT, 0.1f, [this](float height) {
            object().setSize({object().size().x, height});
          }).then([this] { detailObj->setActive(isOpen_); });
}

void BossRow::onClickFight() {
  playSE(tapSound);
  run(fight());
}

Step<> BossRow::fight() {
  // Held by the coroutine, so the whole screen stays locked until fight() ends, not just this row.
  const CanvasGroup::Lock lock =
      object().findInParents<UIController>()->object().get<CanvasGroup>().lock("fight");
  const BossEntry::Outcome outcome =
      co_await BossEntry::join(data_.boss_info.portal_boss_id, "ポータルバトル");
  // An end time of 0 makes the time left far below zero, so frame() shows the fight as over and
  // locks the button, without loading the list again.
  if (outcome == BossEntry::over) data_.boss_info.end_at = 0;
  if (outcome == BossEntry::entered)
    co_await until([] { return false; });  // never continues: the curtain will close over the list
}

void BossRow::onClickDescription() {
  if (game().state.isDialog) return;
  playSE(tapSound);
  const std::string level = "ボスレベル " + std::to_string(data_.boss_info.boss_level);
  // Needs a picture, as the text comes from the icon's monster. PortalBossInfoList switches the
  // button on only for rows that have one.
  const std::string text = inGold(level) + "\n\n" + withLineBreaks(icon_->_Info->Desc);
  Dialog().dark().head(monsterName->text).text(text).close().open();
}

void BossRow::onCLickParticipant() {
  if (game().state.isDialog) return;
  playSE(tapSound);
  ParticipantDialog::open(data_.boss_stat.helpers);
}

}  // namespace Orvane
