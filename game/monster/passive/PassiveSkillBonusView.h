#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

// The dialog that shows how much the passive skills raise the values of all monsters, of one element or of
// one race. A button leads to the list of all bonuses, and from there back to this dialog.
class PassiveSkillBonusView : public Component {
 public:
  enum BONUS_TYPE { ATTRIBUTE, RACE, OTHER };

  // `closed` runs once: when the player closes the dialog or the list, or when the dialog cannot be shown.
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
