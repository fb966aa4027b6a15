/*
 * Shows a monster's state before and after a strengthening as pairs of numbers and as experience
 * bars. GrowthPlate::show compares the two states and passes each row its values and each gauge
 * its progress; the rows and gauges only display them.
 */
#include "game/strengthen/GrowthPlate.h"

#include <fmt/format.h>

#include <cmath>

COMPONENT(GrowthRow)
COMPONENT(GrowthGauge)
COMPONENT(GrowthPlate)

namespace {

// With two decimals at most.
std::string number(double value) { return fmt::format("{:.10g}", std::round(value * 100) / 100); }

}  // namespace

void GrowthRow::show(double from, double to, bool changed) {
  before->text = number(from);
  after->text = number(to);
  after->color = changed ? _AfterColor : _BeforeColor;
  // The text for the difference is optional in the template.
  if (!plus) return;
  plus->text = "(+" + number(to - from) + ")";
  plus->color = after->color;
}

void GrowthGauge::show(LevelProgress before, LevelProgress after, std::string rest) {
  // Experience from an earlier level has no place on the new level's scale. Going from 30 of 60 to
  // 20 of 100 one level higher empties the first bar and sets the second to 0.2.
  now->set(after.level == before.level ? before.share() : 0);
  then->set(after.share());
  text->text = after.isMax() ? "0" : std::move(rest);
}

void GrowthGauge::hideText() {
  text->object().setActive(false);
  label->setActive(false);
}

void GrowthPlate::show(const Orvane::MonsterInfo& before, const Orvane::MonsterInfo& after) {
  cell->SetInit("", before, true, MonsterBoxManager::ReinMonster, false);
  cell->TextSet("", false);
  cell->takeNoTouches();
  _MonsterName->text = before.name;

  // One flag serves all values because they change only with the level; the skill is compared on
  // its own.
  const bool grown = after.level != before.level;
  level->show(before.level, after.level, grown);
  skill->show(before.activeSkillLevel, after.activeSkillLevel,
              after.activeSkillLevel != before.activeSkillLevel);
  hp->show(before.hp, after.hp, grown);
  attack->show(before.attack, after.attack, grown);
  defence->show(before.defence, after.defence, grown);
  speed->show(static_cast<double>(before.speed), static_cast<double>(after.speed), grown);

  const LevelProgress own = LevelProgress::of(after, true), ofSkill = LevelProgress::of(after, false);
  // At 20 of 100 this gauge shows the missing 80, while the skill gauge shows "20/100".
  levelGauge->show(LevelProgress::of(before, true), own, std::to_string(own.need - own.exp));
  skillGauge->show(LevelProgress::of(before, false), ofSkill,
                   fmt::format("{}/{}", ofSkill.exp, ofSkill.need));
}
