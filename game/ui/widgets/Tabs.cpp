/*
 * Brings one tab of a row to the front, and runs callbacks when toggles are switched on. The
 * Setcallback() overloads for whole rows pass each tab to the one with an index, which checks the
 * range and adds a listener beside those already there.
 */
#include "game/ui/widgets/Tabs.h"

#include "engine/ui/Dropdown.h"

namespace {

// A dropdown whose list appears above the screens in its sorting layer, but below cut-ins and notices.
class Y_Dropdown : public Dropdown {
 public:
  Y_Dropdown() { order = 47; }
};

}  // namespace

COMPONENT(TabSwitch)
COMPONENT(UITab)
COMPONENT(UISortButton)
COMPONENT(Y_Dropdown)

void UISortButton::SetInit(int id) {
  _MyId = id;
  object().get<Button>().onClick.add(*this, [this] { OnPress(); });
}

void TabSwitch::SetTabActive(int index) {
  if (index < 0 || index >= std::ssize(m_tabs)) return;
  const Ref<GachaTabBlackEffect> front = m_tabs[index];
  for (const Ref<GachaTabBlackEffect>& tab : m_tabs) {
    tab->m_foreground = tab == front;
    tab->SetBlackEffect();
  }
  // The order counts: the front tab must move last, or the frame would cover it.
  if (m_frame) m_frame->toLast();
  front->object().toLast();
}

void UITab::Setcallback(const std::function<void()>& action) {
  for (int i = 0; i < TabCount(); ++i) Setcallback(i, action);
}

void UITab::Setcallback(const std::function<void(Object&)>& objectAction) {
  if (!objectAction) return;
  int index = 0;
  // Links beyond the last tab are dropped by the index check in the overload called here.
  for (const Ref<Object>& link : m_links) Setcallback(index++, [objectAction, link] { objectAction(*link); });
}

void UITab::Setcallback(int index, std::function<void()> action) {
  if (!action || index < 0 || index >= TabCount()) return;
  m_tabs[index]->onChanged.add(*this, [action = std::move(action)](bool on) {
    if (on) action();
  });
}
