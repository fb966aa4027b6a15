#pragma once
#include <string>

#include "game/battle_view/productions/ProductionBattle.h"

namespace Orvane {

// Shows a monster that joins the player, in front of a bright background, until Destroy is called. The game
// does not use it at present: scout time has its own production.
class ProductionBattleMonsterJoin : public ProductionBattleBase {
 public:
  Ref<Skeleton> m_productionBG;
  std::string m_layername = "Front";  // sorting layer of the monster
  FIELDS_OF(ProductionBattleBase, m_productionBG, m_layername)

  // Calls back on a later frame, with null when the template is missing.
  static void create(std::function<void(ProductionBattleMonsterJoin*)> callback);
  void Init(const std::string& monsterID);  // shows nothing for an unknown monster

 private:
  void GetComplete();
  void reveal();

  Ref<Object> figure_;
};

}  // namespace Orvane
