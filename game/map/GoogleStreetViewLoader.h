#pragma once
#include <vector>

#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/map/GeoPos.h"
#include "game/net/api/PortalData2.h"

namespace Orvane {

// The background of a battle: a picture of the place where the battle is fought. While it loads, and when
// there is none, the template's own picture is shown. Both fill the object, whatever its shape.
class GoogleStreetViewLoader : public Component {
 public:
  static constexpr double DEFAULT_PITCH = -20, DEFAULT_HEADING = 180;

  Ref<RawImage> picture;
  Ref<Image> meadow;
  Ref<Object> nest;  // the rocks around the picture when the battle is fought in a nest
  FIELDS(picture, meadow, nest)

  void LoadMapStreetView();  // for the monster or nest that was tapped last
  void LoadPortalStreetView(std::int64_t portalId, double latitude, double longitude,
                            double heading = DEFAULT_HEADING, double pitch = DEFAULT_PITCH);
  // Shows one of the pictures that the server lists for the portal, chosen at random.
  void LoadPortalBattleBG(std::int64_t portalId,
                          const std::vector<Net::Api::PortalData2::PortalBGImageInfo>& list);

 protected:
  void lateFrame() override;

 private:
  bool showKept(std::int64_t portalId);
  void GetImageData(const std::string& url, std::int64_t portalId, GeoPos place = {});
  void ReplaceTexture(std::shared_ptr<Texture> texture, bool fade);
};

}  // namespace Orvane
