#include "game/gacha/scout/ScoutDialogs.h"

#include "game/core/GameManager.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/scout/ScoutPlates.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"

namespace Orvane::Scout {
namespace {

using namespace Net::Api;
using ErrorCode = OrvApiConst::ErrorCode;

constexpr const char* retrying = "リトライします。";
constexpr const char* giveUp = "やめると、スカウトをあきらめます。";

template <class Call, class... Arguments>
Step<Reply> askOnce(Arguments... arguments) {
  const auto reply = std::make_shared<Reply>();
  const auto call =
      send<Call>([reply](const OfferResponse& answer) { *reply = std::make_shared<OfferResponse>(answer); },
                 arguments...);
  co_await replyTo(call);
  // Without a reply the application handles the failure and goes back to the title.
  co_await until([&reply] { return *reply != nullptr; });
  if ((*reply)->success) {
    (*reply)->updated_info.apply();
    game().user->userPassiveSkillInfo.addPassiveSkillFromDic();
  }
  co_return *reply;
}

// Repeats a call until it is answered. Only for calls that cost nothing more when the server gets them twice.
template <class Call, class... Arguments>
Step<Reply> ask(Arguments... arguments) {
  for (int failures = 1;; ++failures) {
    const Reply reply = co_await askOnce<Call>(arguments...);
    if (!isUnanswered(*reply)) co_return reply;
    const bool again = co_await triesAgain(reply.get(), failures, giveUp, retrying);
    if (!again) co_return reply;
  }
}

// How many of these gifts and how many diamonds the player owns. Every offer that reaches
// the server lowers it.
int meansFor(const Gifts& gifts) {
  int means = game().user->userInfo.gamePurchase;
  for (const auto& [id, count] : gifts)
    if (const auto stack = game().user->userItemInfo.find(id)) means += stack->value;
  return means;
}

}  // namespace

Step<bool> confirm(const std::string& head, const std::string& question) {
  return answerTo(Dialog().head(head).text(question).yes({}).no().open());
}

Step<bool> confirmDiamonds(const std::string& question) {
  Dialog dialog;
  const Ref<UIDialog> opened =
      dialog.head("おくりもの").body(Template("Prefabs/ScoutTime/ScoutUseDiaDialog")).yes({}).no().open();
  if (dialog.openedBody())
    dialog.openedBody()->get<ScoutUseDiaDialog>().SetInit(question, game().user->userInfo.gamePurchase);
  return answerTo(opened);
}

Step<> tellWhereabouts(Reply joined) {
  if (!joined->pickup_info) co_return;
  const MonsterData::PickupMonster& monster = *joined->pickup_info;
  Dialog dialog;
  if (monster.eaten || monster.sold)
    dialog.head(monster.eaten ? "モンスター合成" : "モンスター引取り")
        .body(Template("Prefabs/UI/Gacha/SingleGachaReinforce"));
  else if (monster.via_present)
    dialog.head("お知らせ").text("モンスター所持数がいっぱいなため \nプレゼントボックスへ送られました");
  else
    co_return;
  const Ref<UIDialog> notice = dialog.close().open();
  if (dialog.openedBody()) dialog.openedBody()->get<SingleGachaReinfoce>().SetStatus(monster);
  co_await answerTo(notice);
}

Step<Reply> ScoutTime_StartAPI(std::string enemyID) { return ask<StartOfferChance>(std::move(enemyID)); }
Step<Reply> CheckOffer() { return ask<GetOfferChanceResult>(); }

// An offer whose answer was lost may have reached the server, and repeating it would cost the gifts twice. So
// this first asks for the result, and repeats the offer only when nothing was paid.
Step<Reply> ScoutTime_OfferAPI(Gifts gifts) {
  const int means = meansFor(gifts);
  for (int failures = 1;; ++failures) {
    Reply reply = co_await askOnce<OfferChance>(gifts);
    // The scout has ended with an earlier offer.
    if (reply->errorcode == ErrorCode::OfferChance_Offer_No_Session) co_return co_await CheckOffer();
    if (!isUnanswered(*reply)) co_return reply;
    const bool again = co_await triesAgain(reply.get(), failures, giveUp, retrying);
    if (!again) co_return reply;
    reply = co_await CheckOffer();
    if (isUnanswered(*reply) || (reply->success && meansFor(gifts) < means)) co_return reply;
  }
}

Step<> tellRefusal(Reply refusal) {
  if (refusal->errorcode == ErrorCode::OfferChance_Start_NotEnoughDia ||
      refusal->errorcode == ErrorCode::OfferChance_Offer_NotEnoughDia) {
    const Ref<UIDialog> notice = Dialog().head("おくりもの").text("ダイヤが足りません").close().open();
    co_await answerTo(notice);
  } else {
    co_await failureShown(refusal.get());
  }
}

}  // namespace Orvane::Scout
