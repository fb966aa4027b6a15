#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// A chest that opens by itself, a second after it has come. No screen has one at present.
class UITreasureBox : public Component {
 public:
  Ref<Skeleton> chest;
  std::function<void()> onComplete;  // when it is open
  FIELDS(chest)

  void Play(std::function<void()> complete);  // once more

 protected:
  void started() override { run(open()); }

 private:
  Step<> open();
};
