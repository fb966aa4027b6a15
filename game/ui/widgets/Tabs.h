#pragma once
#include "engine/ui/Toggle.h"
#include "game/ui/widgets/GachaTabBlackEffect.h"

// A row of tabs (Prefabs/Parts/Tab), of which one stands in front.
class TabSwitch : public Component {
 public:
  std::vector<Ref<GachaTabBlackEffect>> m_tabs;
  Ref<Object> m_frame;  // a sibling of the tabs that lies between the front one and the others, if any
  FIELDS(m_tabs, m_frame)

  void SetTabActive(int index);
};

// Remembers which order a button stands for; its tap does nothing. No screen uses it at present.
class UISortButton : public Component {
 public:
  void SetInit(int id);
  void OnPress() {}
  int _MyId = 0;
  FIELDS(_MyId)
};

// Tabs that are toggles of one group. Each may have an object that belongs to it.
class UITab : public Component {
 public:
  std::vector<Ref<Toggle>> m_tabs;
  std::vector<Ref<Object>> m_links;  // side by side with the tabs
  FIELDS(m_tabs, m_links)

  int TabCount() const { return static_cast<int>(m_tabs.size()); }
  // Called whenever a tab, or that one, is switched on. Callbacks are only added.
  void Setcallback(const std::function<void()>& action);
  void Setcallback(const std::function<void(Object& link)>& objectAction);
  void Setcallback(int index, std::function<void()> action);
};
