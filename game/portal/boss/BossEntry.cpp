/*
 * Takes the player into a portal boss fight, by joining one or by summoning a boss. Both ways send
 * a request, explain a refusal in a dialog and, on success, hand the boss to the battle through
 * prepare() before they start the curtain, behind which leaveScreen() runs. When no fight begins,
 * they wait until no dialog is open, so the calling screen gets the outcome only after the player
 * has read the message.
 */
#include "game/portal/boss/BossEntry.h"

#include "game/battle/BattleManager.h"
#include "game/battle_view/boss/ProductionEntryPortalBoss.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/CheckPortalBattleEntry.h"
#include "game/net/api/SummonPortalBoss.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/world/PortalInfoManager.h"
#include "game/portal/world/PortalManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"

namespace Orvane {
namespace {

using namespace Net::Api;

using Code = OrvApiConst::ErrorCode;

// The value of `reason` in a join reply that makes join() return `over`.
constexpr int reasonOver = 2;

// Returns null for a code without a text of its own; tellFailure() then leaves the message to
// checkError().
const char* refusalOf(Code code) {
  using enum Code;
  switch (code) {
    case PortalBattle2_Summon_NotEnoughPALv:
    case PortalBattle2_Check_NotEnoughPALv:
      return "アクセスレベルが足りません";
    case PortalBattle2_Summon_Already:
      return "すでにボスが出現しています";
    case PortalBattle2_Summon_NotEnoughCrystal:
      return "クリスタルが足りません";
    case PortalBattle2_Check_Finished:
      return "既にボスが討伐されています";
    case PortalBattle2_Check_RoomFull:
      return "参加人数が上限の為、参加できませんでした";
    case PortalBattle2_Check_NotEnoughMoney:
      return "コインが足りません";
    default:
      return nullptr;
  }
}

void tellFailure(const char* head, const OrvApiBase::APIResponseBase& reply) {
  if (game().state.isDialog) return;  // the application has shown a dialog itself
  if (const char* refusal = refusalOf(reply.errorcode))
    Dialog().dark().head(head).text(std::string("<color=#ffc000>") + refusal + "</color>").close().open();
  else
    AppManager::getInstance().checkError({}, {}, &reply);
}

Step<> dialogsClosed() {
  // One frame always passes before the first look at isDialog. With no dialog open, the wait ends
  // right after it.
  co_await nextFrame();
  co_await until([] { return !game().state.isDialog; });
}

// Runs behind the fight's curtain and closes the screen from which the fight was started. The fight may win the
// player the portal, so the map asks for its portals anew.
void leaveScreen() {
  // The presence of a PortalManager decides where the player returns to: the portal boss event, or
  // else the player's page.
  game().footerMenu->setTransition(PortalManager::instance ? MENUTYPE::PORTALBOSSEVENT : MENUTYPE::MYPAGE);
  UIPortalListView::closeView();
  if (PortalManager::instance) PortalInfoManager::instance->renew();
}

bool prepare(const PortalBattleData::PortalBossDetail& detail,
             std::vector<PortalBattleData::PortalBattleLog> logs) {
  // The boss is reported as met even if the battle then cannot be set up.
  if (PortalManager::instance) PortalManager::instance->meetBoss(detail.boss_info.portal_boss_id);
  if (game().battle->setPortalBossMonster(detail, std::move(logs))) return true;
  Dialog().head("ポータルバトル").text("ボスのデータが見つかりませんでした。").close().open();
  return false;
}

}  // namespace

Step<BossEntry::Outcome> BossEntry::join(std::int64_t bossId, const char* dialogHead) {
  const auto call = send<CheckPortalBattleEntry>(nullptr, bossId);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    tellFailure(dialogHead, reply);
  } else if (!reply.status) {
    // The request itself worked but the server does not let the player in, so its own message is
    // shown.
    Dialog().head(dialogHead).text(reply.message).close().open();
  } else if (prepare(reply.boss_detail, reply.battle_logs)) {
    ProductionEntryPortalBoss::ReChallengeStartFadeOut(leaveScreen);
    // Returns at once, without waiting for dialogs, since the curtain has started.
    co_return entered;
  }
  co_await dialogsClosed();
  // Checked first, because a boss that is gone can be told by the reason or by the error code. Of
  // the rest, a successful reply that led to no fight counts as refused, an unsuccessful one as
  // failed.
  if (reply.reason == reasonOver || reply.errorcode == Code::PortalBattle2_Check_Finished) co_return over;
  co_return reply.success ? refused : failed;
}

Step<BossEntry::Outcome> BossEntry::summon(std::int64_t portalId, PortalBattleData::BossType type, int cost) {
  const auto call = send<SummonPortalBoss>(nullptr, portalId, type);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    tellFailure("ボス挑戦", reply);
  } else {
    // Applied before prepare(), so the player's data follow the server even when the fight cannot
    // be shown.
    reply.updated.apply();
    if (prepare(reply.boss_detail, {})) {
      MonsterInfo look;
      // Can be read only after prepare() has succeeded, as that gives the battle its boss.
      look.objid = game().battle->portalProgressInfo->GetNowEnemyInfo()->objid;
      ProductionEntryPortalBoss::ProductionStartFadeOut(leaveScreen, look, type, cost);
      co_return entered;
    }
  }
  co_await dialogsClosed();
  // Unlike join(), makes no distinction between the reasons why no fight began.
  co_return refused;
}

}  // namespace Orvane
