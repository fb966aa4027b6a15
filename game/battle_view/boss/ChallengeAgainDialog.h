#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

// The guide offers another attempt against a portal boss, for coins. Who does not want it leaves by the
// fight's own button, which stays within reach.
class ChallengeAgainDialog : public Component {
 public:
  using PushDelegate = std::function<void()>;

  Ref<Object> _DialogObject, window;
  Ref<Button> _OkButton;
  Ref<Text> _SpeechText, _ItemText, _CostText;
  Ref<Skeleton> guide;
  FIELDS(_DialogObject, window, _OkButton, _SpeechText, _ItemText, _CostText, guide)

  void SelectStart(int cost, PushDelegate pushOkCallback);
  void SelectEnd() { _DialogObject->setActive(false); }
};

}  // namespace Orvane
