/*
 * Builds a window from one of two templates, with or without an input field, and adds its buttons
 * at run time. A press first records which button it was and then runs that button's callback, so
 * the caller can use the callback or poll GetTouchState(). Close() starts the fade; the window
 * remains until that has ended.
 */
#include "game/ui/dialogs/DialogWindow.h"

#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

COMPONENT(DialogWindow)

DialogWindow& DialogWindow::Open(std::string msgTitle, std::string msgDesc, const std::string& buttonText0,
                                 const std::string& buttonText1, DialogFuncOnClickDelegate func0,
                                 DialogFuncOnClickDelegate func1, bool bInputType, int messageMaxLength) {
  DialogWindow& window =
      Template(bInputType ? "Prefabs/UI/General/DialogWindow-Input" : "Prefabs/UI/General/DialogWindow")
          .instantiate<DialogWindow>(LayerSet::getParentCanvasPoint("FadePoint"));
  window.title->text = std::move(msgTitle);
  window.description->text = std::move(msgDesc);
  // maxLength and input are touched only for the template with an input field.
  if (bInputType) {
    window.maxLength->text = "※最大" + std::to_string(messageMaxLength) + "文字";
    window.input->limit = messageMaxLength;
  }
  // Only the first button gets this default. A second button without a callback just records its
  // press and leaves the window open.
  if (!func0) func0 = [](DialogWindow& pressed) { pressed.Close(); };
  window.addButton(buttonText0, TouchState::Button0, std::move(func0));
  if (!buttonText1.empty()) window.addButton(buttonText1, TouchState::Button1, std::move(func1));
  return window;
}

void DialogWindow::addButton(const std::string& text, TouchState state, DialogFuncOnClickDelegate func) {
  Template(text == "キャンセル" ? "Prefabs/UI/General/DialogButton-Cancel"
                                : "Prefabs/UI/General/DialogButton-OK")
      .instantiate<Button>(layout.get())
      .onClick.add(*this, [this, state, func = std::move(func)] {
        // Set before the callback, which can therefore read the pressed button from the window.
        touchState_ = state;
        if (func) func(*this);
      });
}

void DialogWindow::Close(FuncOnExitDelegate func) {
  UIController& controller = object().get<UIController>();
  // Has to be handed over before the fade starts, so that the controller has it when the window
  // goes.
  controller.setDestroyEvent(std::move(func));
  controller.startFadeOut();
}
