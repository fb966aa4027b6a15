/*
 * Fills a screen's buttons with the menu types of one fixed list and opens the chosen one through
 * the footer. At the start setStyle picks the list and ties each button to its index, then the
 * badges are set and the fade-in begins; opened() waits for its end and releases the UI. One index
 * links itemList_, m_menuList and m_badgeIconList, so all three must be in the same order. A tap
 * leads from the index to the type, to its row in the menu table and on to the footer.
 */
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/MenuInfo.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/settings/UIContact.h"
#include "game/ui/widgets/Buttons.h"

namespace Orvane {

// m_listMenuType holds one of these as a plain number, so a new order changes which list a stored
// number selects.
enum class LISTMENUTYPE : int { MONSTER, PORTAL, MAIN, FRIEND, SHOP };

// A screen of buttons that each open another screen. The lists are fixed; names and badges come from the menu
// table, the game's texts and the footer.
class ListMenu : public Component {
 public:
  int m_listMenuType = static_cast<int>(LISTMENUTYPE::MAIN);
  std::vector<Ref<Object>> m_menuList;       // the buttons, from the top
  std::vector<Ref<Object>> m_badgeIconList;  // their badges, each with one text
  FIELDS(m_listMenuType, m_menuList, m_badgeIconList)

  void setStyle(LISTMENUTYPE type);
  void onClickTransitionButton(int idx);
  void updateDrawBadge();
  void setActiveBadge(int idx, int value, bool bActive);
  bool checkIdx(int idx) const { return idx >= 0 && idx < std::ssize(m_menuList); }

 protected:
  void started() override;

 private:
  static void setMenuInfomation(Object& entry, const std::string& text);
  Step<> opened();

  // The types behind the buttons; setStyle keeps it no longer than m_menuList.
  std::vector<MENUTYPE> itemList_;
};

COMPONENT(ListMenu)

namespace {

using enum MENUTYPE;

// The order here is the order of the buttons. MAIN, and a number outside the enum, get the list
// after the switch.
std::vector<MENUTYPE> entriesOf(LISTMENUTYPE type) {
  switch (type) {
    case LISTMENUTYPE::MONSTER:
      return {MONSTERTEAMEDIT, MONSTERRAIN, MONSTERSELL, MONSTERBOOK};
    case LISTMENUTYPE::FRIEND:
      return {FRIENDLIST, FRIENDAPPROVAL, FRIENDSEARCH, PROFILE};
    case LISTMENUTYPE::PORTAL:
      return {PORTALBOSSLIST};
    case LISTMENUTYPE::SHOP:
      return {SHOP, ITEMSHOP, MEDALSHOP};
    case LISTMENUTYPE::MAIN:
      break;
  }
  return {NOTICE, ITEM,      PRESENT, TROPHY,   MIGRATION,  OPTION,
          HELP,   TERMSMENU, CONTACT, CAMPAIGN, FRIENDMENU, PROFILE};
}

}  // namespace

void ListMenu::started() {
  setStyle(static_cast<LISTMENUTYPE>(m_listMenuType));
  if (game().footerMenu) game().footerMenu->updateBadge(true);
  updateDrawBadge();
  object().get<UIController>().startFadeIn();
  run(opened());
}

Step<> ListMenu::opened() {
  const UIController& screen = object().get<UIController>();
  // Taps are ignored while isUIProcessing is set, so it is cleared only once the screen has fully
  // appeared.
  co_await until([&screen] { return screen.isCompFadeIn; });
  if (game().footerMenu) game().footerMenu->setBackMenuActiveScene();
  game().setUIProcessing(false);
}

void ListMenu::setStyle(LISTMENUTYPE type) {
  itemList_ = entriesOf(type);
  // Cuts the list to the existing buttons, so that each index below is valid in m_menuList. With
  // 10 buttons, the 12 main entries lose FRIENDMENU and PROFILE.
  itemList_.resize(std::min(itemList_.size(), m_menuList.size()));
  if (!game().footerMenu) return;
  for (int i = 0; i < std::ssize(itemList_); ++i) {
    Object& entry = *m_menuList[i];
    const MenuInfo* info = findMenuInfo(itemList_[i]);
    // A missing row or text only leaves the label as it was; the button gets its handler either
    // way.
    const std::string* name = info ? game().master.getGameString(info->stringKey) : nullptr;
    if (name) setMenuInfomation(entry, *name);
    entry.get<Button>().onClick.add(*this, [this, i] { onClickTransitionButton(i); });
  }
}

// The label is the first Text among the drawables linked to the button's colour. Without one,
// nothing changes.
void ListMenu::setMenuInfomation(Object& entry, const std::string& text) {
  for (const Ref<Drawable>& linked : entry.get<ButtonColorLink>().m_targets)
    if (Text* label = dynamic_cast<Text*>(linked.get())) {
      label->text = text;
      return;
    }
}

void ListMenu::onClickTransitionButton(int idx) {
  if (game().state.isUIProcessing || !checkIdx(idx) || !game().footerMenu) return;
  const MenuInfo* info = findMenuInfo(itemList_.at(idx));
  if (!info) return;
  // Of the types in these lists, this concerns CAMPAIGN. With no campaign running, a message opens
  // and the back key's target isn't cleared.
  if (info->isDuringPeriod && game().master.getNowCampaignInfo().empty()) {
    Dialog(UIDialog::SMALL)
        .head("コラボレーション")
        .text("現在、開催中のコラボレーションはありません")
        .close()
        .open();
    return;
  }
  playSE(tapSound);
  game().footerMenu->clearBackMenu();
  if (info->menuType != CONTACT) return game().footerMenu->setTransition(info->menuType);
  // The contact form is a dialog over this list, which stays open.
  game().setUIProcessing(true);
  UIContact::Create();
}

// --- badges

void ListMenu::updateDrawBadge() {
  // Without a footer all badges are off. gacha is the one value that starts as true, so it is set
  // here.
  const MenuBadgeInfo badge = game().footerMenu ? game().badge() : MenuBadgeInfo{.gacha = false};
  for (int i = 0; i < std::ssize(itemList_); ++i) {
    switch (itemList_[i]) {
      case MONSTERTEAMEDIT:
        setActiveBadge(i, badge.monsterCount, badge.monster);
        break;
      case TROPHY:
        setActiveBadge(i, badge.tropyCount, badge.tropy);
        break;
      case PRESENT:
        setActiveBadge(i, badge.presentCount, badge.present);
        break;
      case FRIENDLIST:
        setActiveBadge(i, badge.friendCount, badge.friend_);
        break;
      case FRIENDAPPROVAL:
        setActiveBadge(i, badge.friendRequestCount, badge.friendRequest);
        break;
      case FRIENDMENU:
        // Sums up both friend lists: 2 new friends and 3 requests show 5. Either flag is enough to
        // show the badge.
        setActiveBadge(i, badge.friendCount + badge.friendRequestCount, badge.friend_ || badge.friendRequest);
        break;
      default:
        // Entries without a count are switched off explicitly, as their badge may be active in the
        // template.
        setActiveBadge(i, 0, false);
        break;
    }
  }
}

// Needs a badge for each index in use, since at() throws beyond the end. The number is written
// only when the badge is shown, and a shown badge must contain a Text.
void ListMenu::setActiveBadge(int idx, int value, bool bActive) {
  if (!checkIdx(idx)) return;
  Object& mark = *m_badgeIconList.at(idx);
  mark.setActive(bActive);
  if (bActive) mark.findInChildren<Text>(true)->text = MenuBadgeInfo::text(value);
}

}  // namespace Orvane
