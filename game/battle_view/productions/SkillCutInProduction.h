#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// Announces a member's skill: the emblem of its element appears, and a band with the skill's
// name crosses the screen.
class SkillCutInProduction : public Component {
 public:
  Ref<Skeleton> m_cutin, m_aura;  // m_aura shines behind the emblem
  Ref<Text> m_skillNameText;
  FIELDS(m_cutin, m_aura, m_skillNameText)

  static SkillCutInProduction* SkillCutInCreate(Object& parent);  // null when its template is missing
  // Shows the cut-in in the colour of the member's element.
  void ProductionStart(const std::string& skillName, ACTOR_ATTRIBUTE element = ACTOR_ATTRIBUTE::NONE);

  // Freeze the animation and continue it.
  void PauseProduction();
  void ResumeProduction();
  bool IsPause() const { return isPaused_; }

 protected:
  void lateFrame() override;

 private:
  bool isPaused_ = false;
};

}  // namespace Orvane
