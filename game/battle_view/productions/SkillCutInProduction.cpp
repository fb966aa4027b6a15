/*
 * Plays a skill's cut-in with two skeletons, one for the emblem and one for the aura, and keeps
 * the name text attached to a bone. ProductionStart can be called again on the same object, since
 * it resets both skeletons and hides the object at the end.
 */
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
  static constexpr std::array colours = {"sky", "fire", "cold", "wind", "light", "dark"};
  const auto kind = static_cast<std::size_t>(element);
  if (!skillName.empty()) m_skillNameText->text = skillName;
  // A pause left over from the previous run would keep both time scales at 0 and freeze the new
  // one.
  ResumeProduction();
  object().setActive(true);
  m_skillNameText->object().setActive(false);
  m_cutin->reset();
  const std::string look = "element" + std::to_string(kind);
  // Slots that have an attachment for this element switch to it; the others keep theirs. Element 2
  // looks for element2 and colours the aura cold.
  for (const auto& slot : m_cutin->data().slots)
    if (slot.find(look) >= 0) m_cutin->attach(slot.name, look);
  m_cutin->play("skill_cutin", false);
  m_cutin->on(Skeleton::Moment::event, [this](const Skeleton::Signal& signal) {
    // The name shows from character_come until the next event of another kind.
    m_skillNameText->object().setActive(signal.event == "character_come");
  });
  m_cutin->on(Skeleton::Moment::end, [this](const auto&) { object().setActive(false); });
  m_aura->reset();
  m_aura->color = paletteColor(colours.at(kind));
  m_aura->play("skill_aura", false);
  playSE("SE-21GACHA_DISPLAY");
}

void SkillCutInProduction::PauseProduction() {
  // A hidden cut-in cannot be paused, so the flag is not set with nothing to freeze.
  if (!active()) return;
  isPaused_ = true;
  m_cutin->timeScale = m_aura->timeScale = 0;
}

void SkillCutInProduction::ResumeProduction() {
  if (std::exchange(isPaused_, false)) m_cutin->timeScale = m_aura->timeScale = 1;
}

// Runs late in the frame so that the text follows the bone; without the bone it stays where it
// was.
void SkillCutInProduction::lateFrame() {
  if (const auto place = m_cutin->boneWorld("name")) m_skillNameText->object().setWorldPosition(*place);
}

}  // namespace Orvane
