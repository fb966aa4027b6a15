#pragma once
#include <optional>
#include <string>

#include "engine/ui/InputField.h"
#include "game/base/Engine.h"
#include "game/core/AppManager.h"
#include "game/data/player/UserInfo.h"

// Registers a new player: asks for a name, asks to confirm it, and creates the account.
class SignupMain : public Component {
 public:
  static inline bool isNewPlayer = false;  // true until the first download has ended

  Template PrefInputForm, PrefCheckForm;  // bodies of the two dialogs
  FIELDS(PrefInputForm, PrefCheckForm)
  Event<> OnCloseYes{this};  // the account has been created
  Event<> OnCloseNo{this};   // the player has cancelled

  void ViewDialog();
  // Filters the typed characters: no emoji, no line breaks.
  static char16_t OnValidateInput(const std::string& text, int at, char16_t unit);
  // The name without leading white space; empty when it holds characters outside the 16-bit range.
  static std::string CheckInputName(const std::string& typed);

 private:
  void OnInputPlayerName();
  Step<> OnCreateUser();
  bool keepAccount() const;
  void refuse(const std::string& message);
  void fail(const Orvane::AppManager::Response& response);

  Ref<InputField> nameInputField_;
  std::string name_;
  std::optional<Orvane::UserInfo> account_;  // made on the server, and not yet stored on the device
};
