#include <fmt/format.h>

#include <thread>

#include "bench/Measure.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "game/battle_view/result/NewBattleResultView.h"
#include "game/core/GameManager.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"

// Measures every frame of a nest's result with five growing members, a new level and ten rewards, in
// processor time of the frame thread. Drawing is included, except for the work of the graphics library's own
// threads.

namespace {
using namespace Orvane;

ResultViewState fullResult() {
  ResultViewState state;
  state.mode = BATTLEMODE::WAVEBATTLE;
  state.newRecord = true;
  state.playerParam = {1234, {.get = 300, .before = 20, .after = 60}, {.get = 3, .before = 1, .after = 4}};
  for (const auto& [id, item] : *game().master.dicItemInfo)
    state.rewardParam.rewardDrop.emplace_back().reward = {std::make_shared<ItemInfo>(item), "", 3};

  const auto team = std::make_shared<DeckInfo>();
  auto kind = game().master.dicMonster->begin();
  for (DeckMember& member : team->member) {
    const auto monster = std::make_shared<MonsterInfo>((kind++)->second.clone(ACTORTYPE::MONSTER));
    game().user->userMonsterInfo.monsterDic[monster->actorGuid] = monster;
    member.initMember(*monster);
    auto& row = state.monsterParams.emplace_back();
    row.monster_uuid = monster->actorGuid;
    row.exp_get = 4711;
    row.level_after = 9;
  }
  game().user->userDeckInfo.deckList = {team};
  return state;
}

}  // namespace

int main() {
  App app({.data = BUILD_DIR "/data", .scene = "Stage", .virtualTime = true});
  Screen screen({.title = "bench", .width = 540, .height = 960, .visible = false, .vsync = false});
  app.frame();
  loadLocalContent(BUILD_DIR "/data");
  game().initGame();
  for (int i = 0; i < 10; ++i) app.frame(), screen.draw(world());

  for (const char* which : {"the first", "the second"}) {
    bool left = false;
    NewBattleResultView::create(fullResult(), [&left] { left = true; });
    std::vector<double> times;
    for (int frame = 1; !left; ++frame) {
      if (frame % 120 == 0) {  // every animation has ended by then
        input().post({.kind = InputEvent::Kind::keyDown, .key = key::back});
        input().post({.kind = InputEvent::Kind::keyUp, .key = key::back});
      }
      const double start = threadMilliseconds();
      app.frame();
      screen.draw(world());
      times.push_back(threadMilliseconds() - start);
      // Gives the decoders as much time as in play.
      std::this_thread::sleep_for(std::chrono::milliseconds(33));
    }
    std::string slow;
    for (std::size_t frame = 0; frame < times.size(); ++frame)
      if (times[frame] > 16) slow += fmt::format(" {:.0f} ms (frame {})", times[frame], frame);
    std::ranges::sort(times);
    fmt::print("{} result: {} frames, median {:.1f} ms, longest {:.1f}, above 16 ms:{}\n", which,
               times.size(), times[times.size() / 2], times.back(), slow.empty() ? " none" : slow);
  }
}
