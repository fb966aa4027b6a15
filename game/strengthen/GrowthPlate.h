#pragma once
#include "engine/ui/Slider.h"
#include "game/strengthen/Feeding.h"
#include "game/ui/icons/CharacterBoxScript.h"

// One value before and after a strengthening, and the difference if the template has a text for it.
class GrowthRow : public Component {
 public:
  Ref<Text> before, after, plus;
  engine::Color _BeforeColor, _AfterColor;  // colours of the new value: unchanged, changed
  FIELDS(before, after, plus, _BeforeColor, _AfterColor)

  void show(double from, double to, bool changed);
};

// The experience within the level as it is now, and behind it a second bar for the experience after the
// strengthening.
class GrowthGauge : public Component {
 public:
  Ref<Slider> now, then;
  Ref<Text> text;
  Ref<Object> label;  // the label of `text`
  FIELDS(now, then, text, label)

  void show(LevelProgress before, LevelProgress after, std::string rest);
  void hideText();
};

// A monster before and after a strengthening: its levels, its values, and the experience
// up to the next levels.
class GrowthPlate : public Component {
 public:
  Ref<CharacterBoxScript> cell;
  Ref<Text> _MonsterName;
  Ref<GrowthRow> level, skill, hp, attack, defence, speed;
  Ref<GrowthGauge> levelGauge, skillGauge;
  FIELDS(cell, _MonsterName, level, skill, hp, attack, defence, speed, levelGauge, skillGauge)

  void show(const Orvane::MonsterInfo& before, const Orvane::MonsterInfo& after);
};
