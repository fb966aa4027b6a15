#pragma once
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/ui/ScriptedPlayer.h"
#include "game/scenes/App.h"

namespace Orvane {
class ActorDetector;
class MapBattleManager;
class ScoutTimeManager;
}  // namespace Orvane

// What a player has met with so far. Times are seconds of play.
struct Diary {
  struct Fight {
    double length;
    bool lost;
    int rarity;
  };
  struct Nest {
    int difficulty, defeated;
    double length;
  };
  std::optional<double> firstFight, firstRecruit, firstRankUp;
  std::vector<Fight> fights;  // on the map
  std::set<std::string> met;  // the kinds that he has fought there
  std::vector<Nest> nests;
  int recruits = 0;
  double idle = 0;  // with nothing on the map to walk to
};

// A newcomer who plays by himself: he walks to the rare or else the nearest monster, taps three times a second, uses skills and heals, and courts every monster that he does not have. After the first ten minutes he also draws, feeds his team and enters nests, the three difficulties in turn. Map, fights, scout time and results he plays by touch; for what the menus do he sends their calls. Bosses, radars, skill items and the better tickets he leaves alone, so a real player has more than he.
class Wanderer {
 public:
  explicit Wanderer(Orvane::App& app);

  void playUntil(double seconds);
  // Takes login bonus, trophies and presents, checks in, fights, shops, and sleeps until the same hour tomorrow.
  void playDay(std::size_t fights, int portals);
  double now() const;
  Diary diary;

 private:
  void playWhile(const std::function<bool()>& goesOn);
  void act();
  void fight(Orvane::MapBattleManager& battle);
  void court(Orvane::ScoutTimeManager& scout);
  void roam();
  void lookAfterTeam();
  void shop();
  void draw();
  void formTeam();
  void feedTeam();
  void collect(int portals);
  void pass(double seconds);
  bool tap(const char* path);
  bool isNewcomer() const { return now() < 600; }
  template <class Call, class... Arguments>
  typename Call::Response ask(const Arguments&... arguments);

  Orvane::App& app_;
  engine::ScriptedPlayer hands_;
  double began_ = 0, lastOnMap_ = 0;
  std::optional<double> fightBegan_;
  bool teamIsDue_ = false;
};
