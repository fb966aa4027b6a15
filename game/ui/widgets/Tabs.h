#pragma once
#include "engine/ui/Toggle.h"
#include "game/ui/widgets/GachaTabBlackEffect.h"

// A row of tabs (Prefabs/Parts/Tab), of which one stands in front.
class TabSwitch : public Component {
 public:
  std::vector<Ref<GachaTabBlackEffect>> m_tabs;
  Ref<Object> m_frame;  // optional; a sibling of the tabs, drawn between the front tab and the others
  FIELDS(m_tabs, m_frame)

  void SetTabActive(int index);
};

// Stores the sort order that a button stands for. Its tap has no effect. Unused at present.
class UISortButton : public Component {
 public:
  void SetInit(int id);
  void OnPress() {}
  int _MyId = 0;
  FIELDS(_MyId)
};

// Tabs made of the toggles of one group. Each tab may have a linked object.
class UITab : public Component {
 public:
  std::vector<Ref<Toggle>> m_tabs;
  std::vector<Ref<Object>> m_links;  // linked objects, in the order of the tabs
  FIELDS(m_tabs, m_links)

  int TabCount() const { return static_cast<int>(m_tabs.size()); }
  // Add callbacks that run when any tab, or the tab at `index`, is switched on.
  void Setcallback(const std::function<void()>& action);
  void Setcallback(const std::function<void(Object& link)>& objectAction);
  void Setcallback(int index, std::function<void()> action);
};
