/*
 * Rates teams of five by letting them fight simulated battles and prints the findings as rows of a
 * Markdown table. printBestTeams chooses the trials, printBest improves a team step by step, reach
 * turns a team into a number by bisecting the enemy's level, and wins plays a single fight. They
 * share the global game(): reach has to install the team with makePlayer before wins sets up the
 * enemy.
 */
#include "bench/battle/BestTeams.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace Orvane {
namespace {

// Indexed by the numeric value of ACTOR_ATTRIBUTE, so the order has to follow that enum.
constexpr const char* elements[] = {"", "火", "水", "木", "光", "闇"};
constexpr int highestEnemyLevel = 120, tries = 24;

struct Trial {
  int highestRarity, level, skillLevel;  // of the team
  std::string enemy;
  std::optional<ACTOR_ATTRIBUTE> element;  // replaces the enemy's own element
};

bool wins(const Trial& trial, int enemyLevel, int seed) {
  // Seeding before the fight gives each team the same random sequence for the same try, which
  // makes teams comparable.
  Random::seed(static_cast<std::uint64_t>(seed));
  game().user->monsterLevel = enemyLevel;
  game().battle->battleMode = BATTLEMODE::MAPBATTLE;
  game().battle->setNowMaster("", trial.enemy, 1, 0, false, 1, 1);
  Fight fight(false, trial.element);
  while (fight.step()) {
  }
  // step() ends with false for a victory and a defeat alike, so the number of beaten enemies
  // decides.
  return fight.defeated() > 0;
}

// The highest level at which the team beats the enemy, averaged over several tries.
double reach(const Team& team, const Trial& trial) {
  makePlayer(team, trial.level, trial.skillLevel);
  int sum = 0;
  for (int seed = 0; seed < tries; ++seed) {
    int won = 0, lost = highestEnemyLevel + 1;
    // Keeps `won` as a level that counts as beaten and `lost` as one that does not, assuming that
    // lower levels are easier. From 0 and 121 it tries 60, then 90 after a win or 30 after a
    // defeat. A team that beats nothing ends at 0, one that beats everything at 120.
    while (lost - won > 1) {
      const int level = (won + lost) / 2;
      (wins(trial, level, seed) ? won : lost) = level;
    }
    sum += won;
  }
  return static_cast<double>(sum) / tries;
}

// Exchanges one member at a time for as long as the result improves, so a still better team may exist.
void printBest(const Trial& trial, const std::string& against) {
  const auto kinds = kindsUpTo(trial.highestRarity);
  Team best;
  // The climb starts from the first five kinds, so the table must hold at least five up to this
  // rarity.
  std::copy_n(kinds.begin(), best.size(), best.begin());
  double farthest = reach(best, trial);
  // exchange returns the former result and stores the present one, so the loop ends after a full
  // round without a gain. The -1 lets the first round run even if the starting team reaches 0.
  for (double before = -1; std::exchange(before, farthest) < farthest;) {
    for (std::size_t place = 0; place < best.size(); ++place) {
      for (const MonsterInfo* kind : kinds) {
        if (std::ranges::count(best, kind) > 0) continue;
        Team team = best;
        team[place] = kind;
        // Only a strictly better team is taken, so ties can't keep the search going. It replaces
        // `best` at once, and the remaining candidates are tried against it.
        if (const double far = reach(team, trial); far > farthest) best = team, farthest = far;
      }
    }
  }
  std::ranges::sort(best, {},
                    [](const MonsterInfo* kind) { return std::pair(kind->attribute, -kind->rare); });
  std::vector<std::string> names;
  for (const MonsterInfo* kind : best)
    names.push_back(
        fmt::format("{}{} {}", elements[static_cast<int>(kind->attribute)], kind->rare, kind->name));
  fmt::print("| ★{}, {} | {} | {:.0f} | {} |\n", trial.highestRarity, trial.level, against, farthest,
             fmt::join(names, ", "));
  std::fflush(stdout);
}

}  // namespace

// The pointers lead into the master table itself, so they hold only as long as its rows stay in
// place.
std::vector<const MonsterInfo*> kindsUpTo(int rarity) {
  std::vector<const MonsterInfo*> kinds;
  for (const auto& [id, kind] : *game().master.dicMonster)
    if (kind.rare <= rarity) kinds.push_back(&kind);
  return kinds;
}

void printBestTeams() {
  fmt::print("| team: up to, level | against | beats level | the best five found |\n");
  const std::string middling = "11000104";
  for (Trial trial : {Trial{3, 20, 3, middling}, Trial{5, 50, 8, middling}}) {
    for (int element = 1; element <= 5; ++element) {
      trial.element = static_cast<ACTOR_ATTRIBUTE>(element);
      printBest(trial, elements[element]);
    }
  }
  // These trials leave `element` empty, so the enemy keeps its own.
  for (const char* great : {"11001104", "11001202"})
    for (const int level : {10, 25, 40})
      printBest({2, level, 10, great}, "★5 " + game().master.getEnemyInfo(great)->name);
}

}  // namespace Orvane
