#pragma once
#include <map>

#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/ui/dialogs/UIDialog.h"

// Windows with one button, for places where the common dialog is too much.
class OneButtonDialog : public Component, public BackListener {
 public:
  Ref<Text> headText, mainText;
  Ref<Button> button;
  FIELDS(headText, mainText, button)

  bool backPressed() override;  // as the button

 protected:
  void fadeOut();
};

// An alert whose text scrolls, once it has begun to come in. Its button closes it.
class UIAlartDialog : public OneButtonDialog {
 public:
  enum AlartType { MAINTENANCE, APP_UPDATE, ERROR };
  bool isForceCenter = true;  // stands in the middle of its canvas
  bool leavesDim = false;     // the dim background goes with it
  Ref<ScrollRect> scrollrect;
  std::vector<Sprite> buttonImageList_title, buttonImageList_main;  // by type: on the title, and elsewhere
  FIELDS_OF(OneButtonDialog, isForceCenter, leavesDim, scrollrect, buttonImageList_title,
            buttonImageList_main)

  static UIAlartDialog* Create(const std::string& tag, const std::string& name, bool isShow, AlartType type);

  void SetAlartType(AlartType type);
  void Show() { object().setActive(true); }
  void SetHeaderText(std::string text) { headText->text = std::move(text); }
  void SetScrollText(std::string text) { mainText->text = std::move(text); }
  void SetOnClickListener(std::function<void()> callback);  // before it has started

 protected:
  void started() override;
  void destroyed() override;

 private:
  Step<> letScroll();
};

// An error in fixed words.
class UIErrorDialog : public OneButtonDialog {
 public:
  enum Kind { CONNECTION, UPDATE, MAINTENANCE, OTHER };
  using ButtonAction = std::function<void()>;
  static UIErrorDialog& Create();

  // The button runs the action; without one it closes the window. OTHER shows "Title" and "Body" of the map.
  void SetInit(int state, ButtonAction action = {}, std::map<std::string, std::string> strdic = {});
};

// A text, and the way back.
class UIPlaneDialog : public OneButtonDialog {
 public:
  static UIPlaneDialog* create(const std::string& targetTagName, const std::string& targetObjName,
                               const UIDialog::onComplate& callback = {});

  void setMainString(std::string str) { mainText->text = std::move(str); }
  void setReturnButton(UIDialog::UIACTION a, UIDialog::onReturnCallback callback = {});

 protected:
  void started() override;

 private:
  UIDialog::UIACTION m_actionReturn = UIDialog::CLOSE;
  UIDialog::onReturnCallback m_funcReturnR;
};
