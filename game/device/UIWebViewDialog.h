#pragma once
#include <functional>
#include <string>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/device/CreateView.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIPageFooter.h"

// A dialog with a web page and a question below it. Create the dialog and set it up in the same frame:
//   UIWebViewDialog* dialog = UIWebViewDialog::create("CanvasPoint", "FrontPoint", {});
//   dialog->SetUrlType(WEBVIEW_URL::TERMS_OF_USE);
//   dialog->SetCaption(WEBVIEW_URL::TERMS_OF_USE);
//   dialog->SetAgreeButton([] { … });           runs when the dialog has closed
// In the notices' dialog, the second button goes back to the previous web page instead.
class UIWebViewDialog : public Component, public BackListener {
 public:
  using onClickEvent = std::function<void()>;
  using onComplate = std::function<void(Object&)>;
  using WEBVIEW_URL = Orvane::WEBVIEW_URL;

  // Returns null and logs an error when the template is missing.
  static UIWebViewDialog* create(const std::string& targetTagName, const std::string& targetObjName,
                                 const onComplate& callback);
  static UIWebViewDialog* create(const onComplate& callback) {
    return create("CanvasPoint", "FrontPoint", callback);
  }
  static UIWebViewDialog* createInfomation(const std::string& targetTagName, const std::string& targetObjName,
                                           const onComplate& callback);

  void SetUrlType(WEBVIEW_URL type);
  void SetUrl(const std::string& url);
  void SetOnlyYes() { onlyYesButtonFlag_ = true; }
  void SetAgreeButton(onClickEvent callback);
  void SetCancelButton(onClickEvent callback);
  void SetAgreeButtonLabel(UIPageFooter::UI_FOOTER_LABEL label);
  void SetCancelButtonLabel(UIPageFooter::UI_FOOTER_LABEL label);
  void SetCaption(WEBVIEW_URL type);
  void SetMessage(const std::string& text);
  // Closes the dialog, as its button would, when the web page closes itself.
  void startCheckWebViewAlive() { run(checkWebViewAlive()); }

  void ButtonEventAgree();
  void ButtonEventCancel();
  void BackButtonEvent();
  bool backPressed() override;

  WEBVIEW_URL urlType = WEBVIEW_URL::TERMS_OF_USE;
  Ref<CreateView> webview;
  Ref<Object> webframe, webViewArea;
  Ref<Button> m_bYes, m_bNo;
  Ref<Image> captionTitle;
  Ref<Text> massageText;
  FIELDS(webview, webframe, webViewArea, m_bYes, m_bNo, captionTitle, massageText)

 protected:
  void started() override;
  void frame() override;

 private:
  static UIWebViewDialog* build(const char* path, const std::string& tag, const std::string& point);
  Orvane::UIController& controller() const { return object().get<Orvane::UIController>(); }
  bool isNotice() const { return urlType == WEBVIEW_URL::INFORMATION; }
  void close(const onClickEvent& then);
  Step<> checkWebViewAlive();

  bool isOpen_ = false, onlyYesButtonFlag_ = false, isTypeSet_ = true, isAgreed_ = false;
  std::string url_;
  onClickEvent eventAgree_, eventCancel_;
};
