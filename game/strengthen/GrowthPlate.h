#pragma once
#include "engine/ui/Slider.h"
#include "game/strengthen/Feeding.h"
#include "game/ui/icons/CharacterBoxScript.h"

// One value before and after, with the difference if the template has a place for it.
class GrowthRow : public Component {
 public:
  Ref<Text> before, after, plus;
  engine::Color _BeforeColor, _AfterColor;  // of the new value: as it was, changed
  FIELDS(before, after, plus, _BeforeColor, _AfterColor)

  void show(double from, double to, bool changed);
};

// The experience that a monster has in its level, and behind it what it will have.
class GrowthGauge : public Component {
 public:
  Ref<Slider> now, then;
  Ref<Text> text;
  Ref<Object> label;  // of the text
  FIELDS(now, then, text, label)

  void show(Standing before, Standing after, std::string rest);
  void hideText();
};

// A monster before and after a strengthening: its levels, its stats, and how far it is to the next levels.
class GrowthPlate : public Component {
 public:
  Ref<CharacterBoxScript> cell;
  Ref<Text> _MonsterName;
  Ref<GrowthRow> level, skill, hp, attack, defence, speed;
  Ref<GrowthGauge> levelGauge, skillGauge;
  FIELDS(cell, _MonsterName, level, skill, hp, attack, defence, speed, levelGauge, skillGauge)

  void show(const Orvane::MonsterInfo& before, const Orvane::MonsterInfo& after);
};
