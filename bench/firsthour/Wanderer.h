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

// What a player has experienced so far. Times are in seconds of play.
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
  std::vector<Fight> fights;  // fights on the map
  std::set<std::string> met;  // the types of monsters fought on the map
  std::vector<Nest> nests;
  int recruits = 0;
  double idle = 0;  // time with nothing on the map to walk to
};

// A scripted newcomer. He walks to a rare monster or else to the nearest one, taps three times a second, uses
// skills and heals, and tries to recruit every monster that he does not have. After ten minutes he also draws
// gachas, feeds his team and enters nests, with the three difficulties in turn. He plays map, fights, scouts
// and results by touch; for the menus he only sends their calls. He ignores bosses, radars, skill items and
// the better tickets, so a real player gets more.
class Wanderer {
 public:
  explicit Wanderer(Orvane::App& app);

  void playUntil(double seconds);
  // Takes the login bonus, trophies and presents, checks in, fights, shops, and sleeps until the same time
  // tomorrow.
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
