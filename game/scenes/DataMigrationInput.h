#pragma once
#include <functional>

#include "engine/ui/InputField.h"
#include "game/base/Engine.h"

// Takes over an account from another device by its transfer id and password.
class DataMigrationInput : public Component {
 public:
  using OnCompleteCheck = std::function<void(bool success)>;

  Ref<InputField> m_inputUserID, m_inputPassword;
  FIELDS(m_inputUserID, m_inputPassword)

  // Returns false, without sending anything, when id or password can't be valid. Otherwise calls `callback`
  // with the result, unless the server sends the player back to the title.
  bool CheckUserID_Password(OnCompleteCheck callback);

 private:
  Step<> CheckInputData(std::int64_t id, OnCompleteCheck callback);
};
