/*
 * Sends one status question at a time and condenses the reply into a result shared by the whole
 * file. Request() clears that result, take() fills it when the reply arrives, and only then does
 * the caller's callback see it.
 */
#include "game/core/ServerEventManager.h"

#include "game/base/SystemInfo.h"
#include "game/core/GameManager.h"

using namespace Orvane;

namespace {

std::shared_ptr<Net::Api::CheckServerStatus> question;
ServerEventManager::EventServerData result;

void take(const ServerEventManager::Response& response) {
  result.isServerError = !response.success;
  if (response.success)
    SystemInfo::storeAssetBundleVersion(
        response.asset_bundle_version.empty() ? "0" : response.asset_bundle_version);
  const CommonEventInfo& events = game().commonEventInfo;
  // The order is the priority, as the loop stops at the first event with a value other than 0.
  // With both a stopped account and maintenance reported, Flag becomes fAccountStopped.
  for (const auto flag : {CommonEventInfo::fAccountStopped, CommonEventInfo::fServiceClosed,
                          CommonEventInfo::fMaintenance, CommonEventInfo::fNewApp})
    if (const std::int64_t value = events.getFlag(flag); value != 0) {
      result.isNeedGameReset = true;
      result.Flag = flag;
      result.Value = value;
      result.Info = events.getInfo(flag).value_or("");
      break;
    }
}

}  // namespace

bool ServerEventManager::Request(onServerEventUpdate update) {
  if (isProcessing()) return false;
  // Until the reply comes, currentResetReason() therefore reports neither an error nor a reset.
  result = {};
  const auto answered = [update = std::move(update)](const Response& response) {
    take(response);
    if (update) update(result);
  };
  question = Net::Api::send<Net::Api::CheckServerStatus>(answered, UserInfo::GetUUID());
  return true;
}

bool ServerEventManager::isProcessing() { return question && question->isProcessing(); }
const ServerEventManager::EventServerData& ServerEventManager::currentResetReason() { return result; }
const ServerEventManager::Response* ServerEventManager::response() {
  return question ? &question->GetResponse() : nullptr;
}
