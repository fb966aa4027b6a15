/*
 * Runs GoogleTest cases that print figures instead of checking limits. Fights prepares a player on
 * the test server; its playFrame plays and times one frame, and its destructor prints what was
 * collected. megabytesInUse and serverSeconds are read before and after a stretch of play and
 * subtracted, while the cases that start from the map split the way into and out of a battle into
 * stages.
 */
#include <fmt/format.h>
#include <malloc.h>

#include <chrono>
#include <ctime>
#include <thread>

#include "bench/Drawing.h"
#include "bench/Measure.h"
#include "tests/BossTest.h"
#include "tests/MapTest.h"

// Measures battles as players see them: the drawn frames, the start, what is left behind afterwards, and what
// a boss fight costs the server. It uses the test fixtures.

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// Wall and processor times are sorted separately, so the figures printed together need not come
// from the same run. With 600 samples the median is at index 300 and the 99 % value at 594. There
// must be at least one sample.
struct Times : Samples {
  void print(const char* what) {
    sort();
    fmt::print("{}: wall median {:.2f} ms, 99% {:.2f}; processor median {:.2f} ms, 99% {:.2f}\n", what,
               wall[wall.size() / 2], wall[wall.size() * 99 / 100], processor[processor.size() / 2],
               processor[processor.size() * 99 / 100]);
  }
};

double megabytesInUse() {
  const auto heap = mallinfo2();
  // Adds blocks within the heap and blocks mapped separately. Memory that was freed but is still
  // held by malloc does not count, so the difference shows what is really kept.
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

// The processor time of the server, which is this program's only child.
double serverSeconds() {
  pid_t server = 0;
  // This lists the children started by the main thread, so the server must have been started from
  // there.
  std::ifstream(fmt::format("/proc/self/task/{}/children", getpid())) >> server;
  clockid_t clock{};
  timespec used{};
  if (clock_getcpuclockid(server, &clock) != 0 || clock_gettime(clock, &used) != 0)
    throw std::runtime_error("the server's time can't be read");
  return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
}

class Fights : public BossTest {
 protected:
  Fights() { PreparedWorld(server).monsters(4).fullTeam().item("602", 1).item("603", 1).item("604", 1); }

  // Plays a frame with five taps a second.
  void playFrame(int number) {
    // Frame 0 presses, frame 3 lifts, frame 6 presses again: one tap in six frames.
    if (number % 3 == 0)
      input().post(
          {.kind = number % 6 ? InputEvent::Kind::lift : InputEvent::Kind::press, .position = {270, 540}});
    // Refilled before each frame, so that the party can't be beaten in the middle of the
    // measurement.
    battle().party().hp = battle().party().maxHP;
    frames.add([this] {
      app.frame();
      draw(screen());
    });
  }
  // The fixture is destroyed while its test still counts as the current one, so the name is
  // available. Cases that never call playFrame print nothing here.
  ~Fights() override {
    if (!frames.wall.empty()) frames.print(testing::UnitTest::GetInstance()->current_test_info()->name());
  }
  Times frames;
};

TEST_F(Fights, ANestWithFiveMembers) {
  goHome();
  Times home;
  // The game's own frame runs between the samples, so only the drawing is timed.
  for (int frame = 0; frame < 100; ++frame, app.frame()) home.add([] { draw(screen()); });
  home.print("for comparison, the home's drawing");
  enterNest(12, 3);
  fightRuns();
  battle().autoSystem.autoSkill = true;
  for (int frame = 0; frame < 600; ++frame) playFrame(frame);
}

TEST_F(Fights, ThirtyInARow) {
  goHome();
  double before = 0;
  // Rounds -3 to -1 fill caches and pools that stay for good. Memory is first read at round 0, so
  // only growth over the next thirty fights is reported.
  for (int round = -3; round < 30; ++round) {
    if (round == 0) before = megabytesInUse();
    meet();
    fightRuns();
    player.wait(150);
    screen().shot(world());
    // The battle may have ended by itself during the wait; only one that is still open is won by
    // force.
    if (battle().endPattern == EndPattern::None && !battle().EnemyDeadCheck()) win();
    leaveResult();
  }
  fmt::print("left behind: {:.2f} MB\n", megabytesInUse() - before);
}

TEST_F(Fights, ABossWithNinePlayers) {
  goHome();
  std::vector<Account> others;
  for (int i = 0; i < 8; ++i) others.push_back(signUp("なかま"));
  summon();
  sendNeighboursAway();
  fightRuns();
  for (const Account& who : others) ask<CheckPortalBattleEntry>(who, boss);
  const Account own = Stats::token;
  const double start = world().time(), used = serverSeconds();
  int seen = 0;
  for (int frame = 0; frame < 600; ++frame) {
    // Each player attacks once a second, three times as often as the real game, and asks for the status every
    // three seconds.
    if (const auto turn = static_cast<std::size_t>(frame % 30); turn < others.size()) {
      Stats::token = others[turn];
      send<AttackPortalBattle>(nullptr, boss, 10, 0, 10);
      // Just the first thirty of every ninety frames qualify, which gives each player one request
      // in three seconds. The last argument stays 0 for the first eight requests, is 3 for the
      // ninth and 24 for the sixteenth.
      if (frame % 90 < 30) send<GetPortalBattleStat>(nullptr, boss, std::max(++seen * 3 - 24, 0));
      // Put back before playFrame, whose calls belong to the player's own account.
      Stats::token = own;
    }
    playFrame(frame);
  }
  // Processor seconds for each second of the world's time: 0.5 s of work in 20 s give 2.5 %.
  fmt::print("the server: {:.2f} % of a core\n", 100 * (serverSeconds() - used) / (world().time() - start));
}

TEST_F(Fights, ABlowReachesTheOthers) {
  goHome();
  std::vector<Account> others;
  for (int i = 0; i < 8; ++i) others.push_back(signUp("なかま"));
  summon();
  sendNeighboursAway();
  fightRuns();
  for (const Account& who : others) ask<CheckPortalBattleEntry>(who, boss);
  battle().updateManager->isPause = true;  // so that only the others attack the boss
  double longest = 0;
  for (int round = 0; round < 12; ++round, player.wait(17)) {
    // Read before the blows are sent: eight players take one point each, so the wait ends when the
    // last of them shows.
    const int life = enemy().hp - 8;
    const double sent = world().time();
    for (const Account& who : others) ask<AttackPortalBattle>(who, boss, 1, 0, 1);
    player.waitFor("the blows", [life] { return enemy().hp <= life; });
    longest = std::max(longest, world().time() - sent);
  }
  fmt::print("from the server to the last of eight blows shown: at most {:.1f} s\n", longest);
}

using FromTheMap = Battling<MapTest>;

TEST_F(FromTheMap, UntilATapHurts) {
  goToMap();
  tapMonster();
  const double tapped = world().time();
  // getInstance itself serves as the condition, fulfilled as soon as it returns a battle.
  player.waitFor("the battle", MapBattleManager::getInstance);
  const double begun = world().time();
  const Image& fade = ScriptedPlayer::find("Emergency/Fade").get<Image>();
  Times setUp;
  // add() runs its work once, so processor.front() below is this one sample. The set-up counts as
  // finished when the fade begins to clear.
  setUp.add([&] { player.waitFor("the fade", [&fade] { return fade.color.a < 1; }); });
  const double ready = world().time();
  fightRuns();
  fmt::print("vanishing {:.2f} s, set-up {:.2f} s ({:.0f} ms of work), fade and productions {:.2f} s\n",
             begun - tapped, ready - begun, setUp.processor.front(), world().time() - ready);
}

// As a player sees it: map and battle have been drawn before, and the decoders get as much time as in play.
TEST_F(FromTheMap, TheResultOfARealFight) {
  PreparedWorld(server).monsters(4).fullTeam().set("exp", 45);
  goToMap();
  const auto drawnFrame = [this] {
    timespec start{}, end{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &start);
    app.frame();
    screen().draw(world());
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &end);
    // Sleeps after the second reading, so the pause is not part of the result.
    std::this_thread::sleep_for(std::chrono::milliseconds(33));
    return static_cast<double>(end.tv_sec - start.tv_sec) * 1e3 +
           static_cast<double>(end.tv_nsec - start.tv_nsec) / 1e6;
  };
  for (int frame = 0; frame < 30; ++frame) drawnFrame();
  meet();
  while (game().state.state == StateManager::STATE::BATTLE) drawnFrame();
  std::string slow;
  int frame = 0;
  for (; game().state.state == StateManager::STATE::RESULT; ++frame) {
    // Frames 89, 179 and so on press and release the back key to move the result on, because the
    // loop runs until the game leaves that state.
    if (frame % 90 == 89)
      for (const auto kind : {InputEvent::Kind::keyDown, InputEvent::Kind::keyUp})
        input().post({.kind = kind, .key = key::back});
    if (const double time = drawnFrame(); time > 16)
      slow += fmt::format(" {:.0f} ms (frame {})", time, frame);
  }
  fmt::print("{} frames, above 16 ms:{}\n", frame, slow.empty() ? " none" : slow);
}

}  // namespace

int main(int count, char** arguments) {
  // Takes GoogleTest's own options out of the arguments, so a single measurement can be chosen
  // with --gtest_filter.
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}
