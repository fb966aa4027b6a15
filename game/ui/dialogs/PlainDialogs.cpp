/*
 * Builds and wires three small windows that share one button, and sends the back key through that
 * same button. The alert and the plain text come from UIController::create and can be null; the
 * error window is instantiated directly and returned as a reference. Callers fill in the texts
 * after creation. The alert and the plain text get their closing handler in started, whereas the
 * error window gets its handler from SetInit and does not react to its button through this code
 * before that call.
 */
#include "game/ui/dialogs/PlainDialogs.h"

#include <spdlog/spdlog.h>

#include "game/core/AppManager.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

COMPONENT(UIAlartDialog)
COMPONENT(UIErrorDialog)
COMPONENT(UIPlaneDialog)

bool OneButtonDialog::backPressed() {
  // An unusable button is not pressed, yet the key still counts as taken, so it does not go on to
  // what lies behind.
  if (button->usable()) button->press();
  return true;
}

void OneButtonDialog::fadeOut() { object().get<UIController>().startFadeOut(); }

// --- alerts

UIAlartDialog* UIAlartDialog::Create(const std::string& tag, const std::string& name, bool isShow,
                                     AlartType type) {
  Object* made = UIController::create("Prefabs/UI/Dialog/UIAlartDialog", tag, name);
  if (!made) return nullptr;
  // With `isShow` false the caller has to call Show later.
  made->setActive(isShow);
  UIAlartDialog& dialog = made->get<UIAlartDialog>();
  // Off until letScroll turns it on.
  dialog.scrollrect->setEnabled(false);
  dialog.SetAlartType(type);
  return &dialog;
}

void UIAlartDialog::SetAlartType(AlartType type) {
  SetHeaderText(type == MAINTENANCE ? "メンテナンス中" : type == APP_UPDATE ? "アプリ更新" : "エラー");
  const bool onTitle = AppManager::getInstance().getActiveScene() == "Title";
  // Both lists are indexed by AlartType and need an entry for each value: ERROR reads index 2, and
  // at() throws if the list is shorter.
  button->object().get<Image>().sprite = (onTitle ? buttonImageList_title : buttonImageList_main).at(type);
}

void UIAlartDialog::SetOnClickListener(std::function<void()> callback) {
  // After the start the callback is dropped silently. Given in time, it is added beside the
  // closing handler from started and does not replace it.
  if (!hasStarted()) button->onClick.add(std::move(callback));
}

void UIAlartDialog::started() {
  if (const auto* canvas = isForceCenter ? object().findInParents<Canvas>() : nullptr)
    object().setWorldPosition(canvas->object().worldPosition());
  button->onClick.add(*this, [this] { fadeOut(); });
  run(letScroll());
}

// Checks the controller's flag once a frame, then lets one more frame pass before scrolling is
// allowed.
Step<> UIAlartDialog::letScroll() {
  while (!object().get<UIController>().m_bRunFadeIn) co_await endOfFrame();
  co_await endOfFrame();
  scrollrect->setEnabled(true);
}

void UIAlartDialog::destroyed() {
  if (UIBG* dim = leavesDim ? UIBG::getUIBG() : nullptr) dim->EscapePosition();
}

// --- errors

UIErrorDialog& UIErrorDialog::Create() {
  return Template("Prefabs/UI/Dialog/UIErrorDialog")
      .instantiate<UIErrorDialog>(LayerSet::getLayerSet()->m_UIFPoint.get());
}

void UIErrorDialog::SetInit(int state, ButtonAction action, std::map<std::string, std::string> strdic) {
  // A given action takes the place of closing, so the window stays until the action removes it.
  // Each call adds a further handler, so call SetInit once per window.
  button->onClick.add(
      *this, action ? std::move(action) : [this] { fadeOut(); });
  const auto show = [this](std::string title, std::string body) {
    headText->text = std::move(title);
    mainText->text = std::move(body);
  };
  switch (state) {
    case CONNECTION:
      return show("通信エラー", "通信エラーが発生しました。\n電波の良いところで再度試してください。");
    case UPDATE:
      return show("アップデート確認", "新しいアップデートがあります。\nアップデートしてください。");
    case MAINTENANCE:
      return show("メンテナンス中",
                  "現在 サーバーメンテナンス中です。\nご迷惑をおかけしますが、しばらくお待ちください。\n"
                  "詳しい情報は公式トピックをご覧ください。");
    // A missing key yields an empty text, because the map's operator[] inserts one into this local
    // copy.
    case OTHER:
      return show(strdic["Title"], strdic["Body"]);
    // The template's texts stay as they are, but the button is already wired.
    default:
      spdlog::debug("エラー内容を設定してください");
  }
}

// --- plain texts

UIPlaneDialog* UIPlaneDialog::create(const std::string& targetTagName, const std::string& targetObjName,
                                     const UIDialog::onComplate& callback) {
  Object* made =
      UIController::create("Prefabs/UI/Dialog/UIPlaneDialog", targetTagName, targetObjName, callback);
  return made ? &made->get<UIPlaneDialog>() : nullptr;
}

void UIPlaneDialog::setReturnButton(UIDialog::UIACTION a, UIDialog::onReturnCallback callback) {
  actionReturn_ = a;
  onReturn_ = std::move(callback);
}

void UIPlaneDialog::started() {
  // NONE is checked here once, so it must be set before the start. The other actions are read at
  // the click and may change later.
  if (actionReturn_ == UIDialog::NONE) return;
  button->onClick.add(*this, [this] {
    fadeOut();
    // Any action that got this far closes the window, CALLBACK_AND_NOT_CLOSE included; CALLBACK
    // also runs the function, after the fade-out was requested.
    if (actionReturn_ == UIDialog::CALLBACK && onReturn_) onReturn_();
  });
}
