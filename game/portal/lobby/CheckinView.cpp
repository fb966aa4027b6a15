/*
 * Presents the result of a check-in as one timed sequence: the items appear, the texts fade in,
 * the gauge fills, and a tap starts the exit. setResponse has to come before present, because it
 * creates the two skeletons and counts the icons, and that count selects the animations. The
 * skeleton reports back through signals: its named events place the icons, and the end of its main
 * track sets partOver_, for which play waits. In the same way nextOK_ connects the button with the
 * waiting sequence.
 */
#include "game/portal/lobby/CheckinView.h"

#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/RewardItemIcon.h"

namespace Orvane {

COMPONENT(CheckinView)

namespace {

constexpr const char* itemSound = "SE-15EARNING";
constexpr float gaugeSeconds = OrvaneCommon::UIMoveTime, gaugePause = 0.3f;
// The values become part of the animation names in play, so they can't be renumbered freely.
enum Part { entry = 1, idle, leaving };

// The experience needed for the next access level; 0 at the highest level and outside the table.
int needOf(int level) {
  const auto* row = game().master.getPortalAccessLevelInfo(level);
  return row && level < std::ssize(*game().master.dicPortalAccessLevel) ? row->PortalAccessLvExp : 0;
}

}  // namespace

void CheckinView::setResponse(const Net::Api::PortalCheckinResponse& res, CheckinType type) {
  level_ = res.portal_access_level, exp_ = res.portal_access_level_exp;
  m_getExp->text = "+" + std::to_string(exp_.get) + " EXP";
  // The gauge starts with the old level and experience; fillGauge later moves it to the new ones.
  showGauge(level_.before, static_cast<float>(exp_.before));

  int crystals = 0;
  for (const auto& item : res.rewards) {
    const auto& info = item.reward.itemInfo;
    // Coupons get no icon here, as PortalCheckinView shows them in a view of their own.
    if (!info || info->itemCategory == ITEMTYPE::COUPON) continue;
    if (info->itemCategory == ITEMTYPE::CRYSTAL) {
      // Crystals from several rewards are added up to one number instead of taking up item slots.
      crystals += item.reward.value;
    } else if (icons_ < m_rewardItemPoints.size()) {
      // Items beyond the last slot get no icon. So icons_ never exceeds the number of slots, and
      // onKeyEvent can use it as its bound.
      RewardItemIcon& icon = *RewardItemIcon::CreateIcon(info->itemID, item.reward_count);
      icon.object().setParent(m_rewardItemPoints[icons_++].get());
      icon.SetItemNum(item.reward.value, true);
    }
  }
  m_getCrystal->text = "×" + std::to_string(crystals);
  m_sharePortalNameArea->setActive(res.share_count > 0);
  const Template production(type == CheckinType::Visitor ? "bundle:ui/checkin/AdmissonBonusProduction"
                                                         : "bundle:ui/checkin/CheckinBonusProduction");
  const Template crystal("bundle:ui/checkin/CrystalBonusProduction");
  // Both animations are needed. If either is absent, production_ stays empty, which present takes
  // as the sign to close.
  if (!production.exists() || !crystal.exists()) return;
  production_ = production.instantiate<Skeleton>(m_ProductionPoint.get());
  crystal_ = crystal.instantiate<Skeleton>(m_crystalPoint.get());
}

void CheckinView::setPortalName(const std::string& name) {
  m_portalName->text = "<color=#ffc000>" + name + "</color>\nにチェックインしました";
}

void CheckinView::SetSharePortalName(const std::string& name) {
  m_sharePortalName->text = name;
  m_sharePortalName->ellipsize();
  Object& plate = *m_sharePortalNameArea;
  // The plate grows but never shrinks: at a width of 300, a text of 320 makes it 360, while a text
  // of 200 leaves it as it is.
  plate.setSize({std::max(plate.size().x, m_sharePortalName->preferredWidth() + 40), plate.size().y});
}

// When the animations can't be loaded, the view closes at once, so that the next production can start.
Step<> CheckinView::present() {
  if (!production_) {
    object().destroy();
    co_return;
  }
  production_->on(Skeleton::Moment::event, [this](const auto& signal) { onKeyEvent(signal.event); });
  // Only track 0 counts, so sparks that end earlier on track 1 don't cut a part short.
  production_->on(Skeleton::Moment::end, [this](const auto& signal) { partOver_ |= signal.track == 0; });
  playSE("SE-8EMERGE_BOSS");
  co_await play(entry);
  co_await play(idle);
  CanvasGroup& texts = *m_backCanvas;
  // Not awaited, so the texts fade in while fillGauge is already in its first pause.
  tween(object(), 0, 1, gaugeSeconds, [&texts](float alpha) { texts.alpha = alpha; });
  co_await fillGauge();
  // Until here nextOK_ is false, so a tap or the back button during the productions has no effect.
  nextOK_ = true;
  m_nextButton->object().setActive(true);
  co_await until([this] { return !nextOK_; });
  m_nextButton->object().setActive(false);
  tween(object(), 1, 0, gaugeSeconds, [&texts](float alpha) { texts.alpha = alpha; });
  co_await play(leaving);
  // PortalCheckinView waits for this object to disappear before it goes on.
  object().destroy();
}

// Plays a part of the animations. The entry and the exit also play sparks on a second track, and are awaited.
Step<> CheckinView::play(int part) {
  // The icon count is part of the name: with 3 icons the entry is "checkinbonus3_1" and its sparks
  // are "checkinbonus3_4". The crystal animation uses the same set for any count.
  const std::string name = "checkinbonus" + std::to_string(icons_) + "_";
  production_->play(name + std::to_string(part), part == idle);
  crystal_->play("checkinbonus5_" + std::to_string(part), part == idle);
  production_->clear(1);
  // The idle part loops, so there is no end to wait for, and present goes on at once.
  if (part == idle) co_return;
  if (icons_ > 0) production_->play(name + (part == entry ? "4" : "5"), false, 1);
  // The end of an earlier part may have left this true, which would finish the wait immediately.
  partOver_ = false;
  co_await until([this] { return partOver_; });
}

void CheckinView::onKeyEvent(const std::string& event) {
  for (std::size_t i = 0; i < icons_; ++i) {
    // Events count items from 1 and slots count from 0, so "item1_come" belongs to slot 0.
    const std::string item = "item" + std::to_string(i + 1);
    Object& slot = *m_rewardItemPoints[i];
    if (event == item + "_out") slot.setActive(false);
    if (event != item + "_come") continue;
    // Without such a bone the slot appears at the world's origin.
    slot.setWorldPosition(production_->boneWorld(item + "_point").value_or(Vec2()));
    slot.setActive(true);
    slot.setScale(0.3f);
    scaleTo(slot, 1, gaugeSeconds).ease(Ease::outBack);
    playSE(itemSound);
  }
}

Step<> CheckinView::fillGauge() {
  // Fills one level after the other. From level 3 with 80 of 100 to level 5 with 30, it runs 80 to
  // 100, then 0 to the full need of level 4, then 0 to 30. At the highest level nothing is needed,
  // so the loop does not run.
  for (int level = level_.before; needOf(level) > 0; ++level) {
    co_await seconds(gaugePause);
    const bool isLast = level >= level_.after;
    const TweenStep step = [this, level](float exp) { showGauge(level, exp); };
    Tween fill = tween(object(), static_cast<float>(level == level_.before ? exp_.before : 0),
                       static_cast<float>(isLast ? exp_.after : needOf(level)), gaugeSeconds, step);
    co_await fill;
    if (isLast) break;
    // Shows the next level with an empty gauge during the pause. If that is the highest level,
    // this call writes the final text and the loop ends.
    showGauge(level + 1, 0);
  }
}

void CheckinView::showGauge(int level, float exp) {
  const int need = needOf(level);
  m_nowRank->text = std::to_string(level);
  m_expBar->set(need > 0 ? exp / static_cast<float>(need) : 0);
  // The cast drops fractions, so at 99.6 of 100 the text still says 1, and 0 appears only when the
  // gauge is full.
  m_remainingExp->text = need > 0 ? std::to_string(need - static_cast<int>(exp)) : "";
  if (need == 0) m_remainingExpString->text = "<color=#ffc000>最大Lvです</color>";
}

void CheckinView::onButtonEvent() {
  // Clearing the flag releases present and makes further taps silent and without effect.
  if (std::exchange(nextOK_, false)) playSE(SoundManager::TAP_OK);
}

}  // namespace Orvane
