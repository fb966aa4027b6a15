#pragma once
#include "engine/ui/Layout.h"

namespace engine {

// Spreads its object over all that the window shows, whatever the shape of the window and wherever the
// object's parent lies: for backgrounds, curtains and what catches touches.
class WholeWindow : public Layout {
 public:
  void arrange() override;

 protected:
  void created() override { arrange(); }
};

}  // namespace engine
