#pragma once
#include "engine/ui/InputField.h"
#include "game/base/Engine.h"
#include "game/data/player/UserInfo.h"

// The body of the dialog in which the player writes his words. It closes its dialog itself.
class EditComment : public Component {
 public:
  // Drops line breaks and what names and comments may not hold.
  static char16_t OnValidateInput(const std::string& text, int index, char16_t addedChar);

  Ref<InputField> m_inputField;
  FIELDS(m_inputField)

  virtual void EditEvent();  // the dialog's OK

 protected:
  void created() override { m_inputField->filter = OnValidateInput; }
  void confirm(std::string Orvane::UserInfo::*field, const char* head, const char* failure);
  void refuse(const char* head, const char* text);

 private:
  Step<> save(std::string Orvane::UserInfo::*field, const char* failure);
};

// The same for his name, which may not be empty.
class EditName : public EditComment {
 public:
  void EditEvent() override;
};

// On the field in which he names a team. Its screen saves the name; here a name that can't be one is emptied.
class EditDeckName : public EditComment {
 public:
  void EditEvent() override;
  void operations(Operations& list) override { OPERATION(EditEvent) }
};
