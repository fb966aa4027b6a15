#pragma once
#include "game/audio_fx/EffectManager.h"

// The effects with which an actor appears on the map and vanishes. `parent` must be the object of an actor
// view; otherwise nothing happens.
namespace Orvane {

class ActorDetector;

// A small cloud, behind which the actor becomes visible.
class EffEmerge : public Component {
 public:
  static Object* Create(Object& parent, EffectManager::onActionComplate callback);

 protected:
  void lateFrame() override;

 private:
  Ref<ActorDetector> figure_;
};

// A flash on the actor, in front of all the map. It stays until its caller destroys it.
class EffVanish : public Component {
 public:
  static Object* Create(Object& parent, EffectManager::onActionComplate callback);

 protected:
  void lateFrame() override;

 private:
  Ref<ActorDetector> figure_;
};

}  // namespace Orvane
