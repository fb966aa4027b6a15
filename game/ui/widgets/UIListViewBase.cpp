#include "game/ui/widgets/UIListViewBase.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIPageFooter.h"

using Orvane::AppManager;
using Orvane::MENUTYPE;

namespace {

void deleteElement(Object& frame, ListView::Elements& elements, std::int64_t key,
                   const ListView::onComplete& callback) {
  const bool shown = frame.activeSelf();  // the other tab may be in front
  frame.setActive(false);
  if (const Ref<Object>* element = elements.get(key)) {
    if (*element) (*element)->destroy();
    elements.erase(key);
  }
  frame.setActive(shown);
  if (callback) callback();
}

// Destroys one element in each frame, because destroying a long list at once would cause a stutter. The player may
// change the tab meanwhile. A screen with one list has no tabs.
Step<> deleteAll(Ref<Object> frame, Ref<Button> tab, ListView::Elements* elements,
                 ListView::onComplete callback) {
  frame->setActive(false);
  const ListView::Elements all = *elements;
  for (const auto& [key, element] : all) {
    if (element) element->destroy();
    co_await endOfFrame();
  }
  elements->clear();
  frame->setActive(!tab || !tab->interactable);
  if (callback) callback();
}

}  // namespace

Step<> ListView::start() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { OnBackButtonClick(); });
  if (LeftButtonView) LeftButtonView->onClick.add(*this, [this] { OnViewChange(true); });
  if (RightButtonView) RightButtonView->onClick.add(*this, [this] { OnViewChange(false); });
  co_await Initialize();
}

void ListView::OnBackButtonClick() {
  SoundManager::Instance()->seTempRelease();
  const MENUTYPE back = isOnMap()                          ? MENUTYPE::MAP
                        : ParentMenu == FooterType::Friend ? MENUTYPE::FRIENDMENU
                                                           : MENUTYPE::MAINMENU;
  game().setUITransition(back);
}

void ListView::OnViewChange(bool value) {
  if (LeftFrame) LeftFrame->setActive(value);
  if (RightFrame) RightFrame->setActive(!value);
  if (!LeftButtonView || !RightButtonView) return;  // a screen with one list has no tabs
  LeftButtonView->interactable = !value;
  RightButtonView->interactable = value;
  Object& left = LeftButtonView->object();
  Object& right = RightButtonView->object();
  (value ? left : right).toLast();
  (value ? right : left).toFirst();
  if (!LeftButtonShadow || !RightButtonShadow) return;
  LeftButtonShadow->m_foreground = value;
  RightButtonShadow->m_foreground = !value;
  LeftButtonShadow->SetBlackEffect();
  RightButtonShadow->SetBlackEffect();
}

// --- the server

Step<> ListView::RequestAndWait(std::shared_ptr<OrvApiBase> api) {
  // Reset first, because a failure that the application handles itself leaves no reply.
  tmpResponse = nullptr;
  api->Request();
  while (api->isProcessing()) co_await endOfFrame();
}

bool ListView::CheckResponse() {
  if (!tmpResponse) return false;
  if (!tmpResponse->success) ShowErrorDialog("通信エラー", "通信に失敗しました", true);
  return tmpResponse->success;
}

void ListView::ShowErrorDialog(const std::string&, const std::string&, bool) {
  const Ref<ListView> self = *this;
  const auto leave = [self] {
    if (self) self->OnBackButtonClick();
  };
  AppManager::getInstance().checkError(leave, {}, tmpResponse.get());
}

// --- elements

void ListView::DeleteLeftElement(std::int64_t key, onComplete callback) {
  deleteElement(*LeftFrame, DicLeftObject, key, callback);
}
void ListView::DeleteRightElement(std::int64_t key, onComplete callback) {
  deleteElement(*RightFrame, DicRightObject, key, callback);
}
Step<> ListView::DeleteLefAlltElement(onComplete callback) {
  return deleteAll(LeftFrame, LeftButtonView, &DicLeftObject, std::move(callback));
}
Step<> ListView::DeleteRightAllElement(onComplete callback) {
  return deleteAll(RightFrame, RightButtonView, &DicRightObject, std::move(callback));
}

void ListView::ShowDialog(const std::string& title, const std::string& message, bool onlyOk,
                          std::function<void()> callback) {
  Dialog dialog;
  dialog.head(title).text(message);
  onlyOk ? dialog.close(std::move(callback))
         : dialog.ok(UIPageFooter::ENTER, std::move(callback)).cancel(UIPageFooter::CANCEL);
  dialog.locks(object().find<CanvasGroup>()).open();
}
