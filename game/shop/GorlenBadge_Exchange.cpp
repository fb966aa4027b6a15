/*
 * Shows how many badges a linked account has, or a prompt to link it, and turns the badges into
 * points. The page is drawn from relationResponse_: a check or an exchange changes it, and
 * SetObjectData must follow to show the change. Linking and exchanging are coroutines that hold a
 * lock on the page until they end.
 */
#include "game/shop/GorlenBadge_Exchange.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/LongText.h"

using namespace Orvane;

COMPONENT(GorlenBadge_Exchange)

namespace {

// With 299 badges the exchange button stays off; with 300 it turns on.
constexpr int fewestExchanged = 300;

std::string stressed(const std::string& text) { return "<color=#E2A908FF>" + text + "</color>"; }

}  // namespace

Step<> GorlenBadge_Exchange::start() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { BackButtonPress(); });
  _ExchangeButton->onClick.add(*this, [this] { run(PointExchangeStart()); });
  _CoordinationButton->onClick.add(*this, [this] { run(OpenTpointCoordination()); });
  _ExchangeLogsButton->onClick.add(*this, [this] { CreateExchangeLogs(); });
  // A successful reply handed over beforehand saves this request. The fade-in comes after the
  // check, so the player first sees the page in its final state.
  if (!relationResponse_.success) relationResponse_ = co_await checkLoyaltyLink();
  SetObjectData();
  object().get<UIController>().startFadeIn();
}

void GorlenBadge_Exchange::BackButtonPress() const {
  if (_ExternalInflag && isOnMap()) return game().setUITransition(MENUTYPE::MAP);
  EventDetailObject::open(campaignID_, transitionType_);
}

// A failed check must not look like an account without badges.
void GorlenBadge_Exchange::SetObjectData() {
  const LoyaltyLink& link = relationResponse_;
  // A failed check shows the same objects as an unlinked account, but with "-" as the count,
  // another notice and a button that offers to try again.
  const bool linked = link.success && link.relation;
  _NowGorlemBadgeObjects->setActive(linked);
  _NonCoordiantionObjects->setActive(!linked);
  _GorlenBadgeCounts->text = _GorlenBadgeCounts2->text = link.success ? std::to_string(link.badges) : "-";
  _ExchangeButton->interactable = link.badges >= fewestExchanged;
  SetNoticeText(link.success ? "ポイントに交換するには、\nアカウントの連携が必要です。"
                             : "連携の状態を確認できませんでした。");
  _CoordinationText->text = link.success ? "連携する" : "もういちど確認";
}

Step<> GorlenBadge_Exchange::OpenTpointCoordination() {
  playSE(tapSound);
  const CanvasGroup::Lock lock = group().lock("the link page");
  // With an empty address there is no page to visit, so the button only repeats the check.
  if (!relationResponse_.url.empty()) {
    const bool cameBack = co_await visitLoyaltyPage(relationResponse_.url, relationResponse_.useOpenUrl);
    // False means that the page went to the device's browser or didn't open. Nothing is known
    // about the link yet, so the page stays as it is until the player presses again.
    if (!cameBack) co_return;
  }
  relationResponse_ = co_await checkLoyaltyLink();
  SetObjectData();
}

Step<> GorlenBadge_Exchange::PointExchangeStart() {
  playSE(tapSound);
  const CanvasGroup::Lock lock = group().lock("the exchange");
  // All badges are exchanged at once, one point for each: 450 badges are offered as 450 points.
  const std::string badges = std::to_string(relationResponse_.badges);
  const Ref<UIDialog> question =
      Dialog()
          .dark()
          .head("交換申請確認")
          .text("ゴルレンバッジ " + stressed(badges + "個") + "を \nTポイント " +
                stressed(badges + "ポイント") + " \n\nへ交換しますよろしいでしょうか？")
          .ok(UIPageFooter::ENTER)
          .cancel(UIPageFooter::CANCEL)
          .open();
  const bool agreed = co_await answerTo(question);
  if (!agreed) co_return;

  const auto call = Net::Api::send<Net::Api::TPointExchange>(nullptr, 0);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    co_await failureShown(&reply);
    // After a refusal from the server the shown state still holds. Without an answer the outcome
    // is open, so the state is fetched again.
    if (!isUnanswered(reply)) co_return;
    relationResponse_ = co_await checkLoyaltyLink();  // the badges may be gone all the same
    co_return SetObjectData();
  }
  if (reply.updated_info) reply.updated_info->apply();
  // The whole balance was exchanged, so 0 is set without another check, which also turns the
  // exchange button off. The log from the reply lets the history include the new request.
  relationResponse_.badges = 0;
  relationResponse_.exchangelog = reply.exchangelog;
  SetObjectData();
  // Nothing awaits this dialog, so the coroutine's own lock ends here; the dialog takes one itself
  // to keep the page locked while it is open.
  Dialog()
      .dark()
      .head("交換申請確認")
      .text("交換申請を出しました\n\n " +
            stressed("Tポイント交換申請後､Tポイントの付与まで\n5~7日ほどいただいております"))
      .ok(UIPageFooter::ENTER)
      .locks(group())
      .open();
}

void GorlenBadge_Exchange::CreateExchangeLogs() {
  playSE(tapSound);
  const auto& logs = relationResponse_.exchangelog;
  Dialog history;
  history.head("交換履歴確認").ok(UIPageFooter::ENTER).locks(group());
  logs ? history.body(_LogsObject) : history.text("交換履歴がありません");
  if (!history.open() || !logs) return;
  // The lines are appended, so any text already in the prefab stays in front of them.
  std::string& lines = history.openedBody()->get<LongText>().text->text;
  for (const auto& log : *logs)
    lines += formatDate(Util::UTtoDT(log.requested_time), OrvaneCommon::DATATIME_DEFAULT_FORMAT_NON_MADE) +
             "・・・" + std::to_string(log.points) + "個\n";
}
