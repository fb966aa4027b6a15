/*
 * Runs a scripted player against a server on virtual time and prints table rows of his progress.
 * The first argument chooses between fixed marks within some hours and a run of 28 days. Both ways
 * keep a copy of the diary from the previous row and subtract it from the present one, so most
 * counts of events belong to the interval, while levels and stocks are totals.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <spdlog/spdlog.h>

#include <span>

#include "bench/firsthour/Wanderer.h"
#include "game/base/Random.h"
#include "game/battle/BattleDataManager.h"
#include "game/core/GameManager.h"
#include "tests/ServerProgram.h"

// bench-firsthour [HOURS] [SEED]: what a newcomer has after some hours of play, on virtual time and with the
// real server.
// bench-firsthour days [SEED]: the same after four weeks with 15 fights and 3 portals a day.

namespace {

using namespace Orvane;

// 90 seconds become "1.5"; an event that has not happened is "never".
std::string minutes(std::optional<double> seconds) {
  return seconds ? fmt::format("{:.1f}", *seconds / 60) : "never";
}

// Prints the present state. Fights and idle time are counted since the previous line.
void printLine(const Wanderer& player, const Diary& before) {
  const Diary& diary = player.diary;
  const UserGameInfo& user = *game().user;
  std::vector<double> lengths;
  int lost = 0;
  // The diary only grows at its end, so its earlier size marks where the new fights begin.
  for (std::size_t i = before.fights.size(); i < diary.fights.size(); ++i) {
    lengths.push_back(diary.fights[i].length);
    lost += diary.fights[i].lost;
  }
  std::ranges::sort(lengths);
  // Needs the sorted list and a percent below 100. With 20 fights, 10, 50 and 90 pick the indices
  // 2, 10 and 18.
  const auto length = [&](std::size_t percent) {
    return lengths.empty() ? 0 : lengths[lengths.size() * percent / 100];
  };
  const auto heals = user.userItemInfo.find("501");
  // A separate object computes power and life from the selected deck, so no battle has to be
  // running.
  BattleDataManager team;
  team.SetInit(*user.userDeckInfo.getSelectDeck(), user.userMonsterInfo.monsterDic);
  fmt::print("| {:.0f} | {} | {} | {:.0f} | {} | {} ", player.now() / 60, user.level, user.monsterLevel,
             team.getDeckPower(), team.userData.maxHP, user.userMonsterInfo.monsterDic.size());
  fmt::print("| {} | {} | {} | {} ", user.money, user.userInfo.gamePurchase, heals ? heals->value : 0,
             diary.recruits);
  fmt::print("| {} | {:.0f}, {:.0f}, {:.0f} | {} | {} | {:.0f} |\n", lengths.size(), length(10), length(50),
             length(90), lost, diary.nests.size() - before.nests.size(), (diary.idle - before.idle) / 60);
  // Shows each row at once during a long run, even when the output goes to a pipe.
  std::fflush(stdout);
}

void playHours(Wanderer& player, double hours) {
  fmt::print(
      "| minutes | rank | enemies' level | team power | life | monsters | coins | diamonds | heals "
      "| recruits | fights | seconds: short, usual, long | lost | nests | minutes idle |\n");
  for (const double mark : {10, 20, 40, 60, 150, 300, 600, 1200}) {
    // Only whole marks are played: one hour gives rows at 10, 20, 40 and 60 minutes, and two hours
    // give the same, since the next mark is 150.
    if (mark > hours * 60) break;
    // Has to be a copy, because the player goes on writing to his diary.
    const Diary before = player.diary;
    player.playUntil(mark * 60);
    printLine(player, before);
  }
  fmt::print("minutes to the first fight {}, recruit {}, rank {}\n", minutes(player.diary.firstFight),
             minutes(player.diary.firstRecruit), minutes(player.diary.firstRankUp));
}

// Sorts its own copy. For an even count it takes the upper middle, so 1, 2, 3, 4 gives 3. An empty
// list throws, which is why the callers test for it first.
double median(std::vector<double> values) {
  std::ranges::sort(values);
  return values.at(values.size() / 2);
}

// The median length of victories, for each rarity.
std::string lengthsOf(std::span<const Diary::Fight> fights) {
  std::vector<std::string> usual;
  for (int rarity = 1; rarity <= 5; ++rarity) {
    std::vector<double> lengths;
    for (const Diary::Fight& fight : fights)
      if (fight.rarity == rarity && !fight.lost) lengths.push_back(fight.length);
    // The dash keeps the place of a rarity without victories, so the five figures stay in order.
    usual.push_back(lengths.empty() ? "-" : fmt::format("{:.0f}", median(lengths)));
  }
  return fmt::format("{}", fmt::join(usual, ", "));
}

// The median number of defeated enemies and the median time, for each difficulty.
std::string scoresOf(std::span<const Diary::Nest> nests) {
  std::vector<std::string> usual;
  for (int difficulty = 1; difficulty <= 3; ++difficulty) {
    std::vector<double> defeated, lengths;
    for (const Diary::Nest& nest : nests) {
      if (nest.difficulty != difficulty) continue;
      defeated.push_back(nest.defeated);
      lengths.push_back(nest.length);
    }
    // The two medians are taken separately and may come from different nests.
    usual.push_back(lengths.empty() ? "-" : fmt::format("{} in {:.0f}", median(defeated), median(lengths)));
  }
  return fmt::format("{}", fmt::join(usual, ", "));
}

// Victories and fights against each rarity that rare monsters can have.
std::string greatFights(const Diary& diary) {
  std::vector<std::string> counts;
  for (int rarity = 3; rarity <= 5; ++rarity) {
    // Counts the fights of this rarity with the given outcome; three victories and one defeat
    // print as "3 of 4".
    const auto count = [&](bool lost) {
      return std::ranges::count_if(diary.fights,
                                   [&](const auto& one) { return one.rarity == rarity && one.lost == lost; });
    };
    counts.push_back(fmt::format("★{} {} of {}", rarity, count(false), count(false) + count(true)));
  }
  return fmt::format("{}", fmt::join(counts, ", "));
}

// How many types of each rarity the player owns.
std::array<int, 5> kindsOwned() {
  std::array<int, 5> kinds{};
  // Rarity 1 goes to index 0. A rarity outside 1 to 5 throws instead of writing past the array.
  for (const auto& [key, monster] : game().user->userMonsterInfo.monsterDic) ++kinds.at(monster->rare - 1);
  return kinds;
}

void playWeeks(Wanderer& player) {
  fmt::print(
      "| day | rank | enemies' level | kinds met | owned | of ★1 to ★5 | coins | diamonds | lost "
      "| seconds against ★1 to ★5 | nests: enemies in seconds | new: met, owned |\n");
  Diary before;
  // The diary does not hold the size of the box, so it is remembered apart. Starting from zero,
  // the first row counts all monsters owned by then as new.
  std::size_t ownedBefore = 0;
  for (int day = 1; day <= 28; ++day) {
    player.playDay(15, 3);
    // Prints days 1 to 7 and then 14, 21 and 28. The copy below is skipped on the other days as
    // well, so a later row covers its whole week.
    if (day > 7 && day % 7 != 0) continue;
    const UserGameInfo& user = *game().user;
    // Taken after the day is played, because new fights can move the vector's storage.
    const auto fights = std::span(player.diary.fights).subspan(before.fights.size());
    const std::size_t met = player.diary.met.size(), owned = user.userMonsterInfo.monsterDic.size();
    fmt::print("| {} | {} | {} | {} | {} | {} | {} | {} ", day, user.level, user.monsterLevel, met, owned,
               fmt::join(kindsOwned(), ", "), user.money, user.userInfo.gamePurchase);
    fmt::print("| {} of {} | {} | {} | {}, {} |\n", std::ranges::count(fights, true, &Diary::Fight::lost),
               fights.size(), lengthsOf(fights),
               scoresOf(std::span(player.diary.nests).subspan(before.nests.size())), met - before.met.size(),
               owned - std::exchange(ownedBefore, owned));
    std::fflush(stdout);
    before = player.diary;
  }
  fmt::print("won against {}\n", greatFights(player.diary));
}

}  // namespace

int main(int count, char** arguments) {
  const std::string span = count > 1 ? arguments[1] : "1";
  // Keeps lesser log messages out of the table.
  spdlog::set_level(spdlog::level::err);
  // Created before the app, so it is destroyed after it and outlives its connections.
  const ServerProgram server;
  App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = "Stage";
  options.virtualTime = true;
  options.server = server.address();
  options.trust = server.trust();
  options.clockFile = server.clockFile();
  App app(options);
  app.frame();
  // A run without a given seed uses 1, so the client's random numbers start alike each time. This
  // comes before the player is made, whose constructor already plays frames.
  Random::seed(count > 2 ? std::stoull(arguments[2]) : 1);

  Wanderer player(app);
  // Fractions work: "0.5" stops after the mark at 20 minutes. Text that is not a number throws.
  span == "days" ? playWeeks(player) : playHours(player, std::stod(span));
}
