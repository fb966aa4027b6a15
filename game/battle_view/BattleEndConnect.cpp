/*
 * Delivers battle reports to the server and makes sure that one without an answer is not lost.
 * sendBattleReport() first clears the older kept reports and then repeats its own until it is
 * answered or the player gives up. Both paths go through sendOnce(), which picks the call for the
 * kind of battle and applies a successful answer to the player's data. The session's report and
 * the save are removed last, when the report has been answered or kept.
 */
#include "game/battle_view/BattleEndConnect.h"

#include "game/base/OrvaneCommon.h"
#include "game/battle/BattleManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/net/api/FinishMapBattle.h"
#include "game/net/api/FinishMonstersNest.h"
#include "game/net/api/SaveSteps.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"

namespace Orvane {
namespace {

using namespace Net::Api;

constexpr int firstNestLevel = OrvaneCommon::USERSTEP_FIRSTNEST_LEVEL;

// The result of sending a report once. `status` stays empty when the application handles the failure itself.
struct Answer {
  std::optional<OrvApiBase::APIResponseBase> status;
  BattleOutcome outcome;
  PlayerDataUpdatedInfo updated;
};

// The callbacks share ownership of `answer`, so a late reply still has somewhere to write when the
// waiting routine is gone.
std::shared_ptr<OrvApiBase> start(const BattleReport& report, const std::shared_ptr<Answer>& answer) {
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

using Report = std::shared_ptr<const BattleReport>;

// The report is taken by value: the coroutine's own shared pointer keeps it alive through the
// waits.
Step<std::shared_ptr<Answer>> sendOnce(Report report) {
  auto answer = std::make_shared<Answer>();
  const auto call = start(*report, answer);
  co_await replyTo(call);
  // If the application handles the failure, this wait does not end. The callers then stop here
  // too, before they drop a kept report or delete the save.
  co_await until([&answer] { return answer->status.has_value(); });
  if (answer->status->success) {
    answer->updated.apply();
    UserGameInfo& user = *game().user;
    user.userPassiveSkillInfo.addPassiveSkillFromDic();
    // Only a map battle sets this step, and only while it is unset. The level is read after the
    // update has been applied.
    if (!report->isNest && user.level >= firstNestLevel &&
        user.getUserStep(OrvaneCommon::USERSTEP_FirstNest) <= 0)
      user.setUserStep(OrvaneCommon::USERSTEP_FirstNest, 1);
  }
  co_return answer;
}

// After the first victory rare monsters may appear on the map.
Step<> noteFirstVictory() {
  if (game().user->getUserStep(OrvaneCommon::USERSTEP_FirstRare) > 0) co_return;
  // Set before sending, because the call is given the user.
  game().user->setUserStep(OrvaneCommon::USERSTEP_FirstRare, 1);
  const auto call = send<SaveSteps>(nullptr, *game().user);
  co_await replyTo(call);
}

}  // namespace

// A report that gets no answer goes to the end of the list, so that it cannot block the others for ever.
Step<> sendKeptReports() {
  // The length is taken once, so one run tries each report at most once, even if the list grows
  // meanwhile.
  for (std::size_t left = KeptReports::load().reports.size(); left > 0; --left) {
    const Report report = std::make_shared<BattleReport>(KeptReports::load().reports.front().report);
    const std::shared_ptr<Answer> answer = co_await sendOnce(report);
    const bool unanswered = !answer->status->success && isUnanswered(*answer->status);
    // The list is loaded again after the wait, so that an outdated copy is not saved over it.
    KeptReports kept = KeptReports::load();
    std::ranges::rotate(kept.reports, kept.reports.begin() + 1);
    // With A, B, C and no answer for A, the list becomes B, C, A and the next run begins with B.
    // Any answer, even a refusal, removes A and leaves B, C.
    if (!unanswered) kept.reports.pop_back();
    kept.save();
    if (unanswered) co_return;
    if (!answer->status->success) co_await failureShown(&*answer->status);
  }
}

Step<std::optional<BattleOutcome>> sendBattleReport() {
  // Needs a finished battle: value() throws when the session has no report. The copy does not
  // depend on the session afterwards.
  const Report report = std::make_shared<BattleReport>(game().battle->report.value());
  if (report->won && !report->isNest) co_await noteFirstVictory();
  co_await sendKeptReports();
  std::optional<BattleOutcome> outcome;
  for (int failures = 1;; ++failures) {
    const std::shared_ptr<Answer> answer = co_await sendOnce(report);
    const bool isSettled = answer->status->success;
    if (!isSettled && isUnanswered(*answer->status)) {
      const bool again = co_await triesAgain(&*answer->status, failures,
                                             "やめても、バトルの結果は\nあとで自動で送られます。");
      if (again) continue;
      KeptReports::add(*report);
      reloadBelongings(doubtBelongings);  // the server may have paid for the battle already, or may do so yet
      break;
    }
    // Reached after a refusal as well as a success, since both show that the server answered.
    // Giving up leaves the loop before this.
    KeptReports::noteAnswer();
    if (isSettled)
      outcome = answer->outcome;
    else
      co_await failureShown(&*answer->status);
    break;
  }
  // Not earlier: until the report is answered or among the kept ones, the save is what preserves
  // it.
  game().battle->report.reset();
  BattleSaveManager::BattleDelete();
  co_return outcome;
}

}  // namespace Orvane
