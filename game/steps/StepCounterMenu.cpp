/*
 * Turns the reply about the player's steps into one timed sequence on a half-circle gauge: past
 * rewards, the needle's run, the day's dialog, then the next gift. loadDeck fetches the reply and
 * hands it to SetStart, which keeps it in response_ for everything that follows. placeMarks has to
 * run before the first showSteps, because showSteps takes marks off the front of marks_ as the
 * needle reaches them and showNextGift picks from what is left.
 */
#include "game/steps/StepCounterMenu.h"

#include <numbers>

#include "game/audio_fx/ParticleEffects.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/DevelopmentKeys.h"
#include "game/core/GameManager.h"
#include "game/device/PedometerManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"

namespace Orvane {

COMPONENT(StepCounterMenu)

namespace {

constexpr float gaugeRadius = 224, gaugeSeconds = 2, meterSeconds = 1;
constexpr int fullMeter = 100, sparksAMark = 3;

void leave() {
  SoundManager::Instance()->seTempRelease();
  if (game().footerMenu) game().footerMenu->returnToMainScene();
}

template <class Body>
Body& openDialog(UIDialog::UI_DIALOG_SIZE size, const char* head, const Template& body) {
  // The body is looked up after open(), and it is still empty then; callers fill it with SetInit.
  Dialog dialog(size);
  dialog.head(head).body(body).close().open();
  return dialog.openedBody()->get<Body>();
}

}  // namespace

void StepCounterMenu::started() {
  // SetStart sets footer_, so a footer here means that a reply was already handed in and no
  // request is needed.
  if (!footer_) runLasting(loadDeck());
}

void StepCounterMenu::frame() {
  // With BG_AddY at 6 the offset runs 1, 2, 3, 4, 5, 0. The jump back does not show because the
  // picture repeats after that distance.
  nowMoveBgY_ = std::fmod(nowMoveBgY_ + 1, BG_AddY);
  m_bg->setLocalPosition({m_bg->localPosition().x, -nowMoveBgY_});
  if (DevelopmentKeys::down('a')) {
    par& sparks = particle.instantiate<par>(&object());
    sparks.object().setLocalPosition({0, 20});
    sparks.SetTargetPos(*target, -1, {});
  }
}

Step<> StepCounterMenu::loadDeck() {
  PedometerManager::createPedometerManager();
  if (!PedometerManager::IsStepCountingAvailable()) {
    Dialog().head("取得失敗").text("歩数取得失敗\n非対応端末です").close(leave).open();
    co_return;
  }
  SoundManager::Instance()->LoadSE(SoundManager::Mode::Fiald);
  // Declared outside the block because the reply is read after it, while busy has to end before a
  // dialog can open.
  std::shared_ptr<Net::Api::RuzarovodeSendWalkCounts> call;
  {
    const Connecting busy;
    PedometerManager& counter = *PedometerManager::getInstance();
    counter.getStepCountsData(std::to_string(Util::UnixNow()));
    co_await until([&counter] { return counter.IsCompleteWalkCounts; });
    call = Net::Api::send<Net::Api::RuzarovodeSendWalkCounts>(nullptr, counter.m_oneWeekWalkCounts, true);
    co_await *call;
  }
  const Reply& reply = call->GetResponse();
  if (!reply.success) {
    AppManager::getInstance().checkError(leave, {}, &reply);
    co_return;
  }
  // The reply carries new totals, so they replace the old values and are not added to them.
  UserGameInfo& user = *game().user;
  user.money = reply.user_info.money;
  user.medal = reply.user_info.medal;
  user.userItemInfo.itemList = Net::Api::UserData::convertUserItemFromAPI(reply.items);
  user.userInfo.gamePurchase = reply.currency.total;
  game().updateUIHeader();
  SetStart(reply);
}

void StepCounterMenu::SetStart(Reply reply) {
  response_ = std::move(reply);
  footer_ = UIPageFooter::Create(object());
  footer_->SetReturnEvent(leave);
  // Hidden until present() reaches its end, so the button cannot interrupt the sequence.
  footer_->SetVisbleReturnButton(false);
  placeMarks();
  showSteps(0);
  runLasting(present());
}

Step<> StepCounterMenu::present() {
  const Reply& reply = response_;
  std::vector<StepRewardInfo> past;
  // Starts from the points before today's reward: the past days are added here, today's share
  // comes with the meter. With 95 before and 10 from past days the meter starts at 100, not 105.
  int points = reply.monp_before;
  for (const auto& [day, rewards] : reply.rewards) {
    if (day == reply.today) continue;
    past.push_back(rewards);
    points += rewards.monp;
  }
  showMonsterPoints(std::min(points, fullMeter));

  if (!past.empty()) {
    const Ref<PastRewardDialog> dialog =
        openDialog<PastRewardDialog>(UIDialog::LARGE, "過去の報酬受け取り", _PastRewardDialog);
    dialog->SetInit(past);
    co_await until([dialog] { return !dialog; });
  }
  // Without new steps, or with the needle already at the end before, there is nothing to animate,
  // and the day's dialog is left out as well.
  if (reply.today_walk_counts != reply.today_walk_counts_before &&
      static_cast<float>(reply.today_walk_counts_before) < _StepEndPoint) {
    co_await GageAnim();
    // The player may have left the screen with the back key during the animation.
    if (object().get<UIController>().state() > UIController::WAIT) co_return;
    if (const StepRewardInfo* today = reply.rewards.get(reply.today))
      openDialog<ToDayRewardDialog>(UIDialog::MEDIUM, "本日の歩数", _toDayRewardDialog).SetInit(*today);
  }
  // Sets the final counts when the animation was skipped. It comes before showNextGift, which
  // expects the reached marks to be gone.
  showSteps(1);
  showNextGift();
  footer_->SetVisbleReturnButton(true);
  footer_->SetExtraLabel1(UIPageFooter::HISTORY);
  footer_->SetExtraEvent1([this] {
    if (game().state.isDialog) return;
    openDialog<RuzarOvode_History>(UIDialog::LARGE, "履歴", _RuzArOvodeHostory)
        .SetInit(response_.walk_count_logs);
  });
}

// --- the gauge

Vec2 StepCounterMenu::pointOf(int steps) const {
  // Zero steps lie at (-224, 0), half of the end value at (0, 224) and the end value at (224, 0).
  const float angle = static_cast<float>(steps) / _StepEndPoint * std::numbers::pi_v<float>;
  return Vec2{-std::cos(angle), std::sin(angle)} * gaugeRadius;
}

void StepCounterMenu::placeMarks() {
  const MasterGameInfo& master = game().master;
  // The marks keep the order of the table. showSteps tests only the front one, so the rows must
  // come in rising order of walkValue.
  for (const auto& [id, row] : *master.dicRuzarOvodeWalkInfo) {
    Mark& mark = marks_.emplace_back(Mark{row.walkValue});
    const auto* gifts = master.getMonpoMRewardItemInfo(row.rewardGroupID);
    // A mark without gifts stays in the list: passing it still gives sound and particles, but
    // showNextGift skips it.
    if (!gifts) continue;
    for (const MasterMonpoMRewardItemInfo& gift : *gifts) {
      const ItemInfo* item = master.dicItemInfo->get(gift.itemID);
      if (!item) continue;
      auto& icon = _GetItemIcon.instantiate<MonPGetItemIcon>(_ItemPoint.get());
      icon.SetInit(item->filePath, row.walkValue, row.walkValue <= response_.today_walk_counts_before);
      icon.object().setLocalPosition(pointOf(row.walkValue));
      mark.icons.push_back(icon);
      if (mark.giftName.empty()) mark.giftName = item->itemNamePrintable;
    }
  }
  // Done after the icons exist: marks reached earlier keep their icon on the gauge but cannot be
  // passed a second time.
  std::erase_if(marks_,
                [this](const Mark& mark) { return mark.walkValue <= response_.today_walk_counts_before; });
}

// Shows the counts between the old state (0) and the new one (1).
void StepCounterMenu::showSteps(float progress) {
  // std::lerp returns exactly the second value at progress 1, so the last call shows the true
  // counts.
  const auto between = [progress](auto from, auto to) {
    return std::lerp(static_cast<double>(from), static_cast<double>(to), static_cast<double>(progress));
  };
  const Reply& reply = response_;
  _NowStepCountText->text =
      std::to_string(std::lround(between(reply.today_walk_counts_before, reply.today_walk_counts)));
  _GrandTotalText->text =
      std::to_string(std::lround(between(reply.total_walk_counts_before, reply.total_walk_counts)));

  // The texts count on past the end of the gauge, the needle stops there. From 15000 to 25000 with
  // the end at 20000, half progress shows 20000 as text, but the needle stands at 17500: share
  // 0.875, angle -157.5, arc 0.4375.
  const auto end = static_cast<std::int64_t>(_StepEndPoint);
  const double steps =
      between(std::min(reply.today_walk_counts_before, end), std::min(reply.today_walk_counts, end));
  const float share = static_cast<float>(steps) / _StepEndPoint;
  _MeterGage->setAngle(-180 * share);
  _MeterArc->amount = share / 2;
  // One frame can cross several marks, hence the loop. The mark is erased only after passMark,
  // which still reads it through a reference.
  for (; !marks_.empty() && marks_.front().walkValue <= steps; marks_.erase(marks_.begin()))
    passMark(marks_.front());
}

Step<> StepCounterMenu::GageAnim() {
  playSE("SE-104MONP_METER_GAUGE_UP");
  Tween gauge = tween(*_MeterGage, 0, 1, gaugeSeconds, [this](float progress) { showSteps(progress); });
  co_await gauge;
  // The first particles that arrive start the meter. Without particles it starts here.
  co_await until([this] { return meter_ || _ParticlePoint->children().empty(); });
  // Does nothing if a particle has already started the meter; either way meter_ is set for the
  // wait below.
  MonsterPointADD();
  co_await *meter_;
}

void StepCounterMenu::passMark(const Mark& mark) {
  playSE("SE-105MONP_METER_ITEM_GET");
  for (const Ref<MonPGetItemIcon> icon : mark.icons) icon->ItemGetAnim();
  par& sparks = particle.instantiate<par>(_ParticlePoint.get());
  sparks.object().setLocalPosition(pointOf(mark.walkValue));
  sparks.SetTargetPos(*target, sparksAMark, whileAlive([this] { MonsterPointADD(); }));
}

void StepCounterMenu::showNextGift() {
  // Gifts behind the needle are already off the list. With 4200 steps today and the next gift at
  // 6000 the text shows 1800.
  const auto next = std::ranges::find_if(marks_, [](const Mark& mark) { return !mark.icons.empty(); });
  _NextItemFrame->setActive(next != marks_.end());
  if (next == marks_.end()) return;
  _NextGiftNameText->text = next->giftName;
  _NextGiftStepText->text = std::to_string(next->walkValue - response_.today_walk_counts);
}

// --- the monster points

void StepCounterMenu::MonsterPointADD() {
  // Particles from several marks end up here, but only the first call counts: meter_ is not
  // cleared again, so the points run once per screen.
  if (meter_) return;
  const float seconds = nowMonsterPoint_ == response_.monp_after ? 0 : meterSeconds;
  meter_ = tween(*target, static_cast<float>(nowMonsterPoint_), static_cast<float>(response_.monp_after),
                 seconds, [this](float points) {
                   // The tween passes fractions. Going from 60 to 62, values such as 60.4 change
                   // nothing; sound and text follow only when the whole number changes.
                   if (static_cast<int>(points) == nowMonsterPoint_) return;
                   playSE("SE-106MONP_METER_MONP_UP");
                   showMonsterPoints(static_cast<int>(points));
                 });
}

void StepCounterMenu::showMonsterPoints(int points) {
  nowMonsterPoint_ = points;
  _MonsterPointText->text = std::to_string(points);
  _MonsterPointGage->amount = static_cast<float>(points) / fullMeter;
}

}  // namespace Orvane
