#pragma once
#include <functional>
#include <string>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

class UIDialog;

// The dialog through which players write to the support: it shows the code of their inquiry and opens the
// mail program with a prepared letter.
class UIContact : public Component {
 public:
  static UIContact* Create();   // null when its template is missing
  static void Create_Coupon();  // the same about coupons; its content comes with the event's data

  Ref<Text> codeText;
  FIELDS(codeText)

  void SetCode(const std::string& code);
  void sendMail();
  void operations(Operations& list) override { OPERATION(sendMail) }

 protected:
  void started() override { run(fetchCode()); }

 private:
  Step<> fetchCode();

  std::string contactCode = "?????????";
  std::function<void()> closed_;  // also runs when there was no code
};
