#pragma once

#include <filesystem>
#include <mutex>
#include <random>
#include <string>

#include "server/world/Clock.h"
#include "server/world/Gazetteer.h"
#include "server/world/Growth.h"
#include "server/world/Guesses.h"
#include "server/world/Masters.h"
#include "server/world/Neighbour.h"
#include "server/world/Store.h"
#include "server/world/Sweep.h"
#include "server/world/Table.h"

// All that the rules work on. One call at a time holds the lock: each takes a fraction of a millisecond, and
// no rule ever has to think about another one running beside it.
class World {
 public:
  struct Settings {
    std::filesystem::path state;  // the one file that holds it
    std::filesystem::path data;   // the folder that the content build makes
    Clock clock;
    std::uint64_t seed = std::random_device()();
  };

  explicit World(const Settings& settings);

  std::mutex lock;
  Store store;
  Sweep sweep;
  Clock clock;
  std::mt19937_64 dice;
  Guesses guesses;  // at transfer passwords
  Masters masters;
  Growth growth;
  Table newcomer;            // what a new account has
  Table drops;               // what may be found where
  Table itemSets;            // what is in the sets that shops sell
  Table portalFunctions;     // what players can do at which portals
  Gazetteer gazetteer;       // the words that portals are named with
  Table gachaBoxes;          // the prizes of box gachas
  Table gachaRates;          // how likely each rarity is, by group of gachas
  std::string secret;        // signs what the server has to recognise later
  std::string assetVersion;  // of the asset bundles, "0" when there are none

  std::vector<Neighbour> neighbours;  // the server's own players
};
