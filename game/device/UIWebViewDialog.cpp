/*
 * Runs a dialog that shows a web page with up to two buttons below it. The factories build it from
 * a template, the setters only record choices, and frame() creates the web view once the
 * controller has reached its WAIT state. Buttons, the back key and a page that closes itself lead
 * to ButtonEventAgree() or ButtonEventCancel(), which normally end in close(). Dialogs of type
 * INFORMATION differ: their second button steps back through the pages and leaves the dialog open.
 */
#include "game/device/UIWebViewDialog.h"

#include "engine/draw/Sheets.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/ButtonLabel.h"

using Orvane::UIController;

COMPONENT(UIWebViewDialog)

namespace {

// Used in the screen keys under which the dialogs of different pages are registered.
const char* nameOf(Orvane::WEBVIEW_URL type) {
  // The order must follow that of WEBVIEW_URL, since the value is used as the index without a
  // check.
  static constexpr const char* names[] = {"INFORMATION", "LICENSE", "HELP", "TERMS_OF_USE", "PRIVACY_POLICY",
                                          "SCT_LAW",     "FSM_LAW", "MENU", "NONE"};
  return names[static_cast<int>(type)];
}

}  // namespace

UIWebViewDialog* UIWebViewDialog::build(const char* path, const std::string& tag, const std::string& point) {
  Object* made = UIController::create(path, tag, point);
  return made ? &made->get<UIWebViewDialog>() : nullptr;
}

UIWebViewDialog* UIWebViewDialog::create(const std::string& targetTagName, const std::string& targetObjName,
                                         const onComplate& callback) {
  UIWebViewDialog* dialog = build("Prefabs/UI/UseWebview/UIWebViewDialog", targetTagName, targetObjName);
  // The callback runs before the caller gets the pointer, so it sees the dialog without a page
  // chosen by the caller.
  if (dialog && callback) callback(dialog->object());
  return dialog;
}

UIWebViewDialog* UIWebViewDialog::createInfomation(const std::string& targetTagName,
                                                   const std::string& targetObjName,
                                                   const onComplate& callback) {
  UIWebViewDialog* dialog =
      build("Prefabs/UI/UseWebview/UIWebViewDialog_Information", targetTagName, targetObjName);
  if (!dialog) return nullptr;
  // Set before the callback, which therefore already sees the notices' type and screen key.
  dialog->SetUrlType(WEBVIEW_URL::INFORMATION);
  if (callback) callback(dialog->object());
  return dialog;
}

// --- set-up

void UIWebViewDialog::SetUrlType(WEBVIEW_URL type) {
  urlType = type;
  isTypeSet_ = true;
  // Adds to the key instead of replacing it: HELP appends "-HELP", and a second call would append
  // once more.
  controller().m_screenKey += std::string("-") + nameOf(type);
}

void UIWebViewDialog::SetUrl(const std::string& url) {
  url_ = url;
  // Makes frame() open url_. urlType keeps its value, and isNotice() still goes by it.
  isTypeSet_ = false;
  controller().m_screenKey += "-" + url;
}

void UIWebViewDialog::SetAgreeButton(onClickEvent callback) {
  // An empty callback leaves the one set before in place.
  if (callback) eventAgree_ = std::move(callback);
}
void UIWebViewDialog::SetCancelButton(onClickEvent callback) {
  if (callback) eventCancel_ = std::move(callback);
}
void UIWebViewDialog::SetAgreeButtonLabel(UIPageFooter::UI_FOOTER_LABEL label) {
  UIPageFooter::setLabel(ButtonLabel::of(*m_bYes), label);
  if (label != UIPageFooter::CLOSE) return;
  m_bYes->object().get<Image>().sprite = sprite("Textures/UI/parts:button_paper");
  m_bYes->pressedSprite = sprite("Textures/UI/parts:button_paper_on");
}
void UIWebViewDialog::SetCancelButtonLabel(UIPageFooter::UI_FOOTER_LABEL label) {
  UIPageFooter::setLabel(ButtonLabel::of(*m_bNo), label);
}
void UIWebViewDialog::SetCaption(WEBVIEW_URL type) {
  captionTitle->sprite = game().GetTextureSet().GetWebHeaderLabel(type);
  captionTitle->setNativeSize();
}
void UIWebViewDialog::SetMessage(const std::string& text) { massageText->text = text; }

// --- while the dialog is open

void UIWebViewDialog::started() {
  m_bYes->onClick.add(*this, [this] { ButtonEventAgree(); });
  m_bNo->onClick.add(*this, [this] { ButtonEventCancel(); });
  // The flag is read for the layout only here, so SetOnlyYes() has to come before this. The
  // remaining button moves to the middle and keeps its height.
  if (onlyYesButtonFlag_) {
    m_bYes->object().setLocalPosition({0, m_bYes->object().localPosition().y});
    m_bNo->object().setActive(false);
  }
  webview->SetBackEventFunc([this] { BackButtonEvent(); });
}

void UIWebViewDialog::frame() {
  if (!isOpen_ && controller().state() == UIController::WAIT) {
    // Set together with the creation of the web view, so that it happens once and close() knows
    // that there is a view to close.
    isOpen_ = true;
    isTypeSet_ ? webview->CreateWebView(urlType) : webview->CreateWebView(url_);
  }
  if (!isNotice()) return;
  // In the notices, the page makes way while another dialog is open, and the second button shows
  // only when there is a page to go back to.
  game().state.isDialog ? webview->Hide() : webview->Show();
  m_bNo->object().setActive(webview->CheckCanBackView());
}

// Takes the back key also while the dialog fades, so that the key never reaches the screen behind it.
bool UIWebViewDialog::backPressed() {
  if (controller().state() == UIController::WAIT) BackButtonEvent();
  return true;
}

// With a single button, the back key has to act as that button, as there is nothing to cancel.
void UIWebViewDialog::BackButtonEvent() { onlyYesButtonFlag_ ? ButtonEventAgree() : ButtonEventCancel(); }

void UIWebViewDialog::ButtonEventAgree() {
  // Keeps checkWebViewAlive() from agreeing a second time when close() ends the web view.
  isAgreed_ = true;
  // Agreeing just closes the notices, hence the sound of cancelling.
  playSE(isNotice() ? cancelSound : tapSound);
  close(eventAgree_);
}

void UIWebViewDialog::ButtonEventCancel() {
  if (isNotice()) {
    playSE(tapSound);
    webview->TryBackView();
    return;
  }
  playSE(cancelSound);
  close(eventCancel_);
}

void UIWebViewDialog::close(const onClickEvent& then) {
  // The controller keeps the callback until the dialog is gone, so it doesn't run during the fade.
  if (then) controller().setDestroyEvent(then);
  if (isOpen_) webview->ViewClosefromApplication();
  controller().startFadeOut();
}

Step<> UIWebViewDialog::checkWebViewAlive() {
  co_await nextFrame();
  // isOpen_ is tested first, since a view that hasn't been created yet would look like one that
  // has closed.
  co_await until([this] { return isOpen_ && !webview->checkWebViewAlive(); });
  if (!isAgreed_) ButtonEventAgree();
}
