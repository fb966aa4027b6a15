#include "game/core/ServerEventManager.h"

#include "game/core/GameManager.h"
#include "game/core/SystemInfo.h"

using Orvane::CommonEventInfo;

bool ServerEventManager::Request(onServerEventUpdate update) {
  if (isProcessing()) return false;
  update_ = std::move(update);
  result_ = {};
  call_ = Orvane::Net::Api::send<Orvane::Net::Api::CheckServerStatus>(OnServerResponse, Orvane::UserInfo::GetUUID());
  return true;
}

void ServerEventManager::OnServerResponse(const Response& response) {
  result_.isServerError = !response.success;
  if (response.success)
    Orvane::SystemInfo::storeAssetBundleVersion(response.asset_bundle_version.empty() ? "0"
                                                                                      : response.asset_bundle_version);
  const CommonEventInfo& events = Orvane::GameManager::getInstance().commonEventInfo;
  for (const auto flag : {CommonEventInfo::fAccountStopped, CommonEventInfo::fServiceClosed,
                          CommonEventInfo::fMaintenance, CommonEventInfo::fNewApp})
    if (const std::int64_t value = events.getFlag(flag); value != 0) {
      result_.isNeedGameReset = true;
      result_.Flag = flag;
      result_.Value = value;
      result_.Info = events.getInfo(flag).value_or("");
      break;
    }
  if (update_) update_(result_);
}
