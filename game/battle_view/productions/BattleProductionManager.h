#pragma once
#include <functional>
#include <string>

#include "game/battle_view/productions/MonsterNameAppearance.h"
#include "game/battle_view/productions/ProductionBattle.h"

namespace Orvane {

// Plays the productions of a battle: the enemy's entrance with its name, its exit, and the words at the start
// and the end. It is added to the battle's object and loads each production once.
class BattleProductionManager : public Component {
 public:
  using Call = std::function<void()>;
  using CHARACTER_TYPE = ProductionBattleCharacter::CHARACTER_TYPE;
  using APPEAR_TYPE = ProductionBattleEnemyPopOut::APPEAR_TYPE;

  bool isInitialized() const { return awaited_ == 0; }  // failed loads count as finished

  // Prepares the name plate that the next entry shows.
  void SetMonsterNameProduction(Object& parent, const std::string& name,
                                MonsterNameAppearance::MONSTER_FRIEND_TYPE type);
  // Both return false and never call back when their production is missing. The caller then
  // continues on its own.
  bool StartProduction(Object& parent, CHARACTER_TYPE type, int sortingOrder, Call callback);
  bool StartProduction(Object& parent, APPEAR_TYPE type, int sortingOrder_Front, int sortingOrder_Back,
                       Ref<Object> enemyObject, Ref<Object> enemyHPObject, Call callback);

 protected:
  void created() override;

 private:
  template <class Production>
  void load(const char* asset, Ref<Production>& into);
  void startText(Ref<Object> parent, Call callback);

  Ref<ProductionBattleEnemyPopOut> enemyPopOut_;
  Ref<ProductionBattleCharacter> character_;
  Ref<MonsterNameAppearance> nameAppearance_;
  bool entering_ = false;  // cleared when the battle ends during an enemy's first entrance
  int awaited_ = 0;
};

}  // namespace Orvane
