// Measures what it costs the frame thread to open the shops, the full present box and 300 trophies, and to
// scroll them. The replies are already parsed, as in the game, where a worker does that.
#include <fmt/format.h>
#include <algorithm>
#include "bench/Measure.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ScriptedPlayer.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/rewards/PresentMenuManager.h"
#include "game/rewards/UITrophy.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"
#include "game/shop/UIExchangeShopBase.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;
using namespace Net::Api;

namespace {

UserItem stackOf(int item, int count) {
  return {shareRecord(game().master.getItemInfo(std::to_string(item))), "", count};
}

// Puts the rows of all shops into one reply, so the item shop and the medal shop can both be
// filled by it.
void fillShop(Object& screen) {
  ShopItemList::Response reply;
  // A day ahead in seconds, so the date does not pass while the bench runs.
  reply.shops["3"].available_to = Util::UnixNow() + 86400;
  for (const auto& [shop, rows] : *game().master.dicShopItemInfo)
    for (const MasterShopItem& row : rows) {
      auto& offer = reply.shop_items[shop].emplace_back();
      offer.shop_item_id = row.ShopItemID, offer.item = stackOf(row.ItemID, row.Num), offer.remain = 5;
    }
  screen.get<UIExchangeShopBase>().SetShopInfo(reply);
}

// The ids run from 1 to 100 and are also the counts. The items repeat in a cycle of five: id 4
// gives 401 + 4 * 10 = 441, and id 5 gives 401 again. The first 30 presents are shown as the box,
// and all 100 as the history.
void fillPresents(Object& screen) {
  PresentMenuManager::Presents history(100);
  int id = 0;
  for (auto& present : history) {
    present.present_id = ++id, present.item = stackOf(401 + id % 5 * 10, id);
    present.message = "はじめてのボーナス 7日目";
  }
  screen.get<PresentMenuManager>().show({history.begin(), history.begin() + 30}, history);
}

// Adds trophies that are all achieved and in one list.
void fillTrophies(Object& screen) {
  auto& status = screen.get<UITrophy>().response_trophy;
  // All 300 are copies of one master row and differ only in the TrophyID given below.
  std::vector<MasterTrophyInfo> trophies(300, game().master.dicTrophyIDInfo->begin()->second);
  for (MasterTrophyInfo& trophy : trophies) {
    trophy.TrophyID = ++status.trophy_group_list[1].now_level;
    status.trophy_group_list[1].achieved_trophy_ids.push_back(trophy.TrophyID);
  }
  // Replaces the trophy table for the rest of the run. The trophies are the last of the pages, so
  // no other page is opened with it.
  game().master.dicTrophyInfo.publish({{1, trophies}});
  status.success = true;
}

// A screen to measure: fill gets the opened object and gives it its data, and longestTab is the
// path to tap before scrolling, or null to stay on the first tab.
struct Page {
  const char *name, *screen;
  void (*fill)(Object&);
  const char* longestTab;
};
constexpr Page pages[] = {
    {"diamond shop", "Prefabs/UI/ShopMenu/UIShop_Diamond", [](Object&) {}, nullptr},
    {"item shop", "Prefabs/UI/ShopMenu/UIItemShop", fillShop, "Tabs/Coin"},
    {"medal shop", "Prefabs/UI/ShopMenu/UIMedalExchangeShop", fillShop, nullptr},
    {"30 + 100 presents", "Prefabs/UI/MainMenu/Present/PresentMenuManager", fillPresents, "Lists/RightTab"},
    {"300 trophies", "bundle:ui/trophy/UITrophy", fillTrophies, "Tabs/Achieved"}};

}  // namespace

int main() {
  App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = "Stage";
  options.virtualTime = true;
  App app(options);
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  app.frame(), app.frame();
  loadLocalContent(options.data);
  // Brings the common pictures to the GPU, where they are when a player comes from a menu.
  Object& menu = Template("Prefabs/UI/MainMenu/UserDataMigration/UIDataMigration")
                     .instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
  for (int i = 0; i < 30; ++i) app.frame(), screen.draw(world());
  menu.destroy();
  game().master.dicScenarioInfo.publish(
      OrderedMap<std::string, OrderedMap<int, std::vector<MasterScenarioInfo>>>());  // no guide

  fmt::print("milliseconds of the frame thread, the first time\n");
  for (const Page& page : pages) {
    // Each page is opened just once, since a second opening could profit from what the first one
    // has loaded.
    const double begin = threadMilliseconds();
    Object& opened = Template(page.screen).instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
    page.fill(opened);
    int frames = 0;
    // Runs at least 12 frames, and more while the screen still blocks input. Nothing is drawn
    // here, so the cost of drawing falls wholly into the first picture.
    for (; frames < 12 || opened.get<CanvasGroup>().blocked(); ++frames) app.frame();
    const double opening = threadMilliseconds() - begin;
    screen.draw(world());
    // If the picture is done 50 ms after begin and the opening took 42, the picture took 8.
    const double firstPicture = threadMilliseconds() - begin - opening;

    double logic = 0, drawing = 0;
    // The player runs this for its frames. It keeps the longest step and the longest drawing
    // apart, and these may come from different frames.
    ScriptedPlayer player([&] {
      const double start = threadMilliseconds();
      app.frame();
      const double stepped = threadMilliseconds();
      screen.draw(world());
      logic = std::max(logic, stepped - start);
      drawing = std::max(drawing, threadMilliseconds() - stepped);
    });
    if (page.longestTab) player.tapPath(page.longestTab);
    player.wait(30);  // until the pictures are on the GPU
    // Without a tab to tap this is the longest step of the waiting frames. Both maxima then start
    // again from zero, so that scrolling is not charged with the change of tab.
    const double turning = logic;
    logic = drawing = 0;
    for (int stroke = 0; stroke < 12; ++stroke) player.drag({-60, -300}, {-60, 180});
    fmt::print(
        "{:<18} opens in {:5.1f} over {:2} frames + first picture {:4.1f}; longest frame: change of tab "
        "{:5.1f}, scrolling {:4.1f} + drawing {:4.1f}\n",
        page.name, opening, frames, firstPicture, turning, logic, drawing);
    // This frame lies outside the measurement, as the next page takes its own begin.
    opened.destroy();
    app.frame();
  }
}
