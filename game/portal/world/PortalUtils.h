#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Image.h"
#include "game/net/api/PortalData2.h"

namespace Orvane {

struct PortalObjectInfo;

// Texts and pictures that the portal screens share.
struct PortalUtils {
  using PortalInfo2 = Net::Api::PortalData2::PortalInfo2;

  struct Distance {
    float value;
    std::string unit;            // "m" or "km"
    std::string number() const;  // whole metres, or kilometres without trailing zeros
  };
  static Distance GetDistanceData(float metres);
  // Distance from the player; 0 without a map. For a portal that moves with the player, its current place
  // counts.
  static float metresTo(const PortalInfo2& portal);

  // Hide the image when the bundle lacks the picture.
  static void showIcon(engine::Image& image, const PortalObjectInfo* kind);
  static void showIcon(engine::Image& image, const PortalInfo2& portal);
  static void showElement(engine::Image& image, int element);
  static std::string kindName(const PortalInfo2& portal);  // empty for an unknown theme

  // Shows a player's picture in the size of its holder.
  static void showPlayer(engine::Object& holder, const std::string& profileImage);
};

}  // namespace Orvane
