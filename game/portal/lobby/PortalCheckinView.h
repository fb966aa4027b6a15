#pragma once
#include <memory>

#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/core/GameManager.h"

namespace Orvane {

namespace Net::Api {
class GetPortalDetail2;
class PortalCheckin;
}  // namespace Net::Api

// Everything that happens when the player enters a portal: the check-in, its productions one after the other,
// and finally the lobby. The map is paused while this component exists.
class PortalCheckinView : public Component {
 public:
  static constexpr std::int64_t noShare = -1;
  static PortalCheckinView& Create(std::int64_t portal_id, CheckinType type, std::int64_t share_id = noShare);

  Ref<Image> m_dim;  // darkens the map, which would otherwise flash up between the productions
  FIELDS(m_dim)

 protected:
  void started() override { run(enter()); }

 private:
  Step<> enter();
  Step<> showRewards(std::shared_ptr<Net::Api::PortalCheckin> checkin);
  Step<Ref<Object>> load(const char* bundle, const char* asset);
  Step<> createPortalShareDialog();
  Step<> callShareAPI();
  Step<> callPortalInfomation();

  std::int64_t portalId_ = 0, shareId_ = noShare;
  CheckinType type_ = CheckinType::None;
  std::shared_ptr<Net::Api::GetPortalDetail2> detailApi_;
};

}  // namespace Orvane
