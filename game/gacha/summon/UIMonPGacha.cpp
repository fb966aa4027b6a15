/*
 * Runs the altar's screen, from fetching the price to showing the summoned prize. At the start the
 * portal's details give the id that both requests need, then checkGenerator brings points, price
 * and the items to peep at. A summon asks the player, sends the request, plays the animation and
 * tells the result, each step waiting for the one before. Only checkGenerator sets cost_ and
 * shownItems_, so a failed first check leaves them empty until a later one succeeds.
 */
#include "game/gacha/summon/UIMonPGacha.h"

#include <algorithm>
#include <cmath>

#include "game/audio_fx/SoundManager.h"
#include "game/base/Flag.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/production/Layers.h"
#include "game/gacha/summon/MonPSummonResult.h"
#include "game/net/api/RuzarovodeCheckGenerator.h"
#include "game/portal/lobby/PortalInfoController.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

COMPONENT(UIMonPGacha)

namespace {

constexpr float BG_AddY = 6, fullGauge = 100, drainSeconds = 0.93f;
constexpr const char* head = "モンP召喚";

// Returns the tween so that a caller can chain what follows the fade.
Tween fade(CanvasGroup& group, float to) {
  return tween(group.object(), group.alpha, to, OrvaneCommon::UIMoveTime,
               [&group](float alpha) { group.alpha = alpha; });
}

}  // namespace

void UIMonPGacha::started() {
  PortalInfoController& controller = object().get<PortalInfoController>();
  // Inititialize may start only here, because its request carries portal_.
  const PortalInfoController::OnComplete begin = [this, &controller] {
    portal_ = controller.PortalDetail->info.portal_id;
    run(Inititialize());
  };
  run(controller.GetPortalDetail(begin));
}

void UIMonPGacha::frame() {
  // Moves down by 1 a frame and wraps: 0, -1 and so on to -5, then 0 again.
  m_bg->setAnchoredPosition({0, std::fmod(m_bg->anchoredPosition().y - 1, BG_AddY)});
}

void UIMonPGacha::destroyed() { SoundManager::Instance()->seTempRelease(); }

Step<> UIMonPGacha::Inititialize() {
  m_monPCost->text = "20";  // until the server has sent the price
  SoundManager::Instance()->LoadSE(SoundManager::Mode::Fiald);
  const OrvApiBase::APIResponseBase outcome = co_await checkGenerator();
  // After a failure the provisional price stays on the screen, but cost_ is still empty, so
  // summon() asks the server again.
  if (!outcome.success) AppManager::getInstance().checkError({}, {}, &outcome);
  object().get<UIController>().startFadeIn();
}

Step<OrvApiBase::APIResponseBase> UIMonPGacha::checkGenerator() {
  const auto call = send<RuzarovodeCheckGenerator>(nullptr, portal_);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  // A failed reply leaves the points, price and items of the last good one.
  if (!reply.success) co_return reply;
  showPoints(static_cast<float>(reply.monp));
  shownItems_ = reply.itemlist;
  cost_ = reply.cost;
  m_monPCost->text = std::to_string(reply.cost);
  co_return reply;
}

void UIMonPGacha::showPoints(float points) {
  // The number is cut, the gauge is not: 57.9 points show as 57 and fill 0.579.
  m_nowMonP->text = std::to_string(static_cast<int>(points));
  m_monPGauge->amount = points / fullGauge;
}

void UIMonPGacha::peepReward() {
  playSE(tapSound);
  Dialog peek(shownItems_.empty() ? UIDialog::SMALL : UIDialog::MEDIUM);
  peek.head("なんだろう…").close().locks(object().get<CanvasGroup>());
  if (shownItems_.empty())
    peek.text("何も見えなかった…").open();
  else if (peek.body(Template("Prefabs/UI/Gacha/MonPSummon/lookReward")).open())
    peek.openedBody()->get<LookReward>().showLookRewardSample(shownItems_);
}

Step<> UIMonPGacha::summon() {
  // Lives as long as this coroutine, so it covers the dialogs, the requests and the animation, and
  // every early return releases it.
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("a summon");
  playSE(tapSound);
  // The question below reads *cost_, which must not be empty by then.
  if (!cost_) {
    const OrvApiBase::APIResponseBase outcome = co_await checkGenerator();
    if (!outcome.success) {
      co_await failureShown(&outcome);
      co_return;
    }
  }
  UIDialog* question =
      Dialog()
          .head(head)
          .text("モンP<color=#ffc000>" + std::to_string(*cost_) + "</color>を消費して召喚しますか？")
          .yes({})
          .no()
          .open();
  const bool agreed = co_await answerTo(question);
  if (!agreed) co_return;

  const auto call = send<RuzarovodeGenerateItem>(nullptr, portal_);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (reply.success) {
    // Done before the animation, so the player's belongings do not wait for it or for the dialogs.
    takeOverBelongings(reply);
    co_await StartSummonAnimation(call);
    co_await tellResult(call);
  } else if (reply.errorcode == OrvApiConst::ErrorCode::Ruzarovode_GenerateItem_Short_Monp) {
    // Nothing waits for this dialog: the summon ends, and its lock with it, while the dialog is
    // still open.
    Dialog().head(head).text("<color=#ffc000>モンPが足りません</color>").close().open();
  } else {
    co_await failureShown(&reply);
    co_await checkGenerator();  // the summon may have been made all the same
  }
}

// Ends when the prize has faded out, or with the animation if that has no event for the prize.
Step<> UIMonPGacha::StartSummonAnimation(Summon call) {
  Object& place = m_prizeIcon->object();
  // Removes the icon of the previous summon.
  place.destroyChildren();
  const bool hasPrize = MonPSummonResult::createIcon(place, call->GetResponse());
  Skeleton& altar = *m_monP_SummonUI;
  // If the skeleton lacks this bone, the icon goes to the origin.
  place.setWorldPosition(altar.boneWorld("item_point").value_or(Vec2()));

  const Flag over;
  playOnce(altar, "ruzarovode_itemget", [&altar, end = over.raise()] {
    playLoop(altar, "ruzarovode_default");
    end();
  });
  // The event handlers run later; they hold these two numbers instead of the reply.
  const auto before = static_cast<float>(call->GetResponse().monp_before),
             after = static_cast<float>(call->GetResponse().monp_after);
  onEvent(altar, "fire_start", [this, before, after] {
    playSE("SE-101MONP_SUMMON_GAUGE_DOWN");
    // Number and gauge fall together: from 80 to 60 points the gauge goes from 0.8 to 0.6 in 0.93
    // seconds.
    tween(m_monPGauge->object(), before, after, drainSeconds, [this](float points) {
      showPoints(points);
    }).then([] { playSE("SE-102MONP_SUMMON_PARTICLE_IN"); });
  });
  onEvent(altar, "item_come", [this, hasPrize] {
    // The fade runs even without a prize, but then there is no icon to see and no sound.
    if (hasPrize) playSE("SE-100MONP_SUMMON_ITEM_GET");
    fade(*m_prizeIcon, 1);
  });
  onEvent(altar, "item_out", [this, end = over.raise()] { fade(*m_prizeIcon, 0).then(end); });
  co_await over.raised();
  // Sets the final points even when the animation had no event to start the drain, or ended before
  // the drain did.
  showPoints(after);
}

Step<> UIMonPGacha::tellResult(Summon call) {
  const auto& reply = call->GetResponse();
  Dialog prize;
  UIDialog* dialog =
      prize.head(head).body(Template("Prefabs/UI/Gacha/MonPSummon/MonPSummonResult")).close().open();
  // Only a dialog that did open has a body to fill.
  if (dialog) prize.openedBody()->get<MonPSummonResult>().SetSummonResultData(reply);
  co_await answerTo(dialog);

  std::vector<UserData::UserMonster> merged = reply.get_monsters;
  // Works on a copy and keeps just the monsters that were eaten or sold, so the reply still has
  // the full list.
  std::erase_if(merged, [](const auto& monster) { return !monster.eaten && !monster.sold; });
  if (!merged.empty()) {
    dialog =
        merged.size() == 1 ? SingleGachaReinfoce::open(merged.front()) : MultiGachaReinfoce::open(merged);
    co_await answerTo(dialog);
    // A summon with merged monsters ends here, without introducing new ones.
    co_return;
  }
  // Without a new monster the menu would fade out and in for nothing.
  if (!std::ranges::any_of(reply.get_monsters, &UserData::UserMonster::is_new)) co_return;
  // The argument is the visibility wanted: false hides the menu, true brings it back.
  HideMenu(false);
  for (const UserData::UserMonster& monster : reply.get_monsters)
    if (monster.is_new)
      co_await introduceMonster(monster.monster_type, monster.via_present, UIMonsterDetail::MONPSUMMON_NEW);
  HideMenu(true);
}

void UIMonPGacha::HideMenu(bool visible) { fade(*m_cg, visible ? 1 : 0); }
