#pragma once
#include "game/base/Engine.h"
#include "game/strengthen/Feeding.h"

// What follows a strengthening, one after the other: the production, the gauges, and the
// values before and after.
class UIStrengthening_Production : public Component {
 public:
  Ref<Object> animPoint;
  Ref<Object> _UIStrengtheningResult, _UIStrengtheningResultDetails;
  FIELDS(animPoint, _UIStrengtheningResult, _UIStrengtheningResultDetails)

  // Call it right after the object was created. Everything else follows by itself.
  void SetInit(Orvane::MonsterInfo info, std::vector<StrengthenItemData> itemlist,
               Orvane::MonsterInfo afterinfo);
  void ResultCreate();
  void ResultDetailCreate();
  // Change the levels that the gauges will show.
  void SetMonLevelData(int baselevel, int nextlevel, bool isMax) {
    monster_.set(baselevel, nextlevel, isMax);
  }
  void SetSkillLevelData(int baselevel, int nextlevel, bool isMax) {
    skill_.set(baselevel, nextlevel, isMax);
  }

 private:
  void AnimStart();

  std::vector<StrengthenItemData> useItemList_;
  Orvane::MonsterInfo beforeMonster_, afterMonster_;
  LevelGain monster_, skill_;
};
