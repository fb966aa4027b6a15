#pragma once
#include "game/base/Engine.h"
#include "game/strengthen/Feeding.h"

// What follows a strengthening, one after the other: the show, the gauges, the values before and after.
class UIStrengthening_Production : public Component {
 public:
  Ref<Object> animPoint;
  Ref<Object> _UIStrengtheningResult, _UIStrengtheningResultDetails;
  FIELDS(animPoint, _UIStrengtheningResult, _UIStrengtheningResultDetails)

  // Right after it was made; it goes on by itself.
  void SetInit(Orvane::MonsterInfo info, std::vector<StrengthenItemData> itemlist,
               Orvane::MonsterInfo afterinfo);
  void ResultCreate();
  void ResultDetailCreate();
  // Other levels for the gauges to replay, before they do. Nobody uses them at present.
  void SetMonLevelData(int baselevel, int nextlevel, bool isMax) {
    monster_.set(baselevel, nextlevel, isMax);
  }
  void SetSkillLevelData(int baselevel, int nextlevel, bool isMax) {
    skill_.set(baselevel, nextlevel, isMax);
  }

 private:
  void AnimStart();

  std::vector<StrengthenItemData> _UseItemList;
  Orvane::MonsterInfo _TempInfo, _AfterMonser;
  Climb monster_, skill_;
};
