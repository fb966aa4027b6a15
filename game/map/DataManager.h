#pragma once
#include <cstdint>
#include <optional>

#include "game/base/DateTime.h"
#include "game/base/Engine.h"

namespace Orvane {

struct EnemyInfo;

// Decides when wild monsters, the rare monster and the nest appear on the map, and when wild monsters leave.
// The player's spawn list is the only record of what is on the map and since when.
class DataManager : public Component {
 public:
  class Monster {
   public:
    void SetCityId(std::uint32_t city) { nearestCityId_ = static_cast<int>(city); }  // 0: nothing spawns
    void SetRarePop(bool on) { enabledRarePop_ = on; }
    void SetNestPop(bool on) { enabledNestPop_ = on; }
    // Adds an enemy that is already on the map to the spawn list.
    static void addSpawnListNormalMonster(const EnemyInfo& enemy);

   private:
    friend class DataManager;
    void update();
    void updateMapMonsterTimeDate();
    static void RetrieveSpawnList();
    int spawnNormal(DateTime now) const;
    void spawnRare(DateTime now) const;
    static void spawnNest(DateTime now);

    std::optional<double> lastSpawnAt_;
    int nearestCityId_ = 0, totalSpawnCount_ = 0;
    bool isLoaded_ = false, enabledRarePop_ = false, enabledNestPop_ = false;
  };

  static inline Ref<DataManager> instance;
  static bool Running() { return instance && instance->isRunDataManager; }

  bool isRunDataManager = false;
  Monster monster;

 protected:
  void created() override { instance = this; }
  void frame() override;
};

}  // namespace Orvane
