#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

// The guide offers another attempt against a portal boss for coins. To refuse, the player taps the fight's
// own exit button, which stays visible.
class ChallengeAgainDialog : public Component {
 public:
  using PushDelegate = std::function<void()>;

  Ref<Object> _DialogObject, window;
  Ref<Button> _OkButton;
  Ref<Text> _SpeechText, _ItemText, _CostText;
  Ref<Skeleton> guide;
  FIELDS(_DialogObject, window, _OkButton, _SpeechText, _ItemText, _CostText, guide)

  void DialogReset(int cost);  // shows the price and the player's coins
  void SetOkCallBack(PushDelegate callback) { pushOkCallback_ = std::move(callback); }
  void SelectStart();
  void SelectEnd() { _DialogObject->setActive(false); }

  // The guide's animations: speaking, being at a loss, and being amazed.
  void AnimStart() { talk({"st_stand_talk"}, "st_stand"); }
  void AnimStart_um() { talk({"st_um_start", "st_um_talk"}, "st_um"); }
  void AnimStart_wow() { talk({"st_wow_start"}, "st_stand"); }

 protected:
  void created() override;

 private:
  void PushOkButton();
  void talk(std::initializer_list<const char*> once, const char* then);

  PushDelegate pushOkCallback_;
  bool affordable_ = false;
};

}  // namespace Orvane
