#pragma once
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "game/base/Engine.h"

// A window in front of everything with one or two buttons, and a line to type in if wanted. Its buttons'
// callbacks close it; the first button without one closes it by itself.
class DialogWindow : public Component, public BackListener {
 public:
  enum class TouchState { None, Button0, Button1 };
  using DialogFuncOnClickDelegate = std::function<void(DialogWindow&)>;
  using FuncOnExitDelegate = std::function<void()>;

  // A button "キャンセル" looks like a way back, any other one like OK; an empty second text gives no button.
  static DialogWindow& Open(std::string msgTitle, std::string msgDesc, const std::string& buttonText0,
                            const std::string& buttonText1 = {}, DialogFuncOnClickDelegate func0 = {},
                            DialogFuncOnClickDelegate func1 = {}, bool bInputType = false,
                            int messageMaxLength = 0);
  static bool IsOpen() { return world().findType<DialogWindow>() != nullptr; }

  Ref<Text> title, description, maxLength;
  Ref<InputField> input;
  Ref<Object> layout;  // of the buttons
  FIELDS(title, description, maxLength, input, layout)

  void Close(FuncOnExitDelegate func = {});  // which runs once it has faded out
  TouchState GetTouchState() const { return touchState; }
  bool IsTouch() const { return touchState != TouchState::None; }
  bool backPressed() override { return true; }  // it wants an answer

 private:
  void addButton(const std::string& text, TouchState state, DialogFuncOnClickDelegate func);

  TouchState touchState = TouchState::None;
};
