#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

// The part of a monster's page that the book shows instead of the monster's values: two cards, one with its
// story and one with its skills. The player slides from one to the other.
class UIMonsterDetailBook : public Component {
 public:
  enum BOOKSTATE { PROFILE, SKILL };

  Ref<Object> m_detailObject, m_bookObject, m_profileDetail, m_skillDetail;
  Ref<Object> m_passiveSkillContent, m_notAvailable, m_TouchArea;
  Ref<Text> m_profile_desc, m_skillName, m_skillDescription, m_skillLevel;
  FIELDS(m_detailObject, m_bookObject, m_profileDetail, m_skillDetail, m_passiveSkillContent, m_notAvailable,
         m_TouchArea, m_profile_desc, m_skillName, m_skillDescription, m_skillLevel)

  void LoadBookMonster(const std::string& monsterId);
  void SetAvailable(bool available) { m_notAvailable->setActive(!available); }
  void StateChangeAnimationEvent(bool next);  // true: the current card leaves to the left
  void StateChangeEvent();                    // the same without animation
  BOOKSTATE bookState() const { return bookState_; }
  void operations(Operations& list) override { OPERATION(StateChangeAnimationEvent) }

 private:
  void listenToFlicks();
  Object& card(BOOKSTATE state) const { return state == PROFILE ? *m_profileDetail : *m_skillDetail; }

  BOOKSTATE bookState_ = PROFILE;
  Tween slide_;
};

}  // namespace Orvane
