#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/base/DateTime.h"
#include "game/data/EnemyInfo.h"

namespace Orvane {

// What the map has spawned around the player, so that it is still there after a restart.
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
  bool isStartSpawn = false;  // cool times are set; nothing spawns before
  DateTime lastSpawnTime = minimumDate;
  bool isRareSpawn = false;  // a rare monster is out
  DateTime rareLastTime = minimumDate;
  double rareSpawnCoolTime = 0;  // minutes
  bool isRareEvent = false;
  bool isNestSpawn = false;
  DateTime nestLastTime = minimumDate;
  double nestSpawnCoolTime = 0;
  bool isNestEvent = false;

  // Sets the times up, from which on the map may spawn.
  void init(DateTime start, DateTime rareStart, DateTime nestStart);
  // After a battle: the next of its kind comes a day, or ten minutes, later.
  void resetRareCoolTime(DateTime end);
  void resetNestCoolTime(DateTime end);
  bool addMapSpawn(MapSpawnInfo spawn);
  void addMapSpawn(const EnemyInfo& enemy);        // only its id
  bool removeMapSpawn(const EnemyInfo& enemy);     // false when it is not in the list
  void removeMapSpawn(const MapSpawnInfo& spawn);  // one of this list
  void removeAllMapSpawn() { mapSpawns.clear(); }
  void initAllMapSpawn() { *this = {}; }
  int countMapSpawn() const;

  // The first of its kind, or null. Good until the list changes.
  MapSpawnInfo* getMapSpawnInfo(const std::string& actorGuid);
  MapSpawnInfo* getMapSpawnInfoRare();
  MapSpawnInfo* getMapSpawnInfoNest();

  // The enemy to put back on the map; nothing for a nest, and for one that the master tables no longer have.
  static std::optional<EnemyInfo> createEnemyInfo(const MapSpawnInfo& spawn);
  // Leaves one nest and one rare monster at most, and no nest to a beginner. True when a nest was lost by it.
  bool repair(int playerLevel);

  FIELDS(mapSpawns, isStartSpawn, lastSpawnTime, isRareSpawn, rareLastTime, rareSpawnCoolTime, isRareEvent,
         isNestSpawn, nestLastTime, nestSpawnCoolTime, isNestEvent)
};

}  // namespace Orvane
