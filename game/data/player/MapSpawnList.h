#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/base/DateTime.h"
#include "game/data/EnemyInfo.h"

namespace Orvane {

// The monsters and nests around the player on the map. The list is saved, so that they are still
// there after a restart. All its times are Japan's.
class MapSpawnList {
 public:
  // One wild monster, rare monster or nest.
  struct MapSpawnInfo {
    std::string m_actorGuid;  // empty for a nest
    bool m_bEnable = false;
    double m_lat = 0, m_lng = 0;
    std::string m_enemyID = "0";  // "0" for a nest
    int m_monsterLevel = 1;
    int m_popType = 0;  // POPTYPE
    int m_decisionValue = 0;
    bool m_bRare = false;
    int m_platoonGroup = 0, m_roundGroup = 0;
    DateTime m_spawnTime = minimumDate;
    double m_appearTime = 0;  // minutes

    bool isNest() const;
    bool isRareMonster() const;

    FIELDS(m_actorGuid, m_bEnable, m_lat, m_lng, m_enemyID, m_monsterLevel, m_popType, m_decisionValue,
           m_bRare, m_platoonGroup, m_roundGroup, m_spawnTime, m_appearTime)
  };

  std::vector<MapSpawnInfo> mapSpawns;
  bool isStartSpawn = false;  // init was called; nothing spawns before
  DateTime lastSpawnTime = minimumDate;
  bool isRareSpawn = false;  // a rare monster is on the map
  DateTime rareLastTime = minimumDate;
  double rareSpawnCoolTime = 0;  // minutes
  bool isRareEvent = false;
  bool isNestSpawn = false;
  DateTime nestLastTime = minimumDate;
  double nestSpawnCoolTime = 0;
  bool isNestEvent = false;

  // Starts the spawning. The parameters are the times of the last monster, rare monster and nest.
  void init(DateTime start, DateTime rareStart, DateTime nestStart);
  // Call them after a battle: the next rare monster comes a day later, the next nest ten minutes later.
  void resetRareCoolTime(DateTime end);
  void resetNestCoolTime(DateTime end);
  bool addMapSpawn(MapSpawnInfo spawn);
  void addMapSpawn(const EnemyInfo& enemy);        // stores only the enemy's id
  bool removeMapSpawn(const EnemyInfo& enemy);     // false when it is not in the list
  void removeMapSpawn(const MapSpawnInfo& spawn);  // `spawn` must be in this list
  void removeAllMapSpawn() { mapSpawns.clear(); }
  void initAllMapSpawn() { *this = {}; }
  int countMapSpawn() const;

  // The first entry of its kind, or null. The pointer is valid until the list changes.
  MapSpawnInfo* getMapSpawnInfo(const std::string& actorGuid);
  MapSpawnInfo* getMapSpawnInfoRare();
  MapSpawnInfo* getMapSpawnInfoNest();

  // Creates the enemy of an entry again, to put it back on the map. Nothing for a nest, or when the master
  // tables no longer have the enemy.
  static std::optional<EnemyInfo> createEnemyInfo(const MapSpawnInfo& spawn);
  // Repairs a loaded list: keeps at most one nest and one rare monster, and no nest for a beginner. True when
  // a beginner's nest was removed, or when the nest is missing although there should be one.
  bool repair(int playerLevel);

  FIELDS(mapSpawns, isStartSpawn, lastSpawnTime, isRareSpawn, rareLastTime, rareSpawnCoolTime, isRareEvent,
         isNestSpawn, nestLastTime, nestSpawnCoolTime, isNestEvent)
};

}  // namespace Orvane
