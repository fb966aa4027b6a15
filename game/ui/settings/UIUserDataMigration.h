#pragma once
#include <string>

#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "game/base/Engine.h"

// Prepares the move of the account to another device: shows the transfer id and sets the password that goes
// with it.
class UIUserDataMigration : public Component {
 public:
  Ref<Text> m_userID;
  Ref<InputField> m_password, m_passwordConfirm;
  Ref<Button> m_settingButton, m_notesButton;
  Ref<Object> pivot;  // holds the footer
  FIELDS(m_userID, m_password, m_passwordConfirm, m_settingButton, m_notesButton, pivot)

  static std::string transferId();  // "0000-0012-3456"

 protected:
  void started() override;

 private:
  void Back();
  void CheckPassword();
  void ShowError(const std::string& message);
  void ShowNotes();
  Step<> SetPassword(std::string password);

  bool fadingOut_ = false;
};
