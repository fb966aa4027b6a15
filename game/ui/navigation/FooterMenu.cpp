/*
 * Runs the footer bar: its slots, the light on the selected one, sliding, taps and badges. A style
 * fills itemList_ with one menu type per slot, and showSlot() sets up each slot from its row in
 * the menu table. A tap goes through onClickTransitionButton() to enter() and then
 * waitTransiton(), which opens the screen later. While the bar slides, sliding_ blocks taps and
 * switches. Badge updates are requested with a flag and carried out in the next frame().
 */
#include "game/ui/navigation/FooterMenu.h"

#include "engine/draw/Drawable.h"
#include "engine/draw/Sheets.h"
#include "engine/input/Input.h"
#include "engine/ui/Control.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/core/MyPageUIManager.h"
#include "game/ui/navigation/HeaderMenu.h"

namespace Orvane {

COMPONENT(FooterItem)
COMPONENT(UIMenuBackGround)
COMPONENT(FooterMenu)

namespace {

constexpr const char* sheet = "Textures/UI/uifooter";
constexpr float slideSeconds = 0.16f, slideWay = -100, chestSeconds = 0.1f;
constexpr int chestPictures = 5;

}  // namespace

void UIMenuBackGround::created() {
  if (Image* image = object().find<Image>()) image->setEnabled(true);
}
void UIMenuBackGround::started() {
  // Registered before it hides itself, because setActiveBG() finds the object through game().
  game().UIMenuBackGround = object();
  object().setActive(false);
}
void UIMenuBackGround::destroyed() {
  // Another background may have registered itself by now; its entry must stay.
  if (game().UIMenuBackGround == Ref<Object>(object())) game().UIMenuBackGround = nullptr;
}

void FooterMenu::started() {
  game().footerMenu = *this;
  // Links in web pages lead to menus as well.
  CreateView::openMenu = [](MENUTYPE menu, int detail) {
    // The function captures no footer but looks it up at each call, so it does nothing when none
    // is registered.
    if (!game().footerMenu) return;
    // Set before the switch, since the gacha reads its tab from here when it opens.
    if (menu == MENUTYPE::GACHA) game().footerMenu->gachaType = static_cast<GachaType>(detail);
    Action forCampaign;
    if (menu == MENUTYPE::BADGEEXCHANGE)
      forCampaign = [detail](Object& screen) { screen.call("SetInit", std::to_string(detail)); };
    game().footerMenu->setTransition(menu, forCampaign);
  };
  setStyle(static_cast<MENUSTYLE>(m_menuStyle), true);
  updateBadge(false);
}

void FooterMenu::destroyed() {
  // If another footer has registered since, both the reference and openMenu belong to it and are
  // left alone.
  if (game().footerMenu.get() != this) return;
  game().footerMenu = nullptr;
  CreateView::openMenu = nullptr;
}

void FooterMenu::frame() {
  if (updatesBadge_) updateBadge(true);
  moveChest();
}

// --- styles

void FooterMenu::setStyle(MENUSTYLE menustyle, bool removeUI) {
  const auto slots = slotsOf(menustyle);
  const bool draws =
      menustyle == MENUSTYLE::MYPAGE || menustyle == MENUSTYLE::PORTAL || menustyle == MENUSTYLE::EVENTPORTAL;
  setStyle({slots.begin(), slots.end()}, removeUI, draws);
}

void FooterMenu::setStyle(std::vector<MENUTYPE> setTypeList, bool removeUI, bool isDraw) {
  // Pads a short list with NONE and cuts a long one, so that itemList_ has an entry for each
  // footer slot.
  setTypeList.resize(footerSlots, MENUTYPE::NONE);
  // Comes before the slots are set up, because showSlot() starts the chest again if the new style
  // has one.
  stopIconAnime();
  // Cleared before removePrevUI(), which then returns before the step that may destroy the last
  // screen.
  lastScreen_ = nullptr;
  if (removeUI && !itemList_.empty()) removePrevUI();
  setDownDraw(isDraw);
  setUpHeaderDraw(isDraw);
  itemList_ = std::move(setTypeList);
  int first = -1;
  for (int i = 0; checkIdx(i); ++i) {
    const MENUTYPE type = itemList_.at(i);
    showSlot(i, type);
    if (first < 0 && findMenuInfo(type)) first = i;
  }
  game().setUIProcessing(false);
  // The light goes to the first slot whose type has a row in the menu table. It stays where it was
  // if there is none.
  if (first >= 0) selectItem(first);
  updateBadge(false);
}

void FooterMenu::showSlot(int idx, MENUTYPE type) {
  const MenuInfo* info = findMenuInfo(type);
  setActiveIcon(idx, info != nullptr);
  if (!info) return;
  setImageIcon(idx, info->iconName);
  if (type == MENUTYPE::PORTALGACHA) chest_ = {.slot = idx};
  setActiveBadge(idx, info->isBadge);
  Button& button = m_menuIconList.at(idx)->get<Button>();
  // Slots are reused by the next style. Without this, one tap would also run the handlers added
  // for earlier styles.
  button.onClick.removeAll();
  button.onClick.add(*this, [this, idx] { onClickTransitionButton(idx); });
}

bool FooterMenu::selectItem(int idx) {
  if (!checkIdx(idx)) return false;
  m_selectEffect->setParent(m_effectPointList.at(idx).get());
  return true;
}

// Returns true even when no slot has this type; the light then doesn't move. If several slots have
// it, the last one gets the light.
bool FooterMenu::selectItem(MENUTYPE menutype) {
  for (int i = 0; i < std::ssize(itemList_); ++i)
    if (itemList_[i] == menutype) selectItem(i);
  return true;
}

void FooterMenu::setActiveIcon(int idx, bool active) {
  if (checkIdx(idx)) m_menuList[idx]->setActive(active);
}
void FooterMenu::setActiveBadge(int idx, bool active) {
  if (checkIdx(idx)) m_badgeIconList.at(idx)->setActive(active);
}

void FooterMenu::setImageIcon(int idx, const std::string& imageName) {
  if (!checkIdx(idx) || imageName.empty()) return;
  const auto* item = m_menuList[idx]->findInChildren<FooterItem>(true);
  item->m_menuImage->sprite = findSprite(sheet, imageName);
}

// Shows the chest's next picture after each interval. At first, the first picture stays for two intervals.
void FooterMenu::moveChest() {
  if (chest_.slot < 0 || chest_.paused) return;
  chest_.elapsed += world().frameSeconds();
  if (chest_.elapsed < chestSeconds) return;
  chest_.elapsed = 0;
  // Runs 1 to 5 and wraps: 0 gives 1, 4 gives 5, and 5 % 5 + 1 gives 1 again.
  chest_.next = chest_.next % chestPictures + 1;
  setImageIcon(chest_.slot, "footer2_btn_box" + std::to_string(chest_.next));
}

// --- sliding

// The bar also fades out, because taller windows show the area below the layout.
void FooterMenu::setDownDraw(bool isdraw) {
  // A repeated request must not restart the slide, which would block taps again.
  if (shown_ == isdraw) return;
  shown_ = isdraw;
  pauseIconAnime(!isdraw);
  // A slide in the other direction may still be running and would pull against the new one.
  cancelTweens(object());
  sliding_ = true;
  CanvasGroup& group = object().get<CanvasGroup>();
  tween(object(), group.alpha, isdraw ? 1 : 0, slideSeconds, [&group](float alpha) { group.alpha = alpha; });
  moveY(object(), isdraw ? 0 : slideWay, slideSeconds).ease(Ease::outCubic).then([this] {
    sliding_ = false;
  });
}

void FooterMenu::setUpHeaderDraw(bool isdraw) {
  if (game().headerMenu) game().headerMenu->setHeaderMenuDraw(isdraw);
}

void FooterMenu::setActiveBG(bool bActive) {
  if (game().UIMenuBackGround) game().UIMenuBackGround->setActive(bActive);
}

// --- taps

void FooterMenu::onClickTransitionButton(int idx) {
  // Rejects a tap with several fingers, during a slide, or while a screen is still being opened,
  // since isUIProcessing is set by enter().
  if (input().touches().size() > 1 || !game().state.canMenuOpen() || !checkIdx(idx) ||
      game().state.isUIProcessing || sliding_)
    return;
  playSE(tapSound);
  const MENUTYPE type = itemList_.at(idx);
  const MenuInfo* info = findMenuInfo(type);
  if (!info) {
    setActiveBG(false);
    selectItem(type);
    return;
  }
  if (type == selectMenuType_) return;
  updateBadge(false);
  // enter() runs at once, so the bar reacts to the tap and selectMenuType_ is set. waitTransiton()
  // compares against that to notice a switch made while it waited.
  enter(*info);
  runLasting(waitTransiton(info));
}

// --- badges

void FooterMenu::updateBadge(bool bForce) {
  // With false this just sets the flag, so several requests before the next frame cost one update.
  // With true it clears the flag and does the work.
  updatesBadge_ = !bForce;
  if (!bForce) return;
  menuBadgeInfo.read(game().commonEventInfo);
  updateDrawBadge();
  if (MyPageUIManager* home = MyPageUIManager::getInstance()) home->UpdateMenuBadge(menuBadgeInfo);
}

void FooterMenu::updateDrawBadge() {
  for (int i = 0; i < std::ssize(itemList_); ++i) {
    switch (itemList_[i]) {
      case MENUTYPE::MAINMENU:
        setActiveBadge(i, menuBadgeInfo.mainMenu);
        break;
      case MENUTYPE::MONSTERMENU:
        setActiveBadge(i, menuBadgeInfo.monster);
        break;
      case MENUTYPE::GACHA:
        setActiveBadge(i, menuBadgeInfo.gacha);
        break;
      case MENUTYPE::FRIENDMENU:
        setActiveBadge(i, menuBadgeInfo.friendMenu);
        break;
      case MENUTYPE::PORTALMENU:
        setActiveBadge(i, menuBadgeInfo.portalMenu);
        break;
      // Other types keep the badge that showSlot() took from the menu table.
      default:
        break;
    }
  }
}

}  // namespace Orvane
