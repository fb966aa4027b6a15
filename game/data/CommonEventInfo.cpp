/*
 * Turns the named texts of a server reply into events and hands them to callbacks that wait for
 * them. readReply() fills a bit mask, the values and the info texts, which setFlag() and
 * resetFlag() keep in step; execCallBack() then uses the values to choose which callbacks to post.
 * Callbacks are stored apart and outlive a reset of the events.
 */
#include "game/data/CommonEventInfo.h"

#include "engine/fields/WholeNumber.h"

namespace Orvane {

// The names must match the keys of the reply letter for letter, odd spellings included. The order
// counts too: readReply() follows it, and a malformed value cuts off all entries after it.
const std::vector<CommonEventInfo::FlagName> CommonEventInfo::FlagIndexName = {
    {fServiceClosed, "NOTICE_SERVICE_CLOSED"},
    {fAccountStopped, "NOTICE_ACCOUNT_STOPPED"},
    {fMaintenance, "NOTICE_SERVER_IN_MAINTENANCE"},
    {fWillMaintenanceSoon, "NOTICE_SERVER_WILL_MAINTENANCE"},
    {fNewApp, "NOTICE_APP_NEW_VERSION"},
    {fNewAppNotice, "NOTICE_APP_NEW_VERSION_SELECT"},
    {fNewAssetBundle, "NOTICE_ASSETS_UPDATE"},
    {fNewAssetBundleSmall, "NOTICE_ASSETS_SMALL_UPDATE"},
    {fNewMasterUpdateWithReboot, "NOTICE_MASTER_UPDATE_WITH_REBOOT"},
    {fNewMasterUpdateImmidiate, "NOTICE_MASTER_UPDATE_IMMIDIATE"},
    {fNewMasterUpdate, "NOTICE_MASTER_UPDATE"},
    {fNewInformation, "NOTICE_MESSAGE_NEW"},
    {fNewInformationNotice, "NOTICE_MESSAGE_NEW_SELECT"},
    {fChatRequest, "NOTICE_CHAT_OPEN"},
    {fDrawableGacha, "NOTICE_GACHA_DRAWABLE"},
    {fFriendRequest, "NOTICE_FRIEND_REQUEST"},
    {fNewFriend, "NOTICE_NEW_FRIEND_EXISTS"},
    {fNewPresent, "NOTICE_NEW_PRESENT_EXISTS"},
    {fGetNewTrophy, "NOTICE_GET_NEW_TROPHY"},
    {fNewShare, "NOTICE_NEW_SHARE_EXISTS"},
    {fPortalBossHelpRequest, "NOTICE_PORTALBOSS_HELP_REQUEST"},
    {fNotReceivedPortalBossRewards, "NOTICE_PORTALBOSS_REWARD_EXISTS"},
    {fNotReceivedRuzarovodeRewards, "NOTICE_WALK_COUNTER_REWARD_EXISTS"},
    {fSPRecoveryInfo, "INFO_SP_RECOVERY"},
    {fBPRecoveryInfo, "INFO_BP_RECOVERY"},
};

void CommonEventInfo::resetAllFlags() {
  allflag_ = 0;
  flags_.clear();
  info_.clear();
}

void CommonEventInfo::resetFlag(Flags flag) {
  allflag_ &= ~flag;
  flags_.erase(flag);
  info_.erase(flag);
}

// A value of 0 still sets the bit, so checkFlag() is then true while getFlag() returns 0, the same
// as for an absent event.
void CommonEventInfo::setFlag(Flags flag, std::int64_t value) {
  allflag_ |= flag;
  flags_[flag] = value;
}

std::int64_t CommonEventInfo::getFlag(Flags flag) const {
  const std::int64_t* value = flags_.get(flag);
  return value ? *value : 0;
}

void CommonEventInfo::setInfo(Flags flag, std::string info) { info_[flag] = std::move(info); }

std::optional<std::string> CommonEventInfo::getInfo(Flags flag) const {
  const std::string* info = info_.get(flag);
  return info ? std::optional(*info) : std::nullopt;
}

CommonEventInfo::CommonEventCallBack CommonEventInfo::setCommonEventCallBack(Flags flag,
                                                                             CommonEventCallBack callback) {
  // The result is an empty function when none was registered. Passing an empty one cancels a
  // waiting callback.
  return std::exchange(callbacks_[flag], std::move(callback));
}

bool CommonEventInfo::readReply(const engine::OrderedMap<std::string, std::string>& additionalInfo,
                                std::uint64_t ignored) {
  resetAllFlags();
  for (const auto& [flag, name] : FlagIndexName) {
    // An ignored event is treated as absent. Since everything was reset above, its earlier value
    // is gone as well.
    const std::string* text = flag & ignored ? nullptr : additionalInfo.get(name);
    if (!text) continue;
    // Parsed before anything is stored, so a malformed entry leaves neither a value nor an info
    // text behind.
    const auto value = engine::wholeNumber<std::int64_t>(*text);
    if (!value) return false;
    if (const std::string* info = additionalInfo.get(std::string(name) + "_INFO")) setInfo(flag, *info);
    setFlag(flag, *value);
  }
  return true;
}

void CommonEventInfo::execCallBack(engine::Dispatcher& dispatcher) {
  double delay = 0;
  for (const auto& [flag, value] : flags_) {
    CommonEventCallBack* callback = value > 0 ? callbacks_.get(flag) : nullptr;
    if (!callback || !*callback) continue;
    // The callback is taken out of the map before it runs, so it fires once and may register
    // itself again from within. Value and info are copied now, because the next reply may replace
    // them before the delay is over.
    dispatcher.post([call = std::exchange(*callback, nullptr), flag = static_cast<Flags>(flag), value = value,
                     info = getInfo(static_cast<Flags>(flag))] { call(flag, value, info); },
                    delay);
    // Grows only for events that have a callback: three of them run at 0, 0.066 and 0.132.
    delay += 0.066;
  }
}

}  // namespace Orvane
