#pragma once
#include <functional>
#include <string>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

class UIDialog;

// The dialog for contacting the support: shows the player's inquiry code and opens the mail program with a
// prepared mail.
class UIContact : public Component {
 public:
  static UIContact* Create();   // null when the template is missing
  static void Create_Coupon();  // for questions about coupons; the template is in a bundle

  Ref<Text> codeText;
  FIELDS(codeText)

  void SetCode(const std::string& code);
  void sendMail();
  void operations(Operations& list) override { OPERATION(sendMail) }

 protected:
  void started() override { run(fetchCode()); }

 private:
  Step<> fetchCode();

  std::string contactCode_ = "?????????";
  std::function<void()> closed_;  // called when the dialog closes, also when the code could not be loaded
};
