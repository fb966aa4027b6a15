#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalBattleData.h"

// The calls of a portal boss fight.
namespace Orvane::Net::Api {

// The common part of their addresses: the id of the fight, then the name of the action.
template <class R = OrvApiBase::APIResponseBase>
class PortalBattleCall : public ApiCall<R> {
 protected:
  using SuccessBy = typename ApiCall<R>::SuccessBy;
  PortalBattleCall(const ApiInfo& api, std::function<void(const R&)> done, std::int64_t portalbossid,
                   const char* word)
      : ApiCall<R>(api, engine::detail::IsRecord<R> ? SuccessBy::codeAndReading : SuccessBy::code,
                   std::move(done)) {
    this->addURIParameter(portalbossid);
    this->addURIParameter(word);
  }
};

struct PortalBattleStatResponse : OrvApiBase::APIResponseBase {
  PortalBattleData::PortalBossStat boss_stat;
  std::vector<PortalBattleData::PortalBattleLog> battle_logs;
  FIELDS(boss_stat, battle_logs)
};

// The state of the fight, and the log entries after `last_log_seq`. An error does not end the session.
class GetPortalBattleStat : public PortalBattleCall<PortalBattleStatResponse> {
 public:
  GetPortalBattleStat(ApiCallback done, std::int64_t portalbossid, int last_log_seq)
      : PortalBattleCall(OrvApiInfo::getPortalBattleStat, std::move(done), portalbossid, "stat") {
    SetRequestParameter(Json().set("last_log_seq", last_log_seq));
    SetFatalErrorProcess(false);
  }
};

// Reports what the player has done since the last of these calls. An error does not end the session.
class AttackPortalBattle : public PortalBattleCall<> {
 public:
  AttackPortalBattle(ApiCallback done, std::int64_t portalbossid, int damage, int askill_count,
                     int max_damage)
      : PortalBattleCall(OrvApiInfo::attackPortalBattle, std::move(done), portalbossid, "attack") {
    SetRequestParameter(
        Json().set("damage", damage).set("askill_count", askill_count).set("max_damage", max_damage));
    SetFatalErrorProcess(false);
  }
};

// Pays for another attempt at the boss.
class ChargePortalBattle : public PortalBattleCall<> {
 public:
  ChargePortalBattle(ApiCallback done, std::int64_t portalbossid)
      : PortalBattleCall(OrvApiInfo::chargePortalBattle, std::move(done), portalbossid, "charge") {}
};

struct PortalBattleCallHelpResponse : OrvApiBase::APIResponseBase {
  int called = 0;  // how many players
  FIELDS(called)
};

class PortalBattleCallHelp : public PortalBattleCall<PortalBattleCallHelpResponse> {
 public:
  enum CallHelpType {
    CALL_HELP_TYPE_WORLD,
    CALL_HELP_TYPE_TYPE,
    CALL_HELP_TYPE_AROUND,
    CALL_HELP_TYPE_PORTL
  };
  PortalBattleCallHelp(ApiCallback done, std::int64_t portalbossid, CallHelpType help_call_type)
      : PortalBattleCall(OrvApiInfo::portalBattleCallHelp, std::move(done), portalbossid, "callhelp") {
    SetRequestParameter(Json().set("help_call_type", static_cast<int>(help_call_type)));
  }
};

struct PortalBattleSendMessageResponse : OrvApiBase::APIResponseBase {
  std::vector<PortalBattleData::PortalBattleLog> battle_logs;
  FIELDS(battle_logs)
};

class PortalBattleSendMessage : public PortalBattleCall<PortalBattleSendMessageResponse> {
 public:
  PortalBattleSendMessage(ApiCallback done, std::int64_t portalbossid, const std::string& message,
                          int last_log_seq)
      : PortalBattleCall(OrvApiInfo::portalBattleSendMessage, std::move(done), portalbossid, "message") {
    SetRequestParameter(Json().set("last_log_seq", last_log_seq).set("message", message));
  }
};

// Ends an attempt. Its rewards come with GetPortalBattleRewards.
class FinishPortalBattle : public PortalBattleCall<> {
 public:
  FinishPortalBattle(ApiCallback done, std::int64_t portalbossid, bool won)
      : PortalBattleCall(OrvApiInfo::finishPortalBattle, std::move(done), portalbossid, "finish") {
    SetRequestParameter(Json().set("won", won));
  }
};

class LeavePortalBattle : public PortalBattleCall<> {
 public:
  LeavePortalBattle(ApiCallback done, std::int64_t portalbossid)
      : PortalBattleCall(OrvApiInfo::leavePortalBattle, std::move(done), portalbossid, "leave") {}
};

}  // namespace Orvane::Net::Api
