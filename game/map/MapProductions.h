#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"
#include "game/core/AppManager.h"

namespace Orvane {

// The guide explains something that the player meets for the first time. Rare monsters and nests appear on
// the map only after that.
class FirstNestView : public Component {
 public:
  using EVENT = AppManager::FirstTime;
  // With `bChangeState`, the map is paused meanwhile, and the next due guide follows.
  static FirstNestView& Create(EVENT eventType, bool bChangeState);

 private:
  Step<> guide(EVENT eventType, bool bChangeState);
};

// The announcement of a rare monster or a nest. Pauses the map; `callback` must resume it. When a battle
// interrupts the announcement, `callback` does not run, and the announcement has to be created again.
class SpawnEventView : public Component {
 public:
  enum EVENT { RARE, NEST };
  static void Create(EVENT eventType, std::function<void()> callback);

 protected:
  void switchedOff() override { object().destroy(); }
};

// Covers the map while its scene starts.
class StartMapScreen : public Component {
 public:
  Ref<Skeleton> m_opLoad;
  FIELDS(m_opLoad)

  static StartMapScreen& create();
  // Fades out once the opening animation has finished.
  void fadeIn() { run(leave()); }

 protected:
  void started() override;

 private:
  Step<> leave();
};

}  // namespace Orvane
