/*
 * Takes a screen through its states: begin() stores the resting place, registers the screen and,
 * unless fades are cancelled, hides it; startFadeIn() and startFadeOut() start tweens whose end
 * leads to WAIT or END. frame() then destroys an ended screen that asked for it, while others can
 * fade in again. Screens know of each other through dicUIControl in the GameController. On every
 * change of view, frontMost() searches it to decide which screen the single dim background goes
 * behind, so a screen must be registered before it can receive the background.
 */
#include "game/ui/navigation/UIController.h"

#include <algorithm>

#include "engine/draw/Drawable.h"
#include "game/core/GameController.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/UIBG.h"

namespace Orvane {

COMPONENT(UIController)
COMPONENT(UIButtonReturn)

namespace {

constexpr float faint = 0.004f;  // at 0, touches would fall through to the screen behind

// Whether the object or one of its parents is being destroyed.
bool goes(const Object& object) {
  for (const Object* at = &object; at; at = at->parent())
    if (at->dying()) return true;
  return false;
}

}  // namespace

Object* UIController::create(const std::string& pathName, const std::string& targetTagName,
                             const std::string& targetObjName, const onComplate& callback) {
  const Template screen = LoadManager::load(pathName);
  if (!screen) return nullptr;
  Object* parent = nullptr;
  for (Object* one : world().allTagged(targetTagName))
    if (one->name == targetObjName) parent = one;
  Object& made = screen.instantiate(parent);
  if (callback) callback(made);
  return &made;
}

void UIController::started() {
  begin();
  if (m_bStartUpFadeIn) startFadeIn();
}

// Runs once: in started(), or earlier when startFadeIn() is called right after creation.
void UIController::begin() {
  if (begun_) return;
  begun_ = true;
  // The id makes the key unique, because two dialogs of one template are two screens.
  if (m_screenKey.empty()) m_screenKey = object().name + "#" + std::to_string(object().id());
  if (!m_bCancelFade) {
    // The resting place has to be read before the offset is applied, because move() returns to it.
    // With type 0 and x = 20, the screen is put at 290 and slides back to 20.
    position_ = object().localPosition();
    scale_ = object().scale();
    if (m_fadeType == 0 || m_fadeType == 3)
      object().setLocalPosition(position_ + Vec2{m_fadeType == 0 ? 270.f : -270.f, 0});
    else if (m_fadeType == 1)
      object().setScale({scale_.x, 0});
    CanvasGroup& group = object().get<CanvasGroup>();
    group.alpha = 0;
    group.interactable = group.blocksRaycasts = false;
  }
  if (GameController* controller = GameController::getInstance())
    controller->addControl(m_screenKey, {*this, object(), m_screenKey});
  state_ = m_bCancelFade ? WAIT : STARTWAIT;
}

void UIController::startFadeIn() {
  begin();
  // Only a hidden screen can fade in, so a second call during a fade or in full view does nothing.
  // A screen without fades is already in WAIT after begin() and gets past this line only once it
  // has ended.
  if (state_ != STARTWAIT && state_ != END) return;
  if (m_bCancelFade) {
    state_ = WAIT;
    return;
  }
  // Must be set before destroyOtherScreen(), because the other screens look for a new owner of the
  // background as they leave. In END this screen would be passed over, and in STARTWAIT the
  // background would be hidden for it.
  state_ = FADEIN;
  move(true);
  if (m_bDestroyOtherScreen) destroyOtherScreen();
  const UIControlState* front = frontMost();
  // A menu that opens behind a dialog in front of everything must not pull the background away
  // from that dialog.
  const bool behind = !outlastsMenus() && front && front->m_control->outlastsMenus();
  if (UIBG* background = _UIBGIgnore || behind ? nullptr : getUIBG()) {
    if (m_bViewBackGround) {
      if (background->state() != UIBG::WAIT) background->startFadeIn();
      background->setTargetSbling(object());
    } else if (background->state() != UIBG::START && background->state() != UIBG::CLOSE) {
      background->startFadeOut();
    }
  }
  m_bRunFadeIn = true;
}

void UIController::startFadeOut(Object* receiver, bool mapend) {
  // A request during the fade-in is dropped, not postponed.
  if (state_ != WAIT) return;
  if (m_bCancelFade) {
    state_ = END;
    return;
  }
  if (!_UIBGIgnore && getUIBG()) handOverBackground(receiver, mapend);
  state_ = FADEOUT;
  object().get<CanvasGroup>().interactable = false;
  move(false);
  // Emptied before it runs, so this callback serves one fade-out only, whereas the two end
  // callbacks stay set for later fades.
  if (const Callback start = std::exchange(onFadeOutStart_, {})) world().guard(this, "fade-out start", start);
  m_bRunFadeOut = true;
}

// Moves or scales the screen according to m_fadeType while its alpha changes. The fade ends with the
// movement, or with the alpha when there is no movement.
void UIController::move(bool in) {
  cancelTweens(object());
  CanvasGroup& group = object().get<CanvasGroup>();
  // Touches are caught from the start of the fade-in, but interactable stays false until
  // fadedIn(), so a tap reaches neither this screen's buttons nor the screen behind.
  if (in) group.blocksRaycasts = true;
  const Tween fade =
      tween(object(), in ? faint : 1, in ? 1 : 0, m_moveTime, [&group](float alpha) { group.alpha = alpha; });
  Tween last = fade;
  if (m_fadeType == 0 || m_fadeType == 3)
    last = moveX(object(), position_.x + (in ? 0 : m_fadeType == 0 ? 270.f : -270.f), m_moveTime);
  else if (m_fadeType == 1)
    last = scaleY(object(), in ? scale_.y : 0, m_moveTime);
  last.then([this, in] { in ? fadedIn() : fadedOut(); });
}

void UIController::fadedIn() {
  // The callback comes before the switch to WAIT, so a startFadeOut() called directly in it would
  // be ignored.
  if (onFadeInEnd_) world().guard(this, "fade-in end", onFadeInEnd_);
  CanvasGroup& group = object().get<CanvasGroup>();
  group.alpha = 1;
  group.interactable = true;
  state_ = WAIT;
  isCompFadeIn = true;
}

void UIController::fadedOut() {
  object().get<CanvasGroup>().blocksRaycasts = false;
  if (onFadeOutEnd_) world().guard(this, "fade-out end", [this] { onFadeOutEnd_(*this); });
  state_ = END;
}

bool UIController::outlastsMenus() const {
  return object().parent() && object().parent()->name == "FadePoint";
}

// Finds the latest opened screen, other than this one, that wants the dim background. A dialog that outlasts the
// menus comes first.
UIControlState* UIController::frontMost() const {
  UIControlState* front = nullptr;
  // A later entry replaces the earlier choice, unless only the earlier one outlasts the menus.
  // With menu A, front dialog B and menu C in this order, B replaces A and C does not replace B.
  for (auto& [key, screen] : GameController::getInstance()->dicUIControl)
    if (key != m_screenKey && screen.m_control && screen.m_control->m_bViewBackGround &&
        screen.m_control->state() < FADEOUT && !goes(screen.m_control->object()) &&
        (!front || screen.m_control->outlastsMenus() || !front->m_control->outlastsMenus()))
      front = &screen;
  return front;
}

void UIController::handOverBackground(Object* receiver, bool mapend) {
  UIBG& background = *getUIBG();
  UIControlState* next = frontMost();
  // The wish of the caller counts only while no dialog in front of everything holds the
  // background. A receiver without a UIController leaves no next screen, so the background fades
  // out if this screen used it.
  if (receiver && !(next && next->m_control->outlastsMenus())) {
    const UIController* other = receiver->find<UIController>();
    next = other ? GameController::getInstance()->getUIControlState(other->m_screenKey) : nullptr;
  }
  // A screen that is fading out itself does not need the background.
  if (next && (!next->m_control || next->m_control->state() >= FADEOUT)) next = frontMost();

  if (!next) {
    if (m_bViewBackGround) background.startFadeOut();
  } else if (m_bViewBackGround) {
    // A screen that is already fading in has started the background itself.
    if (next->m_control->state() == STARTWAIT) background.initPosition();
    background.setTargetSbling(*next->m_object);
  } else if (next->m_control->state() == WAIT) {
    // This screen had no dimming, so its own fade-in may have faded the background out. It is
    // brought back here for the screen that comes into view again.
    if (!next->m_control->m_bViewBackGround)
      background.startFadeOut();
    else if (background.state() != UIBG::WAIT)
      background.startFadeIn();
    background.setTargetSbling(*next->m_object);
  }
  // In START, the next screen without dimming does not fade the background out, and one with
  // dimming fades it in afresh.
  if (mapend) background.setState(UIBG::START);
}

void UIController::destroyOtherScreen() {
  for (const Ref<UIController> other : GameController::getInstance()->menuScreens())
    if (other.get() != this) {
      // Without the header flag, callReturnEvent() no longer runs the return callback of a screen
      // that is leaving.
      other->m_bViewHeader = false;
      other->startFadeOut();
    }
}

void UIController::frame() {
  // forceDestroy() starts no fade itself; it takes effect once the screen has reached END.
  if (state_ != END || !(m_bDestroyAfterFadeOut || runDestroy_)) return;
  // Tells destroyed() that the key is already removed.
  state_ = DESTROY;
  if (GameController* controller = GameController::getInstance()) controller->removeControl(m_screenKey);
  callDestroyEvent();
  object().destroy();
}

void UIController::destroyed() {
  GameController* controller = GameController::getInstance();
  if (!controller) return;
  // Has to come before the check for an empty dicUIControl below, which would otherwise still
  // count this screen.
  if (begun_ && state_ != DESTROY) controller->removeControl(m_screenKey);
  UIBG* background = getUIBG();
  if (!background) return;
  // A screen that is destroyed without fading out leaves the background to the others.
  const bool inView = (state_ == FADEIN || state_ == WAIT) && m_bViewBackGround;
  if (UIControlState* next = inView ? frontMost() : nullptr)
    background->setTargetSbling(*next->m_object);
  else if (controller->dicUIControl.empty() || inView)
    background->initPosition();
}

void UIController::callReturnEvent() {
  if (m_bViewHeader && onReturn_) onReturn_();
}
void UIController::callDestroyEvent() {
  if (onDestroy_) world().guard(this, "destroy event", onDestroy_);
}

UIBG* UIController::getUIBG() const {
  GameController* controller = GameController::getInstance();
  return controller ? controller->GetUIBG() : nullptr;
}

}  // namespace Orvane
