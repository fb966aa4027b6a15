#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Image.h"
#include "game/net/api/PortalData2.h"

namespace Orvane {

struct PortalObjectInfo;

// How the screens of portals word and picture what they have in common.
struct PortalUtils {
  using PortalInfo2 = Net::Api::PortalData2::PortalInfo2;

  struct Distance {
    float value;
    std::string unit;            // "m" or "km"
    std::string number() const;  // whole metres, or kilometres in their shortest form
  };
  static Distance GetDistanceData(float metres);
  // From the player; 0 without a map. A portal that follows the player counts from where it stands now.
  static float metresTo(const PortalInfo2& portal);

  // Hides the image when the bundle lacks the picture.
  static void showIcon(engine::Image& image, const PortalObjectInfo* kind);
  static void showIcon(engine::Image& image, const PortalInfo2& portal);
  static void showElement(engine::Image& image, int element);
  static std::string kindName(const PortalInfo2& portal);  // empty for an unknown theme

  // A player's picture, as large as its holder.
  static void showPlayer(engine::Object& holder, const std::string& profileImage);
};

}  // namespace Orvane
