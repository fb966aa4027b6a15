#pragma once
#include <array>
#include <optional>
#include <vector>

#include "game/base/Engine.h"
#include "game/battle/ActiveSkillManager.h"
#include "game/battle_view/effects/BuffIconBase.h"

namespace Orvane {

// Shows icons for the running buffs: attack, defence and speed above each member, and one for the player's
// taps. They follow the battle's data each frame. The template is "Prefabs/NewBattle/Effect/BuffIcons".
class BattleBuffIconManager : public Component {
 public:
  std::vector<Ref<Object>> m_armys;  // a member's three icons, in the order of BuffType
  Ref<BuffIconBase> m_tapBuffIcon;
  FIELDS(m_armys, m_tapBuffIcon)

  // `skills` must outlive this object.
  void Init(const ActiveSkillManager& skills, const DeckMonsters& members);
  void SetDeckBuffIconParents(const std::vector<Ref<Object>>& iconPoints);  // by the member's place
  void SetPlayerBuffIconParent(Object& parent);

 protected:
  void frame() override;

 private:
  void checkMember(int place, ACTOR_ATTRIBUTE element, ActiveSkillManager::BuffType type);

  const ActiveSkillManager* activeSkillManager_ = nullptr;
  std::array<std::optional<ACTOR_ATTRIBUTE>, 5> typeInfo_;  // nothing for an empty place
};

}  // namespace Orvane
