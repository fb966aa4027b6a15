/*
 * Keeps unsent reports as one list in the preferences. Each change loads the list, alters it and
 * writes it back, so nothing is held in memory between calls.
 */
#include "game/battle/BattleReport.h"

#include "engine/platform/Preferences.h"
#include "game/data/player/PlayerPrefsController.h"

namespace Orvane {
namespace {

constexpr const char* key = "BattleReports";
constexpr int serverRemembers = 20;  // not more than `answersKept` in server/rules/Battles.cpp

}  // namespace

KeptReports KeptReports::load() {
  return PlayerPrefsController::load<KeptReports>(key).value_or(KeptReports());
}

void KeptReports::save() const {
  if (reports.empty())
    engine::Preferences::current().erase(key);
  else
    PlayerPrefsController::save(key, *this);
  engine::Preferences::current().flush();
}

void KeptReports::add(const BattleReport& report) {
  KeptReports kept = load();
  kept.reports.push_back({report, 0});
  kept.save();
}

void KeptReports::noteAnswer() {
  KeptReports kept = load();
  if (kept.reports.empty()) return;
  for (Kept& one : kept.reports) ++one.answeredSince;
  // The count has already been raised here: a report that had seen 19 answers reaches 20 with this
  // one and is deleted.
  std::erase_if(kept.reports, [](const Kept& one) { return one.answeredSince >= serverRemembers; });
  kept.save();
}

}  // namespace Orvane
