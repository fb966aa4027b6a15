#pragma once
#include <functional>
#include <string>

#include "game/battle_view/productions/MonsterNameAppearance.h"
#include "game/battle_view/productions/ProductionBattle.h"

namespace Orvane {

// The productions that frame a battle: the enemy's entry with its name, its exit, and the words at the start
// and the end. Added to the battle's object, it loads each once and plays it as often as it is asked.
class BattleProductionManager : public Component {
 public:
  using Call = std::function<void()>;
  using CHARACTER_TYPE = ProductionBattleCharacter::CHARACTER_TYPE;
  using APPEAR_TYPE = ProductionBattleEnemyPopOut::APPEAR_TYPE;

  bool isInitialized() const { return awaited_ == 0; }  // a load that failed has answered, too

  // Prepares the name plate that the next entry shows.
  void SetMonsterNameProduction(Object& parent, const std::string& name,
                                MonsterNameAppearance::MONSTER_FRIEND_TYPE type);
  // Both are false, and don't call back, when their production is missing: the caller goes on by itself.
  bool StartProduction(Object& parent, CHARACTER_TYPE type, int sortingOrder, Call callback);
  bool StartProduction(Object& parent, APPEAR_TYPE type, int sortingOrder_Front, int sortingOrder_Back,
                       Ref<Object> enemyObject, Ref<Object> enemyHPObject, Call callback);

 protected:
  void created() override;

 private:
  template <class Production>
  void load(const char* asset, Ref<Production>& into);
  void startText(Ref<Object> parent, Call callback);

  Ref<ProductionBattleEnemyPopOut> m_enemyPopOut;
  Ref<ProductionBattleCharacter> m_character;
  Ref<MonsterNameAppearance> m_nameAppearance;
  bool entering_ = false;  // falls when the battle ends during its first entry: it then does not begin
  int awaited_ = 0;
};

}  // namespace Orvane
