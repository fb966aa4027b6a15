#include "game/scenes/DataMigrationInput.h"

#include "engine/fields/WholeNumber.h"
#include "engine/platform/Preferences.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/AppManager.h"
#include "game/core/SceneSteps.h"
#include "game/net/api/SwitchUser.h"
#include "game/ui/dialogs/Connecting_Anim.h"

using namespace Orvane;
using Net::Api::SwitchUser;

COMPONENT(DataMigrationInput)

bool DataMigrationInput::CheckUserID_Password(OnCompleteCheck callback) {
  const std::string typed = m_inputUserID->text();
  const int password = units16(m_inputPassword->text());
  const auto id = wholeNumber<std::int64_t>(typed);
  if (typed.size() != 12 || !id || password < 8 || password > 12) return false;
  run(CheckInputData(*id, std::move(callback)));
  return true;
}

Step<> DataMigrationInput::CheckInputData(std::int64_t id, OnCompleteCheck callback) {
  const auto call = Net::Api::send<SwitchUser>(nullptr, UserInfo::GetUUID(), id, m_inputPassword->text());
  co_await replyTo(call);
  const SwitchUser::Response& reply = call->GetResponse();
  if (!reply.success) {
    AppManager::getInstance().checkError([callback] { callback(false); }, {}, &reply);
    co_return;
  }
  Preferences& preferences = Preferences::current();
  // Erased before the new account's key is stored, so that the new account never meets the old player's data,
  // even when the game is killed in between.
  for (const char* old : {OrvaneCommon::MAPSPAWNPrefsKey, OrvaneCommon::OPTIONPrefsKey,
                          OrvaneCommon::USERMIGRATIONPrefsKey, "BattleSaveData", "BattleReports"})
    preferences.erase(old);
  dropPlayer();
  const bool kept = preferences.flush() && preferences.set(OrvaneCommon::UUIDPrefsKey, reply.uuid);
  if (reply.profil.relationids.contains("twitter")) preferences.set("TWITTER_AUTHED_KEY", 1);
  if (kept && preferences.flush()) {
    callback(true);
    co_return;
  }
  // The transfer id and password stay valid, so the player can try again.
  AppManager::getInstance().createUserWaitDialog(
      [callback] { callback(false); }, "アカウント引継ぎ",
      "アカウントを保存できませんでした。\n端末の空き容量をお確かめください。");
}
