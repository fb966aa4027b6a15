#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/ui/MenuInfo.h"

namespace Orvane {

enum class LISTMENUTYPE : int { MONSTER, PORTAL, MAIN, FRIEND, SHOP };

// A screen full of buttons, each of which opens another one. The lists are fixed; names and marks come from
// the menu table, the game's texts and the footer.
class ListMenu : public Component {
 public:
  int m_listMenuType = static_cast<int>(LISTMENUTYPE::MAIN);
  std::vector<Ref<Object>> m_menuList;       // the buttons, top first
  std::vector<Ref<Object>> m_badgeIconList;  // their marks, each with a child "Text"
  FIELDS(m_listMenuType, m_menuList, m_badgeIconList)

  void setStyle(LISTMENUTYPE type);
  void onClickTransitionButton(int idx);
  void updateDrawBadge();
  void setActiveBadge(int idx, int value, bool bActive);
  bool checkIdx(int idx) const { return idx >= 0 && idx < static_cast<int>(m_menuList.size()); }

 protected:
  void started() override;

 private:
  static void setMenuInfomation(Object& entry, const std::string& text);
  Step<> opened();

  std::vector<MENUTYPE> m_Itemlist;
};

}  // namespace Orvane
