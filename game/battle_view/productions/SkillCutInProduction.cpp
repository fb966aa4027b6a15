#include "game/battle_view/productions/SkillCutInProduction.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(SkillCutInProduction)

SkillCutInProduction* SkillCutInProduction::SkillCutInCreate(Object& parent) {
  const Template cutIn = LoadManager::load("Prefabs/Battle/ProductionEffect/SkillCutIn");
  if (!cutIn) return nullptr;
  Object& made = cutIn.instantiate(&parent, false);
  made.setWorldPosition({0, 90});
  return &made.get<SkillCutInProduction>();
}

void SkillCutInProduction::ProductionStart(const std::string& skillName, ACTOR_ATTRIBUTE element) {
  if (!skillName.empty()) m_skillNameText->text = skillName;
  object().setActive(true);
  m_skillNameText->object().setActive(false);
  m_cutin->reset();
  const std::string look = "element" + std::to_string(static_cast<int>(element));
  m_cutin->attach("band", look);
  m_cutin->attach("emblem", look);
  m_cutin->play("skill_cutin", false);
  m_cutin->on(Skeleton::Moment::event, [this](const Skeleton::Signal& signal) {
    m_skillNameText->object().setActive(signal.event == "character_come");
  });
  m_cutin->on(Skeleton::Moment::end, [this](const auto&) { object().setActive(false); });
  playSE("SE-21GACHA_DISPLAY");
}

void SkillCutInProduction::lateFrame() {
  if (const auto place = m_cutin->boneWorld("name")) m_skillNameText->object().setWorldPosition(*place);
}

}  // namespace Orvane
