#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "engine/platform/Dispatcher.h"

namespace Orvane {

// What the server tells the game with every reply: maintenance, new versions, presents, friends, help
// requests. Always describes the last reply. Everything here happens on the frame thread.
class CommonEventInfo {
 public:
  enum Flags : std::uint64_t {
    fNone = 0,
    fServiceClosed = 1ull << 0,
    fAccountStopped = 1ull << 1,
    fMaintenance = 1ull << 2,
    fWillMaintenanceSoon = 1ull << 3,
    fNewApp = 1ull << 8,
    fNewAppNotice = 1ull << 9,
    fNewAssetBundle = 1ull << 10,
    fNewAssetBundleSmall = 1ull << 11,
    fNewMasterUpdateWithReboot = 1ull << 12,
    fNewMasterUpdateImmidiate = 1ull << 13,
    fNewMasterUpdate = 1ull << 14,
    fNewInformation = 1ull << 16,
    fNewInformationNotice = 1ull << 17,
    fChatRequest = 1ull << 24,
    fDrawableGacha = 1ull << 28,
    fFriendRequest = 1ull << 32,
    fNewFriend = 1ull << 33,
    fNewPresent = 1ull << 36,
    fGetNewTrophy = 1ull << 38,
    fNewShare = 1ull << 39,
    fPortalBossHelpRequest = 1ull << 40,
    fNotReceivedPortalBossRewards = 1ull << 41,
    fNotReceivedRuzarovodeRewards = 1ull << 42,
    fSPRecoveryInfo = 1ull << 48,
    fBPRecoveryInfo = 1ull << 49,

    // Masks over several events.
    sNone = 0,
    sTitle = fServiceClosed | fAccountStopped | fMaintenance | fNewApp,
    sStop = sTitle | fNewAssetBundle,
    sAll = ~0ull,
  };

  // Every event with the name under which replies carry it, in the order of the bits.
  struct FlagName {
    Flags flag;
    const char* name;
  };
  static const std::vector<FlagName> FlagIndexName;

  using CommonEventCallBack =
      std::function<void(Flags flag, std::int64_t value, const std::optional<std::string>& info)>;

  void resetAllFlags();
  void resetFlag(Flags flag);

  void setFlag(Flags flag, std::int64_t value);
  std::int64_t getFlag(Flags flag) const;  // 0 when the event is not there
  // True when any event of the mask is there, whatever its value.
  bool checkFlag(std::uint64_t mask) const { return (allflag_ & mask) != 0; }

  void setInfo(Flags flag, std::string info);
  std::optional<std::string> getInfo(Flags flag) const;

  // Calls back once, with the next reply that carries a positive value. Returns the callback it replaces.
  CommonEventCallBack setCommonEventCallBack(Flags flag, CommonEventCallBack callback);

  // Replaces the events by those of a reply, except the `ignored` bits. Reading stops at a value that is not
  // a whole number: the events before it stay, and the result is false.
  bool readReply(const engine::OrderedMap<std::string, std::string>& additionalInfo, std::uint64_t ignored);
  // Posts the callbacks of the events that are there, two frames apart, so that what they open does not
  // collide.
  void execCallBack(engine::Dispatcher& dispatcher);

 private:
  std::uint64_t allflag_ = 0;
  engine::OrderedMap<std::uint64_t, std::int64_t> flags_;
  engine::OrderedMap<std::uint64_t, std::string> info_;
  engine::OrderedMap<std::uint64_t, CommonEventCallBack> callbacks_;
};

}  // namespace Orvane
