#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"
#include "game/core/AppManager.h"

namespace Orvane {

// The guide explains what the map shows for the first time; afterwards it may spawn.
class FirstNestView : public Component {
 public:
  using EVENT = AppManager::FirstTime;
  // With `bChangeState` the map stands still meanwhile, and the next guide that is due follows.
  static FirstNestView& Create(EVENT eventType, bool bChangeState);

 private:
  Step<> guide(EVENT eventType, bool bChangeState);
};

// The announcement of a rare monster or a nest. It takes the map over; the callback hands it back. One that a
// battle cuts short ends without it, and has to be made anew.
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
  // It goes, but not before the map in its picture has unfolded.
  void fadeIn() { run(leave()); }

 protected:
  void started() override;

 private:
  Step<> leave();
};

}  // namespace Orvane
