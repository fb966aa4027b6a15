/*
 * Drives an App and a hidden window by hand, frame by frame, and times the thread around each
 * frame. Local content comes first, because the made-up box of 500 monsters is built from the
 * master table; the teams are then filled from that box, and the walkers are taken from it. Each
 * screen is opened, paged through and destroyed seven times, and the first opening is reported
 * apart from the rest.
 */
#include <fmt/format.h>

#include "bench/Measure.h"
#include "engine/draw/Screen.h"
#include "game/actor/ActorDetector.h"
#include "game/actor/MyPageMonsterController.h"
#include "game/core/GameManager.h"
#include "game/data/player/UserData.h"
#include "game/monster/team/MonsterDeckFormation.h"
#include "game/monster/team/UITeamEdit.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

// Measures forty walking actors, and the monster book, the teams and the formation with a box of 500
// monsters, in processor time of the frame thread. Drawing is included, except for the work of the graphics
// library's own threads.

namespace {
using namespace Orvane;
using Net::Api::UserData;

template <class Run>
double threadTime(Run run) {
  const double start = threadMilliseconds();
  run();
  return threadMilliseconds() - start;
}

// Takes a copy, because sorting would upset the caller's order. The list must not be empty; with
// six times, the median is the fourth smallest.
void print(const char* what, std::vector<double> times) {
  std::ranges::sort(times);
  fmt::print("{:<28} median {:6.2f} ms  worst {:6.2f} ms\n", what, times[times.size() / 2], times.back());
}

std::vector<UserData::UserMonster> largestBox() {
  std::vector<UserData::UserMonster> box;
  // Goes through the whole master table again and again, so it can pass 500 before the cut at the
  // end. An empty table would keep it from ending, so content has to be loaded before.
  while (box.size() < 500)
    for (const auto& [id, kind] : *game().master.dicMonster) {
      UserData::UserMonster& monster = box.emplace_back();
      // The size already counts this monster, so the uuids run from "1" to "500".
      monster.monster_uuid = std::to_string(box.size());
      monster.monster_type = id;
      // Levels stay between 1 and levelMax: with a levelMax of 20, the 19th monster gets 20 and
      // the 20th gets 1.
      monster.level = 1 + static_cast<int>(box.size()) % kind.levelMax;
    }
  box.resize(500);
  return box;
}

}  // namespace

int main() {
  App app({.data = BUILD_DIR "/data", .scene = "Stage", .virtualTime = true});
  Screen screen({.title = "bench", .width = 540, .height = 960, .visible = false, .vsync = false});
  const auto frames = [&](int count) {
    std::vector<double> times;
    while (count-- > 0) times.push_back(threadTime([&] { app.frame(), screen.draw(world()); }));
    return times;
  };
  frames(2);
  loadLocalContent(BUILD_DIR "/data");
  game().initGame();
  UserGameInfo& user = *game().user;
  const auto box = largestBox();
  user.userMonsterInfo = UserData::convertMonsterInfoFromAPI(box);
  while (user.userDeckInfo.deckList.size() < 3) user.userDeckInfo.addDeck();
  // The key runs on from team to team, so no monster is used twice.
  for (int key = 1; const auto& team : user.userDeckInfo.deckList)
    for (DeckMember& member : team->member)
      member.initMember(*user.userMonsterInfo.getMonsterInfo(std::to_string(key++)));
  Object& point = *LayerSet::getParentCanvasPoint("UIPoint");

  // Loads the glyphs and the common sheets, which the bars of the home scene have loaded in play.
  for (const char* bar : {"Prefabs/UI/HeaderMenu", "Prefabs/UI/FooterMenu"})
    Template(bar).instantiate().destroyAfter(1);
  frames(60);
  Object& ground = point.addChild("Square");
  ground.setSize({460, 700});
  auto& square = ground.add<MyPageMonsterController>();
  for (int key = 1; key <= 40; ++key) {
    auto& anchor = Template("Prefabs/Parts/Walker").instantiate<AutoMoveAI>(&ground);
    anchor.m_availableArea = square;
    anchor.m_waitTime = 0;
    anchor.Init(1);
    anchor.walker = game().createMonsterActorObject(&anchor.object(),
                                                    *user.userMonsterInfo.getMonsterInfo(std::to_string(key)),
                                                    0, 0, MONSTERTYPE::UI, {}, MOTION::IDLE);
    square.m_anchorPoints.push_back(anchor);
  }
  // These frames aren't counted; the next 200 are.
  frames(400);
  print("a frame with 40 walking", frames(200));
  ground.destroy();

  // Opening a screen means creating it and drawing the first three frames, in which its pictures and figures
  // are loaded. For each frame of a change, the fastest run counts, because other programs only make frames
  // slower.
  const auto measure = [&](const char* name, const char* path, auto setUp, auto turn) {
    // A real time is far below 1e9, so the first run replaces these values.
    std::vector<double> openings, turns(30, 1e9);
    for (int run = 0; run < 7; ++run) {
      Object* made = nullptr;
      openings.push_back(threadTime([&] {
        made = &Template(path).instantiate(&point);
        made->get<UIController>().startFadeIn();
        setUp(*made);
        frames(3);
      }));
      frames(15);
      for (std::size_t frame = 0; frame < turns.size(); ++frame) {
        // A page is turned in frames 0, 10 and 20, the last time backwards, and the time of the
        // request belongs to its frame.
        const double asking = frame % 10 ? 0 : threadTime([&] { turn(*made, frame < 20); });
        turns[frame] = std::min(turns[frame], asking + frames(1)[0]);
      }
      made->destroy();
      frames(2);
    }
    fmt::print("{} opens for the first time in {:.1f} ms\n", name, openings[0]);
    print("  again", {openings.begin() + 1, openings.end()});
    print("  a frame of a page turn", turns);
  };
  const auto nothing = [](Object&) {};
  const auto turnPage = [](Object& list, bool forth) {
    list.findInChildren<MonsterPages>()->MonsterScrollStart(forth);
  };
  measure("the book", "Prefabs/Monster/Book/UIMOnsterBook", nothing, turnPage);
  const auto asIfLoaded = [&](Object& teams) {
    teams.get<UITeamEdit>().setEnabled(false);
    // The box is converted again for every opening, so this work is part of the team screen's
    // figure.
    user.userMonsterInfo = UserData::convertMonsterInfoFromAPI(box);
    teams.get<UITeamEdit>().InitDeckInfo();
  };
  measure("the team screen", "bundle:ui/ui/UITeamEdit", asIfLoaded,
          [](Object& teams, bool forth) { teams.call("ChangeDeckInfo", forth ? "false" : "true"); });
  measure("the formation", "Prefabs/Monster/Deck/UIDeckFormation", nothing, turnPage);
}
