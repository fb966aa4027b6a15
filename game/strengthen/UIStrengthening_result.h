#pragma once
#include "game/strengthen/GrowthPlate.h"

// Shows the gained experience of one level gauge. The gauge fills once for each level gained.
class ExpReplay : public Component {
 public:
  Ref<Slider> gauge;
  Ref<Text> level;
  Ref<Image> levelUp;  // a picture that rises and fades at each new level
  float animSpd = 1;   // seconds to fill the gauge once
  FIELDS(gauge, level, levelUp, animSpd)

  void start(const LevelGain& gain);
  void skip();
  bool ended() const { return !replay_.running(); }

 private:
  Step<> replay(LevelProgress before);
  Tween fill(float from, float to, float seconds);
  void flash(int reached);

  LevelProgress after_;
  Routine replay_;
};

// The gauges for the monster's level and its skill's level, which run at the same time.
class UIStrengthening_result : public Component, public BackListener {
 public:
  Ref<ExpReplay> monster, skill;
  FIELDS(monster, skill)

  void SetInit(const LevelGain& ofMonster, const LevelGain& ofSkill, std::function<void()> done);
  void SkipButtonEvent();
  bool backPressed() override { return SkipButtonEvent(), true; }
  void operations(Operations& list) override { OPERATION(SkipButtonEvent) }

 protected:
  void frame() override;

 private:
  std::function<void()> done_;
};

// The last page: the monster's values before and after. Both buttons lead back to the strengthening screen:
// _NextButton with this monster chosen, _BackButton without.
class UIStrengthening_resultDetails : public Component, public BackListener {
 public:
  Ref<GrowthPlate> plate;
  Ref<Button> _NextButton, _BackButton;
  FIELDS(plate, _NextButton, _BackButton)

  void SetInit(const Orvane::MonsterInfo& targetInfo, const Orvane::MonsterInfo& afterMonster);
  bool backPressed() override;
};
