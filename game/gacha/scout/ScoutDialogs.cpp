#include "game/gacha/scout/ScoutDialogs.h"

#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/scout/ScoutPlates.h"
#include "game/ui/Connecting_Anim.h"
#include "game/ui/UIDialog.h"

namespace Orvane::Scout {
namespace {

using namespace Net::Api;
using ErrorCode = OrvApiConst::ErrorCode;

// Opens the dialog with its buttons, and lets `fill` write into its body. True for yes.
Step<bool> answerTo(Dialog dialog, bool asks, std::function<void(Object& body)> fill) {
  const auto answer = std::make_shared<std::optional<bool>>();
  const auto giving = [answer](bool given) -> Dialog::Callback {
    return [answer, given] { *answer = answer->value_or(given); };
  };
  if (asks)
    dialog.yes(giving(true)).no(giving(false));
  else
    dialog.close(giving(true));
  dialog.gone(giving(false)).open();
  if (fill && dialog.openedBody()) fill(*dialog.openedBody());
  co_await until([&answer] { return answer->has_value(); });
  co_return answer->value();
}

Step<> tellError(Reply failure, std::string addition) {
  const auto closed = std::make_shared<bool>(false);
  AppManager::getInstance().checkError([closed] { *closed = true; }, addition, failure.get());
  co_await until([&closed] { return *closed; });
}

template <class Call, class... Arguments>
Step<Reply> ask(Arguments... arguments) {
  for (;;) {
    const auto reply = std::make_shared<Reply>();
    const auto call =
        send<Call>([reply](const OfferResponse& answer) { *reply = std::make_shared<OfferResponse>(answer); },
                   arguments...);
    {
      const Connecting busy;
      co_await *call;
    }
    // Without a reply the application has taken over, and leads to the title.
    co_await until([&reply] { return *reply != nullptr; });
    const OfferResponse& answer = **reply;
    if (answer.success) answer.updated_info.apply();
    if (answer.errorcode < ErrorCode::HTTP_ERROR_CONNECTION ||
        answer.errorcode > ErrorCode::HTTP_ERROR_UNKOWN)
      co_return *reply;
    co_await tellError(*reply, "リトライします。");
  }
}

}  // namespace

Step<bool> confirm(std::string head, std::string question) {
  Dialog dialog;
  dialog.head(head).text(question);
  co_return co_await answerTo(dialog, true, nullptr);
}

Step<bool> confirmDiamonds(std::string question) {
  Dialog dialog;
  dialog.head("おくりもの").body(Template("Prefabs/ScoutTime/ScoutUseDiaDialog"));
  const std::function fill = [&question](Object& body) {
    body.get<ScoutUseDiaDialog>().SetInit(question, game().user->userInfo.gamePurchase);
  };
  co_return co_await answerTo(dialog, true, fill);
}

Step<> tellOf(std::string head, std::string text) {
  Dialog dialog;
  dialog.head(head).text(text);
  co_await answerTo(dialog, false, nullptr);
}

Step<> tellWhereabouts(Reply joined) {
  if (!joined->pickup_info) co_return;
  const MonsterData::PickupMonster& monster = *joined->pickup_info;
  if (monster.eaten || monster.sold) {
    Dialog dialog;
    dialog.head(monster.eaten ? "モンスター合成" : "モンスター引取り")
        .body(Template("Prefabs/UI/Gacha/SingleGachaReinforce"));
    const std::function fill = [&monster](Object& body) {
      body.get<SingleGachaReinfoce>().SetStatus(monster);
    };
    co_await answerTo(dialog, false, fill);
  } else if (monster.via_present) {
    co_await tellOf("お知らせ", "モンスター所持数がいっぱいなため \nプレゼントボックスへ送られました");
  }
}

Step<Reply> startOffer(std::string enemyID) { return ask<StartOfferChance>(std::move(enemyID)); }
Step<Reply> offer(engine::OrderedMap<std::string, int> gifts) { return ask<OfferChance>(std::move(gifts)); }
Step<Reply> askForResult() { return ask<GetOfferChanceResult>(); }

Step<> tellRefusal(Reply refusal) {
  if (refusal->errorcode == ErrorCode::OfferChance_Start_NotEnoughDia ||
      refusal->errorcode == ErrorCode::OfferChance_Offer_NotEnoughDia)
    co_await tellOf("おくりもの", "ダイヤが足りません");
  else
    co_await tellError(refusal, "");
}

}  // namespace Orvane::Scout
