#pragma once
#include "game/device/Plugin.h"

namespace Orvane {

// The step counter of a machine that has none: it counts the way that the player is steered on the map, and
// keeps a week of days among the preferences.
class WalkedSteps final : public Plugin {
 public:
  Value call(std::string_view method, const Arguments& arguments) override;

 private:
  void count();

  std::string listener_;
  double counted_ = 0;  // metres
};

}  // namespace Orvane
