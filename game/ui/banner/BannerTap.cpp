/*
 * Carries out a tap according to where the player is. BannerTapEvent() hands it to tappedAtHome()
 * on the home screen or to tappedOnMap() on the map, and drops it in any other state. At home the
 * menu opens directly. From the map only notices and campaigns do; another menu is noted in
 * CallUIMyPage before the game switches to the home scene.
 */
#include <algorithm>

#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/device/UIWebViewPage.h"
#include "game/ui/banner/MapBannerLink.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"

// Opens what a tapped banner stands for.

namespace Orvane {
namespace {

constexpr const char* bannerTransition = "3";  // EventDetailObject::TransitionType::Banner

// An unknown kind leaves the footer's choice as it was, and without a footer nothing is chosen.
void chooseGacha(const std::string& kind) {
  FooterMenu* footer = game().footerMenu.get();
  if (!footer) return;
  if (kind == "DIAMOND") footer->gachaType = CreateView::DIAMOND;
  if (kind == "COIN") footer->gachaType = CreateView::COIN;
  if (kind == "EVENT") footer->gachaType = CreateView::TICKET;
}

// The callback holds its own copy of the page name. An empty name leaves the screen's url_option
// alone.
void openNotices(const std::string& page) {
  game().setUITransition(MENUTYPE::NOTICE, [page](Object& screen) {
    if (auto* notices = screen.find<UIWebViewPage>(); notices && !page.empty()) notices->url_option = page;
  });
}

// `campaign` is passed to the screen only when it is a number; otherwise the screen opens without a campaign.
void openCampaign(MENUTYPE menu, const std::string& campaign, bool backToBanner) {
  // The test for an empty string is needed because all_of() is true for an empty range. "12" is
  // passed on, "12a" and "-1" are not.
  const bool number = !campaign.empty() && std::all_of(campaign.begin(), campaign.end(), [](char character) {
    return character >= '0' && character <= '9';
  });
  // Stays empty without a number, so that the screen opens with no call to SetInit.
  FooterMenu::Action open;
  if (number)
    open = [campaign, backToBanner](Object& screen) {
      if (backToBanner) screen.call("SetNextTransition", bannerTransition);
      screen.call("SetInit", campaign);
    };
  game().setUITransition(menu, open);
}

// Not a plain query: when no campaign runs, it opens a dialog that says so. A caller that gets
// false only has to stop.
bool campaignRuns() {
  if (!game().master.getNowCampaignInfo().empty()) return true;
  Dialog().head("コラボレーション").text("現在、開催中のコラボレーションはありません").close().open();
  return false;
}

void tappedAtHome(const BannerItem& banner) {
  const MENUTYPE menu = banner.TranstionMenuType();
  const std::string& value = banner.BannerInfo().value1;
  if (menu == MENUTYPE::NOTICE) return openNotices(value);
  if (menu == MENUTYPE::CAMPAIGNDETAIL) return openCampaign(menu, value, true);
  if (menu == MENUTYPE::CAMPAIGN) {
    if (campaignRuns()) openCampaign(menu, value, true);
    return;
  }
  if (menu == MENUTYPE::GACHA) chooseGacha(value);
  game().setUITransition(menu);
}

// Most menus are part of the home scene, which opens them when it has started.
void tappedOnMap(const BannerItem& banner) {
  const MENUTYPE menu = banner.TranstionMenuType();
  const MasterBannerInfo& info = banner.BannerInfo();
  if (game().UIPortalList) game().UIPortalList->call("closeView");
  if (menu == MENUTYPE::NOTICE) return openNotices(info.value1);
  if (menu == MENUTYPE::CAMPAIGNDETAIL || menu == MENUTYPE::CAMPAIGN) {
    if (campaignRuns()) openCampaign(menu, info.value1, false);
    return;
  }
  // Has to be filled before the switch to TOMYPAGE below. For GACHA the empty strings are replaced
  // by the banner's two values.
  game().CallUIMyPage = {menu, "", ""};
  if (menu == MENUTYPE::GACHA) {
    game().CallUIMyPage = {menu, info.value1, info.value2};
    chooseGacha(info.value1);
  }
  game().setUITransition(MENUTYPE::TOMYPAGE);
}

}  // namespace

void MapBannerLink::BannerTapEvent(BannerItem& banner) {
  const StateManager& state = game().state;
  if (state.state == StateManager::STATE::MYPAGE) return tappedAtHome(banner);
  if (isOnMap() && state.state == StateManager::STATE::MAP &&
      state.mapState == StateManager::MAPSTATE::DEFAULT)
    tappedOnMap(banner);
}

}  // namespace Orvane
