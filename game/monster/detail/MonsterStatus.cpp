/*
 * Fills the cards of a monster's page and folds the two skill cards open and shut. show() writes
 * the plain values, then the level and the active skill, whose needed experience comes from the
 * master tables. SwitchLevelSkillInfo() starts a tween that calls unfold() at each step. unfolded_
 * holds the share reached so far, and unfold() adds only the difference to it to sizes and
 * positions.
 */
#include "game/monster/detail/MonsterStatus.h"

#include "game/audio_fx/SoundManager.h"
#include "game/base/Numbers.h"
#include "game/core/GameManager.h"

namespace Orvane {

COMPONENT(MonsterStatus)

namespace {

// A `whole` of 0 stands for a missing table row or a last level and gives an empty bar. The result
// is not limited to 1.
float share(int part, int whole) {
  return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 0;
}

}  // namespace

void MonsterStatus::show(const MonsterInfo& monster, bool owned) {
  m_hp->text = std::to_string(monster.hp);
  m_attack->text = std::to_string(monster.attack);
  m_defence->text = std::to_string(monster.defence);
  m_speed->text = shortDecimal(monster.speed);
  showLevel(monster);
  showActiveSkill(monster, owned);
}

void MonsterStatus::showLevel(const MonsterInfo& monster) {
  const bool grown = monster.level >= monster.levelMax;
  const auto* row = game().master.getMonsterLevelup(monster.growType, monster.rare, monster.level);
  // Without a row, `need` is 0: below the last level the bar is then empty and the remaining
  // experience reads 0.
  const int need = row ? row->exp : 0;
  m_level->text = grown ? "MAX" : std::to_string(monster.level);
  m_level->color = grown ? Color{1, 0.7529412f, 0, 1} : paletteColor("ink");
  m_level->outline = grown ? 0.12f : 0;  // gold without an outline is hard to read
  m_maxlevel->text = "（最大Lv." + std::to_string(monster.levelMax) + "）";
  // With 300 needed and 120 gained, this shows 180 and the bar stands at 0.4.
  m_nextexp->text = std::to_string(std::max(0, need - monster.exp));
  m_expBar->set(grown ? 1 : share(monster.exp, need));
  m_label_nextexp->setActive(!grown);
  m_nextexp->object().setActive(!grown);
  m_nextexp_maxLvText->setActive(grown);
}

void MonsterStatus::showActiveSkill(const MonsterInfo& monster, bool owned) {
  const MasterActiveSkillInfo* skill = game().master.getActiveSkillInfo(monster.activeSkillID);
  // The texts of the skill keep what they held before.
  if (!skill) return;
  const int level = owned ? monster.activeSkillLevel : 1, exp = owned ? monster.activeSkillExp : 0;
  const int last = game().master.getActiveSkillMAXLevel(skill->skillID);
  const auto* row = game().master.getActiveSkillExpInfo(skill->expTableID, level);
  // At the last level nothing more is needed, so the percentage is left blank and the bar is
  // empty.
  const int need = row && level < last ? row->needExp : 0;
  m_skillName->text = skill->name;
  m_skillDescription->text = skill->desc;
  m_skillLevel->text = std::to_string(level) + "/" + std::to_string(last);
  // The product is taken in 64 bits so that it cannot overflow. The division rounds down: 199 of
  // 200 shows 99%.
  m_skillExp->text = need > 0 ? std::to_string(std::int64_t{exp} * 100 / need) + "%" : "";
  m_skillLvExpBar->set(share(exp, need));
}

void MonsterStatus::SwitchLevelSkillInfo() {
  if (unfolding_.running()) return;
  playSE(tapSound);
  unfolding_ = tween(object(), unfolded_, unfolded_ > 0.5f ? 0 : 1, 0.12f, [this](float v) { unfold(v); });
}

// Unfolds the skill cards by `share`, from 0 to 1. The lower end of the column stays where it is.
void MonsterStatus::unfold(float share) {
  // The change since the last step, negative while folding. Going from 0.25 to 0.5 with a content
  // 200 high makes its card 50 higher. The content must keep its height while unfolded, or folding
  // would not take back exactly what was added.
  const float more = share - std::exchange(unfolded_, share);
  float risen = 0;
  for (const auto& [card, content] :
       {std::pair(m_activeSkillBG, m_activeSkillDesc), std::pair(m_levelSkillBG, m_skillIcons_OneLine)}) {
    content->setActive(share > 0);
    content->setScale({1, share});
    card->setSize(card->size() + Vec2{0, content->size().y * more});
    risen += content->size().y * more;
  }
  // Moved by the growth of both cards together.
  for (const Ref<Object>& above : pushed) above->setLocalPosition(above->localPosition() + Vec2{0, risen});
  shrunk->setScale(1 - 0.38f * share);
  m_levelSkillArrow->setAngle(180 * share);
}

}  // namespace Orvane
