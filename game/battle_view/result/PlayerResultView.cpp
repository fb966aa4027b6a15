/*
 * Plays the part that the player pages share: the experience gauge, the level-up dialog and the
 * reward boxes. A derived page first calls `setGauge` and `setItems`, which store the values and
 * build the boxes while they are still closed. `show` then animates from that stored state, asking
 * the derived class for the need of each level and for the dialog.
 */
#include "game/battle_view/result/PlayerResultView.h"

#include "game/audio_fx/SoundManager.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/icons/RewardItemIcon.h"

namespace Orvane {

COMPONENT(RewardBox)

namespace {

Object* createItemIcon(const UserItem& reward) {
  if (!reward.itemInfo) return nullptr;
  if (reward.itemInfo->itemCategory == ITEMTYPE::MONSTER) {
    // `made` is read as soon as Create returns, so the callback has to run during the call.
    // Otherwise the result is null and `setItems` leaves the reward out.
    Object* made = nullptr;
    ProfileIconFactory::Create(ProfileIconFactory::MONSTER, reward.itemInfo->itemID,
                               [&made](Object& icon) { made = &icon; });
    return made;
  }
  RewardItemIcon* icon = RewardItemIcon::CreateIcon(reward.itemInfo->itemID, reward.value);
  if (!icon) return nullptr;
  icon->SetItemNum(reward.value, true);
  icon->m_bg->setEnabled(false);
  return &icon->object();
}

}  // namespace

void PlayerResultView::setGauge(const BeforeAfter& exp, const BeforeAfter& level, const char* atMaximum) {
  exp_ = exp;
  level_ = level;
  showGauge(level.before, static_cast<float>(exp.before), atMaximum);
}

void PlayerResultView::showGauge(int level, float exp, const char* atMaximum) {
  const std::optional<int> need = needExp(level);
  m_playerRank->text = std::to_string(level);
  m_expSlider->set(need ? exp / static_cast<float>(*need) : 0);
  // With 30 of 120 points the slider stands at 0.25 and the text says 90. On the last level the
  // slider is empty and the text is blank.
  m_needExp->text = need ? std::to_string(*need - static_cast<int>(exp)) : "";
  if (!need) m_needText->text = atMaximum;
}

std::vector<RewardBox*> PlayerResultView::setItems(const ResultViewState::Rewards& rewards) {
  std::vector<RewardBox*> filled;
  for (const auto& item : rewards) {
    // `boxes_` keeps growing over several calls, so rewards of different kinds share the same
    // places, and earlier calls have priority when room runs out.
    if (boxes_.size() == m_boxesParent->children().size() || !m_box.exists()) break;
    Object* icon = createItemIcon(item.reward);
    // A reward without an icon takes no place, so the filled places stay without gaps.
    if (!icon) continue;
    auto& box = m_box.instantiate<RewardBox>(m_boxesParent->children()[boxes_.size()].get());
    icon->setParent(&box.object());
    icon->setLocalPosition({});
    icon->toFirst();
    icon->setActive(false);
    boxes_.push_back({box, icon});
    filled.push_back(&box);
  }
  return filled;
}

void PlayerResultView::fitRewards() {
  constexpr int columns = 5;
  constexpr float rowHeight = 98;
  const auto& places = m_boxesParent->children();
  for (std::size_t i = boxes_.size(); i < places.size(); ++i) places[i]->setActive(false);
  const bool nothing = boxes_.empty() && !m_coins->activeSelf();
  m_none->setActive(nothing);
  // With 15 places and 7 boxes there are 3 rows and 2 are used. The window loses 98 in height and
  // moves by 49. The new size is computed from the current one, so a second call would shrink the
  // window again.
  const int all = static_cast<int>(places.size()) / columns,
            used = nothing ? 1 : (static_cast<int>(boxes_.size()) + columns - 1) / columns;
  const float spare = static_cast<float>(all - used) * rowHeight;
  m_rewardWindow->setSize(m_rewardWindow->size() - Vec2{0, spare});
  m_rewardWindow->setLocalPosition(m_rewardWindow->localPosition() + Vec2{0, spare / 2});
}

Step<> PlayerResultView::show() {
  fitRewards();
  co_await openWindow(m_rankWindow);
  co_await countUp(m_getExp, exp_.get);
  co_await sliderAnimation();
  if (level_.after > level_.before) {
    co_await pause(0.2f);
    // Read before the dialog opens. A player who has already skipped gets the rest of the page at
    // once, beneath the dialog; otherwise the page waits until the dialog is gone.
    const bool hurried = skipped();
    co_await createLevelUpDialog(level_);
    if (!hurried) {
      co_await until([this] { return m_dialogParent->children().empty(); });
      resumeAnimation();  // taps on the dialog must not skip the page
      co_await pause(0.2f);
    }
  }
  co_await openWindow(m_rewardWindow);
  // `openBoxes` subtracts one from the unsigned number of boxes, which would wrap around at zero.
  if (!boxes_.empty()) co_await openBoxes();
}

Step<> PlayerResultView::sliderAnimation() {
  // Each pass fills the gauge for one level. From level 3 with 80 points to level 5 with 20, it
  // runs from 80 to the need of level 3, from 0 to the need of level 4, and from 0 to 20.
  for (int level = level_.before;; ++level) {
    const bool last = level >= level_.after;
    const auto from = static_cast<float>(level == level_.before ? exp_.before : 0);
    const auto to = static_cast<float>(last ? exp_.after : needExp(level).value_or(0));
    co_await animate(beat, Ease::linear, [this, level, from, to](float share) {
      showGauge(level, from + (to - from) * share, "レベルが最大です");
    });
    if (last) co_return;
    if (!skipped()) playSE("SE-7LEVEL_UP");
  }
}

Step<> PlayerResultView::openBoxes() {
  constexpr float stagger = 0.1f;
  co_await pause(0.3f);
  // The last box starts after the delays of those before it and takes two beats. Three boxes need
  // 0.2 seconds plus two beats.
  const float duration = stagger * static_cast<float>(boxes_.size() - 1) + 2 * beat;
  co_await animate(duration, Ease::linear, [this, duration](float share) {
    float delay = 0;
    for (const Box& box : boxes_) {
      // A box whose turn has not come has negative beats, and the clamp keeps it shut. In the
      // first beat the lid shrinks, in the second the reward grows from 0.7 to 1. A share of 1
      // sets two beats directly, so a skip or rounding leaves no box half open.
      const float beats = share < 1 ? (share * duration - delay) / beat : 2;
      const float closed = std::clamp(1 - beats, 0.f, 1.f), popped = std::clamp(beats - 1, 0.f, 1.f);
      box.closed->lid->object().setScale(closed);
      box.closed->lid->color.a = closed;
      box.reward->setActive(beats >= 1);
      box.reward->setScale(0.7f + 0.3f * eased(Ease::outBack, popped));
      delay += stagger;
    }
  });
}

}  // namespace Orvane
