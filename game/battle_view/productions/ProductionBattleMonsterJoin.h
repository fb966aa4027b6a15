#pragma once
#include <string>

#include "game/battle_view/productions/ProductionBattle.h"

namespace Orvane {

// A monster joins the player, before a backdrop of light, and stays until somebody takes it all away. No battle
// shows it at present: scout time has a show of its own.
class ProductionBattleMonsterJoin : public ProductionBattleBase {
 public:
  Ref<Skeleton> m_productionBG;
  std::string m_layername = "Front";  // of the monster
  FIELDS_OF(ProductionBattleBase, m_productionBG, m_layername)

  // Answers on a later frame; with null when its template is missing.
  static void create(std::function<void(ProductionBattleMonsterJoin*)> callback);
  void Init(const std::string& monsterID);  // nothing for one that the master tables lack
  void setDestoryCallBack(Call callback) { m_call_destory = std::move(callback); }
  void Destroy();

 private:
  void GetComplete();
  void reveal();

  Ref<Object> m_skeleton;
  Call m_call_destory;
};

}  // namespace Orvane
