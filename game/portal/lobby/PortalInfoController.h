#pragma once
#include <functional>
#include <optional>

#include "game/base/Engine.h"
#include "game/net/api/GetPortalDetail2.h"

namespace Orvane {

// Provides a screen with the details of the current portal. Each screen that needs them has a controller of
// its own, which begins with the lobby's data.
class PortalInfoController : public Component {
 public:
  using OnComplete = std::function<void()>;
  static inline Ref<PortalInfoController> Instance;  // the latest instance
  static inline bool AlreadyRankCheck = false;  // the information screen has already announced a new title

  // Create the full screens that the lobby opens. They cover the lobby and its bars, and destroy themselves
  // when the player leaves them (PortalPage).
  static Object& CreateMenu(const char* path);
  static Object& CreateInfomation() { return CreateMenu("Prefabs/UI/PortalDetail/PortalInfomation"); }
  static Object& CreateRank() { return CreateMenu("Prefabs/UI/PortalContribution/PortalRanking"); }
  static Object& CreateSammon() { return CreateMenu("Prefabs/UI/Portal/MonsterPointSummon/PortalMonPGacha"); }

  std::optional<Net::Api::PortalData2::PortalDetail2> PortalDetail;

  // Calls back when the details are there, loading them if necessary. When the server has none, shows an
  // error and returns to the map.
  Step<> GetPortalDetail(OnComplete callback);
  static void returnMap();
  // Stores details that the caller has loaded itself. Unused at present: the screens take the lobby's data.
  static void setCachePotalDetail(const Net::Api::GetPortalDetail2Response& reply);

 protected:
  void created() override;
};

}  // namespace Orvane
