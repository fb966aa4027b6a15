/*
 * Slides and fades the bar and its parts together. Showing activates the parts before the
 * animation, and hiding deactivates them only after the fade, so they stay visible on the way out.
 */
#include "game/ui/navigation/UIReturnBar.h"

COMPONENT(UIReturnBar)

void UIReturnBar::started() {
  shownX_ = object().localPosition().x;
  m_return->get<Button>().onClick.add(*this, [this] { UIReturnisDraw(false); });
}

void UIReturnBar::isDraw(bool show) {
  for (const Ref<Object>& part : {m_bar, m_info, m_return}) part->setActive(show);
}

// Parts that are not children of this object are moved along with it.
void UIReturnBar::UIReturnisDraw(bool show) {
  if (show) isDraw(true);
  for (const Ref<Object>& part : {m_bar, m_info, m_return}) cancelTweens(*part);
  cancelTweens(object());
  // Starts from the current x, so a change of direction halfway does not jump. With shownX_ = 0
  // and m_movex = 160, hiding ends at -160.
  tween(object(), object().localPosition().x, show ? shownX_ : shownX_ - m_movex, 0.2f, [this](float x) {
    const Vec2 before = object().worldPosition();
    object().setLocalPosition({x, object().localPosition().y});
    const Vec2 way = object().worldPosition() - before;
    for (const Ref<Object>& part : {m_bar, m_info, m_return}) {
      const Object* at = part.get();
      while (at && at != &object()) at = at->parent();
      // A child has already moved with this object; adding the distance again would move it twice
      // as far.
      if (!at) part->setWorldPosition(part->worldPosition() + way);
    }
  });
  for (const Ref<Object>& part : {m_bar, m_info, m_return}) {
    CanvasGroup* group = part->find<CanvasGroup>();
    if (!group) group = &part->add<CanvasGroup>();
    const Tween fade =
        tween(object(), group->alpha, show ? 1 : 0, 0.3f, [group](float alpha) { group->alpha = alpha; });
    // The three fades last equally long, so one of them is enough to finish for all.
    if (part == m_return) fade.then([this, show] { isDraw(show); });
  }
}
