#pragma once
#include <functional>
#include <optional>

#include "game/base/Engine.h"
#include "game/net/api/GetPortalDetail2.h"

namespace Orvane {

// Gives a page the detail of the portal that the player is at. Each page that needs it carries its own; it
// starts with what the lobby shows.
class PortalInfoController : public Component {
 public:
  using OnComplete = std::function<void()>;
  static inline Ref<PortalInfoController> Instance;  // the one made last
  static inline bool AlreadyRankCheck = false;       // the information page has told of a new title

  // The pages that the lobby opens. They lie over it and its bars, and destroy themselves when the player
  // leaves (PortalPage).
  static Object& CreateMenu(const char* path);
  static Object& CreateInfomation() { return CreateMenu("Prefabs/UI/PortalDetail/PortalInfomation"); }
  static Object& CreateRank() { return CreateMenu("Prefabs/UI/PortalContribution/PortalRanking"); }
  static Object& CreateSammon() { return CreateMenu("Prefabs/UI/Portal/MonsterPointSummon/PortalMonPGacha"); }

  std::optional<Net::Api::PortalData2::PortalDetail2> PortalDetail;

  // Runs the callback once there is a detail. If the server has none, the player hears so and is back on the
  // map.
  Step<> GetPortalDetail(OnComplete callback);
  static void returnMap();
  // For who has asked for a detail himself. The game's pages take the lobby's.
  static void setCachePotalDetail(const Net::Api::GetPortalDetail2Response& reply);

 protected:
  void created() override;
};

}  // namespace Orvane
