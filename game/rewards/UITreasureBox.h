#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// A chest that opens by itself, one second after it was created. Unused at present.
class UITreasureBox : public Component {
 public:
  Ref<Skeleton> chest;
  std::function<void()> onComplete;  // called when the chest is open
  FIELDS(chest)

  void Play(std::function<void()> complete);  // opens the chest again

 protected:
  void started() override { run(open()); }

 private:
  Step<> open();
};
