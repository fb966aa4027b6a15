/*
 * Dims what lies behind a screen with an image that fades in and out. A fade runs from FADEIN to
 * WAIT or from FADEOUT to CLOSE, and the second state is set when the tween ends. The object
 * registers with GameController at creation, which is how getUIBG finds it.
 */
#include "game/ui/navigation/UIBG.h"

#include "game/core/GameController.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {
namespace {

constexpr float dim = 0.5f;

// The background's parent can be a screen that is being destroyed; this moves the background out in time.
Step<> outliveParents(Ref<UIBG> background) {
  // The walk goes on upwards from the dying object, so a dying ancestor further up moves the
  // background out once more.
  for (;; co_await endOfFrame())
    for (Object* above = background->object().parent(); above; above = above->parent())
      if (above->dying()) background->setTargetSbling(*above);
}

}  // namespace

COMPONENT(UIBG)

UIBG* UIBG::getUIBG() {
  GameController* controller = GameController::getInstance();
  return controller ? controller->GetUIBG() : nullptr;
}

void UIBG::created() {
  initPosition();
  runLasting(outliveParents(*this));
  if (GameController* controller = GameController::getInstance()) controller->m_UIBG = object();
}

void UIBG::destroyed() {
  GameController* controller = GameController::getInstance();
  // Another background may have registered meanwhile; its entry must stay.
  if (controller && controller->m_UIBG == Ref<Object>(object())) controller->m_UIBG = nullptr;
}

void UIBG::fade(float from, float to, UIBGSTATE end) {
  // Otherwise an older fade would go on writing the alpha too.
  cancelTweens(object());
  tween(object(), from, to, m_moveTime, [this](float alpha) { image().color.a = alpha; }).then([this, end] {
    if (end == CLOSE) image().setEnabled(false);
    state_ = end;
  });
}

void UIBG::startFadeIn() {
  state_ = FADEIN;
  image().color.a = 0;
  image().setEnabled(true);
  fade(0, dim, WAIT);
  m_bRunFadeIn = true;
}

void UIBG::startFadeOut() {
  // A fade-in stopped at 0.3 fades out from 0.3; other states start from 0.5.
  const float from = state_ == FADEIN ? image().color.a : dim;
  state_ = FADEOUT;
  image().color.a = from;
  fade(from, 0, CLOSE);
  m_bRunFadeOut = true;
}

void UIBG::initPosition() {
  cancelTweens(object());
  state_ = START;
  image().setEnabled(false);
  image().color.a = 0;
}

void UIBG::setTargetSbling(Object& target) {
  Object* parent = target.parent();
  if (!parent) return;
  object().setParent(parent);
  const int behind = target.siblingIndex();
  // Moving the background from 1 to before a target at 4 shifts the target to 3, so 3 is right.
  // From 5 to a target at 2, index 2 fits as it is.
  object().setSiblingIndex(object().siblingIndex() < behind ? behind - 1 : behind);
}

void UIBG::EscapePosition() {
  if (const LayerSet* layers = LayerSet::getLayerSet(); layers && layers->m_UIFPoint)
    object().setParent(layers->m_UIFPoint.get(), true);
  initPosition();
}

}  // namespace Orvane
