/*
 * Holds the constant table of what each menu type opens and how footer, header and background look
 * meanwhile, and the fixed button layouts of the footer. Small constexpr functions build most
 * rows: menu, page and loaded give the usual combinations, and the wrappers around them change
 * single columns. findMenuInfo hands out pointers into the table, which stay valid for the whole
 * run, so a background load can keep one until it ends. slotsOf names types only; their icons and
 * screens come from their rows.
 */
#include "game/ui/navigation/MenuInfo.h"

#include <algorithm>

namespace Orvane {
namespace {

using enum MENUTYPE;
using enum MenuInfo::CallersAction;
using STATE = StateManager::STATE;

// A screen between header and footer.
constexpr MenuInfo menu(MENUTYPE type, const char* icon, const char* screen, bool badge = false,
                        const char* name = "") {
  // Columns not named here keep the defaults of MenuInfo: the footer is visible, the state is UI
  // and the parent is UIPoint.
  return {.menuType = type,
          .iconName = icon,
          .isDrawHeaderMenu = true,
          .isViewBG = true,
          .isBadge = badge,
          .stringKey = name,
          .screen = screen};
}

// A full screen.
constexpr MenuInfo page(MENUTYPE type, const char* name, const char* screen, const char* icon = "") {
  // The footer is switched off and the header is off by default, which leaves the whole screen to
  // the page.
  return {.menuType = type,
          .iconName = icon,
          .isDrawMenu = false,
          .isViewBG = true,
          .stringKey = name,
          .screen = screen};
}

// A full screen whose template is loaded in the background.
constexpr MenuInfo loaded(MENUTYPE type, const char* name, const char* bundle, const char* screen,
                          const char* icon = "") {
  // Starts as a page, so later changes to page apply here too. With `taken`, the caller's action
  // is run on the screen after loading but isn't required; needsAction makes it so.
  MenuInfo info = page(type, name, screen, icon);
  info.isCYourself = true;
  info.bundle = bundle;
  info.action = taken;
  return info;
}

// Returns a row with one column changed.
template <auto column, auto value>
constexpr MenuInfo with(MenuInfo info) {
  // The row is passed by value, so this changes a copy. The column is a member pointer fixed at
  // compile time, which makes each name below a plain function from row to row.
  info.*column = value;
  return info;
}
// These can be nested, and the outermost is applied last: needsAction(loaded(...)) first gets
// `taken` from loaded and ends with `needed`.
constexpr auto campaign = with<&MenuInfo::isDuringPeriod, true>;
constexpr auto takesAction = with<&MenuInfo::action, taken>;
// Without an action from the caller and without a registered loader, Transition goes back to the
// main scene instead of building such a screen.
constexpr auto needsAction = with<&MenuInfo::action, needed>;
// The footer starts the fade of these screens itself, after the caller's action has run.
constexpr auto fadesInLast = with<&MenuInfo::fadesInLast, true>;
constexpr auto failsToMainMenu = with<&MenuInfo::onFailure, MAINMENU>;
// Written out because a string literal can't be a template argument, so `with` can't set this
// column.
constexpr MenuInfo overBars(MenuInfo info) {
  info.point = "UIHFPoint";
  return info;
}

// Several rows share this template, so a screen made from it can't be told apart by its path, only
// by its menu type.
constexpr const char* webPage = "Prefabs/UI/UseWebview/UIWebViewPage";

// Each type should have one row, since the search stops at the first match; otherwise the order is
// free. Rows without a screen, such as MAP and TOMYPAGE, make Transition return false. PORTAL is a
// page with the footer switched on again.
constexpr MenuInfo table[] = {
    // The scenes themselves.
    {.menuType = MAP, .iconName = "footer_btn_map", .gameState = STATE::MAP, .isDrawMenu = false},
    {.menuType = PORTALTOMAP, .iconName = "footer_btn_map", .gameState = STATE::MAP, .isDrawMenu = false},
    {.menuType = PORTALBOSSEVENT, .iconName = "footer_btn_map", .gameState = STATE::MAP, .isDrawMenu = false},
    {.menuType = TOMAIN, .gameState = STATE::MAP, .isChageScene = true},
    {.menuType = MYPAGE, .iconName = "footer_btn_home", .gameState = STATE::MYPAGE, .isDrawHeaderMenu = true},
    {.menuType = TOMYPAGE, .gameState = STATE::MYPAGE, .isChageScene = true},

    menu(MAINMENU, "footer_btn_menu", "Prefabs/UI/MenuList/MenuListMain"),
    menu(MONSTERMENU, "footer_btn_monster", "Prefabs/UI/MenuList/MenuListMonster", true),
    menu(FRIENDMENU, "footer_btn_social", "Prefabs/UI/MenuList/MenuListFriend", true, "mainmenu_friend"),
    menu(SHOPMENU, "footer_btn_shop", "Prefabs/UI/MenuList/MenuListShop"),
    menu(GACHA, "footer_btn_gatya", "Prefabs/UI/Gacha/GachaMain", true),
    {.menuType = CONTACT,
     .isViewBG = true,
     .isCYourself = true,
     .stringKey = "mainmenu_contact",
     .screen = "Prefabs/UI/MainMenu/Contact",
     .isOverlay = true},

    // From the main menu.
    takesAction(page(NOTICE, "mainmenu_notice", webPage)),
    page(ITEM, "mainmenu_item", "Prefabs/UI/MainMenu/Item/ItemMenuObject"),
    page(PRESENT, "mainmenu_present", "Prefabs/UI/MainMenu/Present/PresentMenuManager"),
    failsToMainMenu(loaded(TROPHY, "mainmenu_trophy", "ui/trophy", "UITrophy")),
    takesAction(page(PROFILE, "social_profile", "Prefabs/UI/MainMenu/Profile/UIProfile")),
    page(MIGRATION, "mainmenu_account", "Prefabs/UI/MainMenu/UserDataMigration/UIDataMigration"),
    page(OPTION, "mainmenu_option", "Prefabs/UI/MainMenu/UIConfigDialog"),
    page(HELP, "mainmenu_help", webPage),
    page(LICENCE, "mainmenu_license", webPage),
    page(PRIVACY, "mainmenu_privacy", webPage),
    page(TERMS, "mainmenu_terms", webPage),
    page(TERMSMENU, "", webPage),
    campaign(loaded(CAMPAIGN, "mainmenu_collabo", "ui/event", "CollaboListObject")),
    campaign(loaded(CAMPAIGNDETAIL, "", "ui/event", "EventDetailObject")),
    needsAction(campaign(loaded(CAMPAIGNCOUPON, "", "ui/event", "CouponListObject"))),
    campaign(loaded(COUPON, "", "ui/event", "CouponListObject", "footer_btn_coupon")),
    campaign(loaded(BADGEEXCHANGE, "", "ui/event_badge", "GorlenBadge_Exchange")),
    page(RUZAROVODE, "", "Prefabs/UI/StepCounterMenu/StepCounterMenu"),
    fadesInLast(needsAction(loaded(GACHARESULT, "", "", "Prefabs/UI/Gacha/GachaResult"))),

    // Friends.
    page(FRIENDLIST, "", "Prefabs/UI/FriendList/FriendListManager"),
    page(FRIENDAPPROVAL, "", "Prefabs/UI/FriendList/ApprovalListManager"),
    page(FRIENDSEARCH, "", "Prefabs/UI/FriendList/FriendSearchManager"),

    // Monsters.
    loaded(MONSTERTEAMEDIT, "monster_team", "ui/ui", "UITeamEdit"),
    fadesInLast(needsAction(loaded(MONSTERDECKEDIT, "", "", "Prefabs/Monster/Deck/UIDeckFormation"))),
    takesAction(fadesInLast(
        page(MONSTERRAIN, "monster_reinforcement", "Prefabs/Monster/Strengthening/UIStrengthening"))),
    needsAction(
        overBars(page(MONSTERRAIN_P, "", "Prefabs/Monster/Strengthening/UIStrengthening_Production"))),
    page(MONSTERSELL, "monster_sale", "Prefabs/Monster/Sell/UIMonsterSell"),
    page(MONSTERBOOK, "monster_book", "Prefabs/Monster/Book/UIMOnsterBook"),

    // Portals.
    menu(PORTALMENU, "footer_btn_portal", "Prefabs/UI/MenuList/MenuListPortal", true),
    with<&MenuInfo::isDrawMenu, true>(
        page(PORTAL, "", "Prefabs/test/PortalInfomationLobby", "footer_btn_portal")),
    page(PORTALBOSSLIST, "", "Prefabs/UI/PortalDetail/PortalBossList"),
    page(PORTALSHAREMENU, "", "Prefabs/UI/PortalShare/UIPortalShareList"),
    page(RELIEFMENU, "", "Prefabs/UI/Relief/UIReliefList"),
    overBars(loaded(PORTALINFO, "", "ui/ui", "PortalInfomationLobby", "footer2_btn_info")),
    overBars(loaded(PORTALGACHA, "", "ui/gacha", "UIBoxGachaMenu", "footer2_btn_box1")),
    campaign(loaded(PORTALCOUPON, "", "ui/event", "CouponListObject", "footer_btn_coupon")),

    // Shops.
    page(SHOP, "shop_dia", "Prefabs/UI/ShopMenu/UIShop_Diamond"),
    page(ITEMSHOP, "shop_item", "Prefabs/UI/ShopMenu/UIItemShop"),
    page(MEDALSHOP, "shop_medal", "Prefabs/UI/ShopMenu/UIMedalExchangeShop"),
};

}  // namespace

// With a bundle, the path has the form bundle:name/asset, so TROPHY gives
// "bundle:ui/trophy/UITrophy". Without one, screen is already the full path.
engine::Template MenuInfo::prefab() const {
  std::string path;
  if (*bundle) path.append("bundle:").append(bundle).append("/");
  return engine::Template(path.append(screen));
}

const MenuInfo* findMenuInfo(MENUTYPE type) {
  const auto* row = std::find_if(std::begin(table), std::end(table),
                                 [type](const MenuInfo& info) { return info.menuType == type; });
  // The end of the table is no valid row, so it becomes null and callers need just one test.
  return row == std::end(table) ? nullptr : row;
}

// NONE marks an empty slot, so a layout names all six: EVENTPORTAL uses slots 0 to 2 and leaves 3
// to 5 empty. MAP and values outside the enum share the last return, which offers only the way
// home.
std::array<MENUTYPE, footerSlots> slotsOf(MENUSTYLE style) {
  switch (style) {
    case MENUSTYLE::MYPAGE:
      return {MYPAGE, MONSTERMENU, GACHA, SHOPMENU, COUPON, MAINMENU};
    case MENUSTYLE::PORTAL:
      return {PORTALTOMAP, PORTALINFO, NONE, NONE, NONE, NONE};
    case MENUSTYLE::EVENTPORTAL:
      return {PORTALTOMAP, PORTALINFO, PORTALGACHA, NONE, NONE, NONE};
    case MENUSTYLE::MAP:
      break;
  }
  return {TOMYPAGE, NONE, NONE, NONE, NONE, NONE};
}

}  // namespace Orvane
