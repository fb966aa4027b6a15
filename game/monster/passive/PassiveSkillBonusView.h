#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

// The dialog that tells by how much the passive skills raise all monsters, those of one element or those of
// one race. From there the list of all bonuses opens, and leads back to it.
class PassiveSkillBonusView : public Component {
 public:
  enum BONUS_TYPE { ATTRIBUTE, RACE, OTHER };

  // `closed` runs once: when the player is through with it, or when it can't be shown.
  static void open(std::function<void()> closed);

  std::vector<Ref<Button>> m_bonusTypeButtons;  // other, attribute, race
  Ref<Object> m_otherParam, m_categoryParamAttribute, m_categoryParamRace;
  Ref<Object> m_categoryParam;
  FIELDS(m_bonusTypeButtons, m_otherParam, m_categoryParamAttribute, m_categoryParamRace, m_categoryParam)

  void changeType(BONUS_TYPE type);
  void viewALL();
  void operations(Operations& list) override { OPERATION(viewALL) }

 protected:
  void started() override;

 private:
  std::function<void()> closed_;
};

}  // namespace Orvane
