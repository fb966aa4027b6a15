#pragma once
#include "engine/ui/Layout.h"

namespace engine {

// Spreads its object over everything that the window shows, whatever the window's shape and the position of
// the object's parent: for backgrounds, curtains and objects that catch touches.
class WholeWindow : public Layout {
 public:
  void arrange() override;

 protected:
  void created() override { arrange(); }
};

}  // namespace engine
