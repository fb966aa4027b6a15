#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/draw/Drawable.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/ui/dialogs/OpenDialog.h"
#include "game/ui/navigation/UIPageFooter.h"

// The popup dialog of the whole game: a title, a text or a body from a template, an OK button and usually a
// Cancel button. While any dialog exists, the game counts as busy. Screens open dialogs with the class Dialog
// below.
class UIDialog : public Component, public BackListener {
 public:
  enum UI_DIALOG_SIZE { SMALL, MEDIUM, LARGE, MAINTENANCE };
  enum UIACTION { CLOSE, CALLBACK, CALLBACK_AND_NOT_CLOSE, TEST_STAMINA, NONE, UIACTION_NUM };
  using onReturnCallback = std::function<void()>;
  using onDestroyCallback = std::function<void()>;
  using onComplate = std::function<void(Object&)>;
  static constexpr int DIALOG_BASE_HEIGHT = 360;
  // By how much the frame grows and the button moves down when there is only one button.
  static inline float dIALOG_DIFF_FRAME_ADD_HEIGHT = 74, dIALOG_DIFF_BUTTON_ADD_HEIGHT = 95;

  // Always placed under "FrontPoint"; the two names are ignored. Returns null when the template is missing.
  static UIDialog* create(const std::string& targetTagName, const std::string& targetObjName,
                          const onComplate& callback, UI_DIALOG_SIZE type);
  // A dialog in front of everything, with one button.
  static UIDialog* createFadePoint(const std::string& title, const std::string& message,
                                   onReturnCallback callback);
  static UIDialog* createMaintenanceDialog(const std::string& announce_message, const std::string& title,
                                           onReturnCallback callback);

  // To be called right after creation; applied when the dialog opens.
  void setHeadString(std::string str) { head_ = std::move(str); }
  void setMainString(std::string str) { main_ = std::move(str); }
  void setMainStringAlignment(Align anchor) { anchor_ = anchor; }
  void darkenFrame();
  void setOnlyOK() { onlyOK_ = true; }
  void setOKButton(UIACTION a, onReturnCallback callback = {}) {
    ok_.action = a, ok_.callback = std::move(callback);
  }
  void setCancelButton(UIACTION a, onReturnCallback callback = {}) {
    cancel_.action = a, cancel_.callback = std::move(callback);
  }
  void setOKButtonLabel(UIPageFooter::UI_FOOTER_LABEL labeltype);
  void setCancelButtonLabel(UIPageFooter::UI_FOOTER_LABEL labeltype);
  void setOKButtonSE(std::string accessName) { ok_.sound = std::move(accessName); }
  void setCancelButtonSE(std::string accessName) { cancel_.sound = std::move(accessName); }
  void setScreenKey(std::string key);
  void setNeedUIBGObject(Object& object) { needUIBG_Object = object; }
  void disableUIBG();
  void setForceUIBGFlag(bool force) { forceBackground_ = force; }
  void setBGEscape() { backgroundEscapes_ = true; }
  void setDestroyCallback(onDestroyCallback callback) { onDestroy_ = std::move(callback); }
  // Stored but without effect: the window's height depends only on its size type.
  void setWindowHeight(int height) { set_addWindowHeight = height - DIALOG_BASE_HEIGHT; }
  std::optional<int> set_addWindowHeight;
  // Shows a template in place of the main text.
  Object& SetViewPrefab(const Template& pref, Vec2 position = {}, bool hideBG = false);

  void InvokeOKButton();
  void InvokeCancelButton();
  // The effects of the buttons, by UIACTION. `value` 0: OK, 1: Cancel.
  void onCloseEventClick(int value);
  void onReturnCallBackClick(int value);
  void onCallBackOnlyClick(int value);
  void onTest1EventClick();

  Ref<Object> Window, Head, Frame;
  Ref<Object> needUIBG_Object;  // the screen that gets the dim background when this dialog closes
  bool EventPermission = true;  // false: the back key has no effect
  CanvasGroup::Lock lock;       // keeps a group locked while this dialog exists
  Button& okButton() const { return *buttonOK_; }
  Button& cancelButton() const { return *buttonCancel_; }

  bool backPressed() override;

 protected:
  void created() override;
  void started() override;
  void frame() override;
  void destroyed() override;

 private:
  struct Choice {
    UIACTION action = CLOSE;
    onReturnCallback callback;
    std::string sound;
  };
  static UIDialog* build(UI_DIALOG_SIZE type, const std::string& point);
  Choice& choice(int value) { return value == 1 ? cancel_ : ok_; }
  void press(int value);

  Ref<Button> buttonOK_, buttonCancel_;
  Ref<Text> textHead_, textMain_;
  Ref<Object> body_;
  std::string head_, main_;
  Align anchor_ = Align::upperLeft;
  Choice ok_{CLOSE, {}, "SE-29BUTTON_TAP2"}, cancel_{CLOSE, {}, "SE-31CANCEL"};
  onDestroyCallback onDestroy_;
  bool onlyOK_ = false, hideFrame_ = false, hideMain_ = false, forceBackground_ = false,
       backgroundEscapes_ = false;
  bool answered_ = false, backUsed_ = false;
  std::optional<OpenDialog> open_;
  double createdAt_ = 0;
};

// Opens a dialog with everything it needs in one expression:
//
//   Dialog().head("確認").text("よろしいですか？").yes([this] { sell(); }).no().locks(group).open();
//
// `group` takes no touches until the dialog has closed.
class Dialog {
 public:
  using Callback = UIDialog::onReturnCallback;
  using Label = UIPageFooter::UI_FOOTER_LABEL;
  explicit Dialog(UIDialog::UI_DIALOG_SIZE size = UIDialog::SMALL) : size_(size) {}

  Dialog& head(std::string text) { return head_ = std::move(text), *this; }
  Dialog& text(std::string text, Align align = Align::middleCenter) {
    return text_ = std::move(text), align_ = align, *this;
  }
  Dialog& body(Template body, bool hideFrame = false) {
    return body_ = std::move(body), hideFrame_ = hideFrame, *this;
  }
  Dialog& ok(Label label, Callback callback = {}, bool stayOpen = false);
  Dialog& cancel(Label label, Callback callback = {});
  Dialog& yes(Callback callback) { return ok(UIPageFooter::YES, std::move(callback)); }
  Dialog& no(Callback callback = {}) { return cancel(UIPageFooter::NO, std::move(callback)); }
  Dialog& close(Callback callback = {}) { return ok(UIPageFooter::CLOSE, std::move(callback)); }
  Dialog& dark() { return dark_ = true, *this; }  // white text on dark blue, for texts with golden words
  Dialog& locks(Ref<CanvasGroup> group) { return group_ = group, *this; }
  Dialog& key(std::string screenKey) { return key_ = std::move(screenKey), *this; }
  // Runs when the dialog closes without a button's callback.
  Dialog& gone(Callback callback) { return gone_ = std::move(callback), *this; }

  // Returns null when the template is missing; `gone` has then already run.
  UIDialog* open();
  Object* openedBody() const { return openedBody_.get(); }

 private:
  struct Choice {
    bool wanted = false, stays = false;
    Label label = UIPageFooter::CLOSE;
    Callback callback;
  };
  UIDialog::UI_DIALOG_SIZE size_;
  std::string head_, text_, key_;
  Align align_ = Align::middleCenter;
  Template body_;
  bool hideFrame_ = false, dark_ = false;
  Choice ok_, cancel_;
  Callback gone_;
  Ref<CanvasGroup> group_;
  Ref<Object> openedBody_;
};
