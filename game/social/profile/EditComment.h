#pragma once
#include "engine/ui/InputField.h"
#include "game/base/Engine.h"
#include "game/data/player/UserInfo.h"

// The content of the dialog in which the player edits his comment. It closes the dialog itself.
class EditComment : public Component {
 public:
  // Filters out line breaks and characters that names and comments may not contain.
  static char16_t OnValidateInput(const std::string& text, int index, char16_t addedChar);

  Ref<InputField> m_inputField;
  FIELDS(m_inputField)

  virtual void EditEvent();  // runs on the dialog's OK

 protected:
  void created() override { m_inputField->filter = OnValidateInput; }
  void confirm(std::string Orvane::UserInfo::*field, const char* head, const char* failure);
  void refuse(const char* head, const char* text);

 private:
  Step<> save(std::string Orvane::UserInfo::*field, const char* failure);
};

// The same for the player's name, which may not be empty.
class EditName : public EditComment {
 public:
  void EditEvent() override;
};

// For the field with a team's name. The team screen saves the name; this class only clears a name with
// forbidden characters.
class EditDeckName : public EditComment {
 public:
  void EditEvent() override;
  void operations(Operations& list) override { OPERATION(EditEvent) }
};
