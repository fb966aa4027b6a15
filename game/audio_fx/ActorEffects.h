#pragma once
#include "game/audio_fx/EffectManager.h"

// The effects that bring an actor onto the map and take it away. `parent` is an actor view's object; on any
// other nothing happens.
namespace Orvane {

class ActorDetector;

// A puff, behind which the actor becomes visible.
class EffEmerge : public Component {
 public:
  static Object* Create(Object& parent, EffectManager::onActionComplate callback);

 protected:
  void lateFrame() override;

 private:
  Ref<ActorDetector> m_ad;
};

// A flash on the actor, in front of all the map. It stays until its caller destroys it.
class EffVanish : public Component {
 public:
  static Object* Create(Object& parent, EffectManager::onActionComplate callback);

 protected:
  void lateFrame() override;

 private:
  Ref<ActorDetector> m_ad;
};

}  // namespace Orvane
