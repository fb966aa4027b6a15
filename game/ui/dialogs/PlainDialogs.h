#pragma once
#include <map>

#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/ui/dialogs/UIDialog.h"

// Base of simple windows with one button.
class OneButtonDialog : public Component, public BackListener {
 public:
  Ref<Text> headText, mainText;
  Ref<Button> button;
  FIELDS(headText, mainText, button)

  bool backPressed() override;  // same as pressing the button

 protected:
  void fadeOut();
};

// An alert with a text that can be scrolled once the fade-in has begun. The button closes it.
class UIAlartDialog : public OneButtonDialog {
 public:
  enum AlartType { MAINTENANCE, APP_UPDATE, ERROR };
  bool isForceCenter = true;  // placed in the middle of the canvas
  bool leavesDim = false;     // also hides the dim background when destroyed
  Ref<ScrollRect> scrollrect;
  // By AlartType: on the title screen; elsewhere.
  std::vector<Sprite> buttonImageList_title, buttonImageList_main;
  FIELDS_OF(OneButtonDialog, isForceCenter, leavesDim, scrollrect, buttonImageList_title,
            buttonImageList_main)

  static UIAlartDialog* Create(const std::string& tag, const std::string& name, bool isShow, AlartType type);

  void SetAlartType(AlartType type);
  void Show() { object().setActive(true); }
  void SetHeaderText(std::string text) { headText->text = std::move(text); }
  void SetScrollText(std::string text) { mainText->text = std::move(text); }
  void SetOnClickListener(std::function<void()> callback);  // only before the first frame

 protected:
  void started() override;
  void destroyed() override;

 private:
  Step<> letScroll();
};

// An error with a fixed text.
class UIErrorDialog : public OneButtonDialog {
 public:
  enum Kind { CONNECTION, UPDATE, MAINTENANCE, OTHER };
  using ButtonAction = std::function<void()>;
  static UIErrorDialog& Create();

  // The button runs `action`, or closes the window when there is none. OTHER shows the "Title" and "Body" of
  // `strdic`.
  void SetInit(int state, ButtonAction action = {}, std::map<std::string, std::string> strdic = {});
};

// A text with a return button.
class UIPlaneDialog : public OneButtonDialog {
 public:
  static UIPlaneDialog* create(const std::string& targetTagName, const std::string& targetObjName,
                               const UIDialog::onComplate& callback = {});

  void setMainString(std::string str) { mainText->text = std::move(str); }
  void setReturnButton(UIDialog::UIACTION a, UIDialog::onReturnCallback callback = {});

 protected:
  void started() override;

 private:
  UIDialog::UIACTION actionReturn_ = UIDialog::CLOSE;
  UIDialog::onReturnCallback onReturn_;
};
