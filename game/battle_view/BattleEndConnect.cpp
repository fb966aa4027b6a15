#include "game/battle_view/BattleEndConnect.h"

#include "game/base/OrvaneCommon.h"
#include "game/battle/BattleManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/FinishMapBattle.h"
#include "game/net/api/FinishMonstersNest.h"
#include "game/net/api/SaveSteps.h"
#include "game/ui/Awaited.h"
#include "game/ui/Connecting_Anim.h"

namespace Orvane {
namespace {

using namespace Net::Api;
using ErrorCode = OrvApiConst::ErrorCode;

constexpr int firstNestLevel = OrvaneCommon::USERSTEP_FIRSTNEST_LEVEL;

// How one sending has ended. Empty when the application has taken the call over.
struct Answer {
  std::optional<OrvApiBase::APIResponseBase> status;
  BattleOutcome outcome;
  PlayerDataUpdatedInfo updated;
};

std::shared_ptr<OrvApiBase> sendOnce(const BattleReport& report, const std::shared_ptr<Answer>& answer) {
  if (!report.isNest)
    return send<FinishMapBattle>(
        [answer](const FinishMapBattle::Response& reply) {
          *answer = {reply, {reply.battle_response_info}, reply.updated_info};
        },
        report.won, report.info, report.stats);
  return send<FinishMonstersNest>(
      [answer](const FinishMonstersNest::Response& reply) {
        *answer = {reply,
                   {reply.battle_response, reply.is_new_record},
                   reply.updated.value_or(PlayerDataUpdatedInfo())};
      },
      report.timelimit, report.difficulty, report.defeated_enemies, report.won, report.info, report.stats);
}

bool isUnanswered(ErrorCode code) {
  return code == ErrorCode::UNKOWN ||
         (code >= ErrorCode::HTTP_ERROR_CONNECTION && code <= ErrorCode::HTTP_ERROR_UNKOWN);
}

// The first victory lets the map bring a rare monster.
Step<> noteFirstVictory() {
  if (game().user->getUserStep("FstRare") > 0) co_return;
  game().user->setUserStep("FstRare", 1);
  const auto call = send<SaveSteps>(nullptr, *game().user);
  const Connecting busy;
  co_await *call;
}

}  // namespace

Step<std::optional<BattleOutcome>> sendBattleReport() {
  const BattleReport report = game().battle->report.value();
  if (report.won && !report.isNest) co_await noteFirstVictory();
  for (;;) {
    const auto answer = std::make_shared<Answer>();
    const auto call = sendOnce(report, answer);
    {
      const Connecting busy;
      co_await *call;
    }
    co_await until([&answer] { return answer->status.has_value(); });
    if (!answer->status->success) {
      co_await failureShown(&*answer->status);
      if (isUnanswered(answer->status->errorcode)) continue;
    }
    game().battle->report.reset();
    BattleSaveManager::BattleDelete();
    if (!answer->status->success) co_return std::nullopt;

    answer->updated.apply();
    UserGameInfo& user = *game().user;
    if (!report.isNest && user.level >= firstNestLevel && user.getUserStep("FstNest") <= 0)
      user.setUserStep("FstNest", 1);
    co_return answer->outcome;
  }
}

}  // namespace Orvane
