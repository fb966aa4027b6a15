#pragma once
#include <string>

#include "engine/draw/Drawable.h"
#include "game/base/Engine.h"

namespace Orvane {

class ActorDetector;

// Bubbles that rise in front of and behind a monster. The component belongs to the object of the actor view.
class EffMonster : public Component {
 public:
  // The ids are "front_1001" … "front_5001" and "back_1001" … "back_5001". Unknown ids are ignored.
  static EffMonster& create(ActorDetector& ad, const std::string& frontID, const std::string& backID);
  void setLayer(SortingLayer layer, int order);  // layer and order of the monster
  bool isCreate() const { return front_ || back_; }

 private:
  void load(const char* asset, Ref<Object> EffMonster::*piece);

  Ref<Object> front_, back_;
};

}  // namespace Orvane
