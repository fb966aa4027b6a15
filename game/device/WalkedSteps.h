#pragma once
#include "game/device/Plugin.h"

namespace Orvane {

// A step counter for machines without one: derives the steps from the distance that the player walks on the
// map, and stores the last seven days in the preferences.
class WalkedSteps final : public Plugin {
 public:
  Value call(std::string_view method, const Arguments& arguments) override;

 private:
  void count();

  std::string listener_;
  double counted_ = 0;  // metres already counted as steps
};

}  // namespace Orvane
