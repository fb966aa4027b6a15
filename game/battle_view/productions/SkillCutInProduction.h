#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// The band that crosses the screen with the name of a member's skill.
class SkillCutInProduction : public Component {
 public:
  Ref<Skeleton> m_cutin;
  Ref<Text> m_skillNameText;
  FIELDS(m_cutin, m_skillNameText)

  static SkillCutInProduction* SkillCutInCreate(Object& parent);  // null when its template is missing
  // The band takes the colour of the member's element.
  void ProductionStart(const std::string& skillName, ACTOR_ATTRIBUTE element = ACTOR_ATTRIBUTE::NONE);

 protected:
  void lateFrame() override;
};

}  // namespace Orvane
