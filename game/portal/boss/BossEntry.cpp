#include "game/portal/boss/BossEntry.h"

#include "game/battle/BattleManager.h"
#include "game/battle_view/boss/ProductionEntryPortalBoss.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/CheckPortalBattleEntry.h"
#include "game/net/api/SummonPortalBoss.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/world/PortalManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"

namespace Orvane {
namespace {

using namespace Net::Api;

constexpr int reasonOver = 2, codeOver = 30102;

const char* refusalOf(int code) {
  switch (code) {
    case 30001:
    case 30106:
      return "アクセスレベルが足りません";
    case 30002:
      return "すでにボスが出現しています";
    case 30005:
      return "クリスタルが足りません";
    case codeOver:
      return "既にボスが討伐されています";
    case 30104:
      return "参加人数が上限の為、参加できませんでした";
    case 30107:
      return "コインが足りません";
    default:
      return nullptr;
  }
}

void tellFailure(const char* head, const OrvApiBase::APIResponseBase& reply) {
  if (game().state.isDialog) return;  // the application has shown a dialog itself
  if (const char* refusal = refusalOf(static_cast<int>(reply.errorcode)))
    Dialog().dark().head(head).text(std::string("<color=#ffc000>") + refusal + "</color>").close().open();
  else
    AppManager::getInstance().checkError({}, {}, &reply);
}

Step<> dialogsClosed() {
  co_await nextFrame();
  co_await until([] { return !game().state.isDialog; });
}

// Runs behind the fight's curtain and closes the screen from which the fight was started.
void leaveScreen() {
  game().footerMenu->setTransition(PortalManager::instance ? MENUTYPE::PORTALBOSSEVENT : MENUTYPE::MYPAGE);
  UIPortalListView::closeView();
}

bool prepare(const PortalBattleData::PortalBossDetail& detail,
             std::vector<PortalBattleData::PortalBattleLog> logs) {
  if (PortalManager::instance) PortalManager::instance->meetBoss(detail.boss_info.portal_boss_id);
  if (game().battle->setPortalBossMonster(detail, std::move(logs))) return true;
  Dialog().head("ポータルバトル").text("ボスのデータが見つかりませんでした。").close().open();
  return false;
}

}  // namespace

Step<BossEntry::Outcome> BossEntry::join(std::int64_t bossId, const char* dialogHead) {
  const auto call = send<CheckPortalBattleEntry>(nullptr, bossId);
  {
    const Connecting busy;
    co_await *call;
  }
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    tellFailure(dialogHead, reply);
  } else if (!reply.status) {
    Dialog().head(dialogHead).text(reply.message).close().open();
  } else if (prepare(reply.boss_detail, reply.battle_logs)) {
    ProductionEntryPortalBoss::ReChallengeStartFadeOut(leaveScreen);
    co_return entered;
  }
  co_await dialogsClosed();
  if (reply.reason == reasonOver || static_cast<int>(reply.errorcode) == codeOver) co_return over;
  co_return reply.success ? refused : failed;
}

Step<BossEntry::Outcome> BossEntry::summon(std::int64_t portalId, PortalBattleData::BossType type, int cost) {
  const auto call = send<SummonPortalBoss>(nullptr, portalId, type);
  {
    const Connecting busy;
    co_await *call;
  }
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    tellFailure("ボス挑戦", reply);
  } else {
    reply.updated.apply();
    if (prepare(reply.boss_detail, {})) {
      MonsterInfo look;
      look.objid = game().battle->portalProgressInfo->GetNowEnemyInfo()->objid;
      ProductionEntryPortalBoss::ProductionStartFadeOut(leaveScreen, look, type, cost);
      co_return entered;
    }
  }
  co_await dialogsClosed();
  co_return refused;
}

}  // namespace Orvane
