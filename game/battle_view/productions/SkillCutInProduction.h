#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// Announces a member's skill: its element's emblem strikes, and a band crosses the screen with the name.
class SkillCutInProduction : public Component {
 public:
  Ref<Skeleton> m_cutin, m_aura;  // what shines behind the emblem
  Ref<Text> m_skillNameText;
  FIELDS(m_cutin, m_aura, m_skillNameText)

  static SkillCutInProduction* SkillCutInCreate(Object& parent);  // null when its template is missing
  // All of it takes the look of the member's element.
  void ProductionStart(const std::string& skillName, ACTOR_ATTRIBUTE element = ACTOR_ATTRIBUTE::NONE);

  // Freeze and go on. The game does not stop a cut-in at present.
  void PauseProduction();
  void ResumeProduction();
  bool IsPause() const { return isPause; }

 protected:
  void lateFrame() override;

 private:
  bool isPause = false;
};

}  // namespace Orvane
