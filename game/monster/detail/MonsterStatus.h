#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/data/MonsterInfo.h"

namespace Orvane {

// The cards of a monster's page: one with level and values, and two with the skills, which unfold upwards.
class MonsterStatus : public Component {
 public:
  Ref<Text> m_level, m_maxlevel, m_nextexp, m_hp, m_attack, m_defence, m_speed;
  Ref<Object> m_label_nextexp, m_nextexp_maxLvText;
  Ref<Slider> m_expBar, m_skillLvExpBar;
  Ref<Text> m_skillName, m_skillDescription, m_skillLevel, m_skillExp;
  Ref<Object> m_PassiveSkillContent, m_levelSkillArrow;
  Ref<Object> m_activeSkillBG, m_levelSkillBG;  // these cards grow by the height of the next two objects
  Ref<Object> m_activeSkillDesc, m_skillIcons_OneLine;
  std::vector<Ref<Object>> pushed;  // objects above the cards, moved up when the cards unfold
  Ref<Object> shrunk;               // the figure, which gets smaller meanwhile
  FIELDS(m_level, m_maxlevel, m_nextexp, m_hp, m_attack, m_defence, m_speed, m_label_nextexp,
         m_nextexp_maxLvText, m_expBar, m_skillLvExpBar, m_skillName, m_skillDescription, m_skillLevel,
         m_skillExp, m_PassiveSkillContent, m_levelSkillArrow, m_activeSkillBG, m_levelSkillBG,
         m_activeSkillDesc, m_skillIcons_OneLine, pushed, shrunk)

  void show(const MonsterInfo& monster, bool owned);
  void SwitchLevelSkillInfo();
  void operations(Operations& list) override { OPERATION(SwitchLevelSkillInfo) }

 private:
  void showLevel(const MonsterInfo& monster);
  void showActiveSkill(const MonsterInfo& monster, bool owned);
  void unfold(float share);

  float unfolded_ = 0;
  Tween unfolding_;
};

}  // namespace Orvane
