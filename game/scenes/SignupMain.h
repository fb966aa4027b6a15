#pragma once
#include <string>

#include "engine/ui/InputField.h"
#include "game/base/Engine.h"
#include "game/core/AppManager.h"

// Registers a new player: asks for a name, shows it once more, and makes the account.
class SignupMain : public Component {
 public:
  static inline bool isNewPlayer = false;  // until the first download has ended

  Template PrefInputForm, PrefCheckForm;  // bodies of the two dialogs
  FIELDS(PrefInputForm, PrefCheckForm)
  Event<> OnCloseYes{this};  // the account is there
  Event<> OnCloseNo{this};   // the player doesn't want one now

  void ViewDialog();
  // What of the typed text goes in: no emoji, no line breaks.
  static char16_t OnValidateInput(const std::string& text, int at, char16_t unit);
  // The name without white space before it; empty when it holds characters that take more than one unit.
  static std::string CheckInputName(const std::string& typed);

 private:
  void OnInputPlayerName();
  Step<> OnCreateUser();
  static bool keepAccount(std::int64_t userId, const std::string& uuid);
  void refuse(const std::string& message);
  void fail(const Orvane::AppManager::Response& response);

  Ref<InputField> nameInputField_;
  std::string name_;
};
