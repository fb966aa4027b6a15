#pragma once
#include <functional>

#include "engine/ui/InputField.h"
#include "game/base/Engine.h"

// Takes over an account by its transfer id and password.
class DataMigrationInput : public Component {
 public:
  using OnCompleteCheck = std::function<void(bool success)>;

  Ref<InputField> m_inputUserID, m_inputPassword;
  FIELDS(m_inputUserID, m_inputPassword)

  // False, and nothing sent, when id or password can't be right. Else the callback hears how it went, unless
  // the server sends the player back to the title.
  bool CheckUserID_Password(OnCompleteCheck callback);

 private:
  Step<> CheckInputData(std::int64_t id, OnCompleteCheck callback);
};
