#pragma once
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "game/base/Engine.h"

// A window in front of everything, with one or two buttons and optionally an input field. The buttons'
// callbacks have to close the window; without a callback, the first button closes it.
class DialogWindow : public Component, public BackListener {
 public:
  enum class TouchState { None, Button0, Button1 };
  using DialogFuncOnClickDelegate = std::function<void(DialogWindow&)>;
  using FuncOnExitDelegate = std::function<void()>;

  // A button named "キャンセル" gets the look of a cancel button, any other one that of OK. An empty `buttonText1`
  // means no second button.
  static DialogWindow& Open(std::string msgTitle, std::string msgDesc, const std::string& buttonText0,
                            const std::string& buttonText1 = {}, DialogFuncOnClickDelegate func0 = {},
                            DialogFuncOnClickDelegate func1 = {}, bool bInputType = false,
                            int messageMaxLength = 0);
  static bool IsOpen() { return world().findType<DialogWindow>() != nullptr; }

  Ref<Text> title, description, maxLength;
  Ref<InputField> input;
  Ref<Object> layout;  // parent of the buttons
  FIELDS(title, description, maxLength, input, layout)

  void Close(FuncOnExitDelegate func = {});  // `func` runs when the window has faded out
  TouchState GetTouchState() const { return touchState_; }
  bool IsTouch() const { return touchState_ != TouchState::None; }
  bool backPressed() override { return true; }  // the player must press a button

 private:
  void addButton(const std::string& text, TouchState state, DialogFuncOnClickDelegate func);

  TouchState touchState_ = TouchState::None;
};
