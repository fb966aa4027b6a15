#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"

namespace Orvane {

// Shows that the access level has risen and which bosses the player can fight now. It removes itself when the
// player taps the button.
class ProductionAccessLevelUP : public Component, public BackListener {
 public:
  Ref<Skeleton> m_productionObject;
  Ref<Text> m_text;
  Ref<Button> m_next;
  FIELDS(m_productionObject, m_text, m_next)
  const char* closingSound = tapSound;

  void init(int level);
  void setButtonEvent(std::function<void()> action) { action_ = std::move(action); }  // runs at the end

  void onButtonEvent();
  void operations(Operations& list) override { OPERATION(onButtonEvent) }
  bool backPressed() override { return onButtonEvent(), true; }

 private:
  void onEnd(const std::string& animation);

  std::function<void()> action_;
};

}  // namespace Orvane
