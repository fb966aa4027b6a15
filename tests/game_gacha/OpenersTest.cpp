// What the game has ready for openers that it lacks at present.
#include "engine/draw/Image.h"
#include "game/base/OrvHttpSettings.h"
#include "game/gacha/UIDischargeRate.h"
#include "game/ui/navigation/UIBG.h"
#include "tests/GamePage.h"
#include "tests/HomeTest.h"

namespace {

using namespace Orvane;

using RateTable = GameTest;

TEST_F(RateTable, TellsItsOpenerAndHandsOnTheBackgroundOnlyByItsButton) {
  Object& opener = addPage("Opener", true);
  player.wait(20);
  Object& front = addPage("Front", true);
  player.wait(20);
  int told = 0;
  for (const bool byButton : {true, false}) {
    UIDischargeRate& table = *UIDischargeRate::create({});
    table.setOKButton([&told] { ++told; });
    table.setNeedUIBGObject(opener);
    table.setOKButtonLabel(UIPageFooter::BACK);
    table.setScreenKey("Rates");
    player.wait(20);
    if (byButton) shot("gacha/rates-label");
    EXPECT_TRUE(GameController::getInstance()->getUIControlState("Rates"));
    byButton ? table.onReturnCallBackClick() : table.onCloseEventClick();
    disappears("UIGachaTableDialog(Clone)");
    EXPECT_EQ(told, 1);
    EXPECT_EQ(UIBG::getUIBG()->object().siblingIndex() + 1, (byButton ? opener : front).siblingIndex());
  }
  UIDischargeRate& table = *UIDischargeRate::create({});
  table.setBGEscape();
  player.wait(20);
  table.onCloseEventClick();
  disappears("UIGachaTableDialog(Clone)");
  EXPECT_FALSE(UIBG::getUIBG()->object().get<Image>().enabled());
}

using BannerLoader = HomeTest;

TEST_F(BannerLoader, KeepsItsPictureUntilAnotherOneHasCome) {
  Object& banner = addPage("Page").addChild("Banner");
  Image& image = banner.add<Image>();
  banner.add(ComponentRegistry::make("GachaBannerLoader"));
  const auto load = [&](const char* name) {
    banner.call("loadBanner", Net::OrvHttpSettings::web_ImageSource_url() + name);
    player.wait(30);
    return static_cast<bool>(image.sprite);
  };
  EXPECT_FALSE(load("missing.png"));
  EXPECT_TRUE(load("gacha/101.png"));
  EXPECT_TRUE(load("missing.png"));
}

}  // namespace
