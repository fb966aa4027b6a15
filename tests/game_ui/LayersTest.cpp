/*
 * Checks the stack of canvases, the masks that cover the screen, and the table that turns game
 * values into sprites. The canvas and mask tests change what is active and then look at which
 * objects remain visible, while the sprite test only asks for names.
 */
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/ScreenMasks.h"
#include "tests/GameTest.h"

namespace {

using namespace Orvane;

class LayersTest : public GameTest {};

TEST_F(LayersTest, BattleHidesWhatLiesBehindIt) {
  LayerSet& layers = *LayerSet::getLayerSet();
  ASSERT_EQ(layers.m_Canvases.size(), 8u);
  layers.setFilterUIFrontBelow(true);
  // Collects the names of the active canvases in stacking order, so the comparison catches a wrong
  // order as well as a wrong choice.
  std::string shown;
  for (const Ref<Object>& canvas : layers.m_Canvases)
    if (canvas->active()) shown += canvas->name + ' ';
  EXPECT_EQ(shown, "FrontCanvas FadeCanvas DebugCanvas ");
  layers.setFilterUIFrontBelow(false);
  EXPECT_TRUE(world().find("UICanvas/UIPanel/UIPoint"));
}

TEST_F(LayersTest, OnlyTheNewestMaskShows) {
  Object& point = *LayerSet::getParentCanvasPoint("UIPoint");
  ScreenBgMask* first = ScreenBgMask::CreateWithTarget(point, {});
  int taps = 0;
  // This listener destroys its own mask. That uncovers the first mask, which has to become active
  // again and take the second tap, so the count stays at 1.
  ScreenBgMask* second = ScreenBgMask::CreateWithTarget(point, [&taps](Object& mask) {
    ++taps;
    mask.destroy();
  });
  player.wait(1);
  EXPECT_FALSE(first->object().active());
  EXPECT_TRUE(second->object().active());
  player.tapAt({0, 0});
  player.tapAt({0, 0});  // on the first one, which has no listener
  EXPECT_EQ(taps, 1);
  EXPECT_TRUE(first->object().active());

  ScreenFrontMask::SetActive(true);
  ScreenFrontMask::SetActive(true);
  // Switching on is not counted: a single off removes the mask although it was switched on twice.
  ScreenFrontMask::SetActive(false);
  player.wait(1);
  EXPECT_FALSE(ScreenFrontMask::Status());
  EXPECT_EQ(world().find("ScreenFrontMask(Clone)"), nullptr);
}

TEST_F(LayersTest, StatesHaveTheirPictures) {
  const UITexutreSet& set = game().GetTextureSet();
  // Several pairs sit on a border: passive skill 9 has a picture and 10 has none, likewise portal
  // positions 23 and 24. An unknown item name gets a substitute picture, but an unknown item id
  // gets nothing.
  const std::pair<Sprite, const char*> cases[] = {
      {set.GetCharBoxImg(7)[0], "pl_chr_base_00"},
      {set.GetCharBoxImg(7)[1], "pl_chr_frm_07"},
      {set.GetCharAtrrImg(0), "elemental_icon_001"},
      {set.GetButtonLabel(UIPageFooter::CANCEL), "text_cancel"},
      {set.GetButtonLabel(static_cast<UIPageFooter::UI_FOOTER_LABEL>(19)), ""},
      {set.GetPassiveSkillIcon_Type(9), "skill_05"},
      {set.GetPassiveSkillIcon_Type(10), ""},
      {set.GetUserOfficialFrame(10, false), "pl_user_frm_01_l"},
      {set.GetUserOfficialFrame(11, true), "pl_user_frm_02_s"},
      {set.GetUserOfficialFrame(29, false), "pl_user_frm_11_l"},
      {set.GetPortalPositionIcon(23), "icon_title_5"},
      {set.GetPortalPositionIcon(24), ""},
      {set.GetItemIcon("no such item"), "item_non"},
      {set.GetItemIcon_ID("no such id"), ""},
      {set.GetCostIcon(UITexutreSet::MEDAL), "icon_tradecoin"},
  };
  // A missing sprite has no name to read, so it is compared as an empty one.
  for (const auto& [sprite, name] : cases) EXPECT_EQ(sprite ? sprite.name() : "", name);
}

}  // namespace
