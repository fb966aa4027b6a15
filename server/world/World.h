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

// Everything that the rules work with. Only one call at a time holds the lock. A call takes a fraction of a
// millisecond, and so no rule has to consider other rules running at the same time.
class World {
 public:
  struct Settings {
    std::filesystem::path state;  // the SQLite file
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
  Guesses guesses;  // attempts at transfer passwords
  Masters masters;
  Growth growth;
  Table newcomer;            // what a new account owns
  Table drops;               // which items can be found where
  Table itemSets;            // the contents of the sets that shops sell
  Table portalFunctions;     // what players can do at which portals
  Gazetteer gazetteer;       // the words that make the names of portals
  Table gachaBoxes;          // the prizes of box gachas
  Table gachaRates;          // the probability of each rarity, by group of gachas
  std::string secret;        // signs data that the server must recognise later
  std::string assetVersion;  // version of the asset bundles, "0" when there are none

  std::vector<Neighbour> neighbours;  // the server's own players
};
