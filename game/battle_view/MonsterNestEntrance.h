#pragma once
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

class ActorDetector;

// The body of the dialog before a nest: difficulty, time limit, the record of both, and the team to take.
class MonsterNestEntrance : public Component {
 public:
  // For a nest that was tapped. The map is the player's again when the dialog closes without a battle.
  static void Create(ActorDetector& acterDetector);
  static void open(const Template& body, Ref<ActorDetector> nest);

  Ref<Text> recordCountText, timeText;
  Ref<Button> levelPrevButton, levelNextButton, timePrevButton, timeNextButton;
  std::vector<Ref<Object>> levelTextList;  // by difficulty
  Ref<Object> teamPoint;
  FIELDS(recordCountText, timeText, levelPrevButton, levelNextButton, timePrevButton, timeNextButton,
         levelTextList, teamPoint)

 protected:
  void started() override;

 private:
  void change(int levels, int times);
  void initUI();
};

}  // namespace Orvane
