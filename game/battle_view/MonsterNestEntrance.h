#pragma once
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

class ActorDetector;

// The content of the dialog before a nest battle: difficulty, time limit, the player's record for these two,
// and the choice of the team.
class MonsterNestEntrance : public Component {
 public:
  // Opens the dialog for a nest that was tapped. When it closes without a battle, the player
  // can use the map again.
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
