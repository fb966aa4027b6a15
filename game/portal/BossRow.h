#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/net/api/PortalBattleData.h"

class CharacterBoxScript;

namespace Orvane {

// A boss as a monster's cell, as large as its holder. Null when the master tables have no picture of it.
CharacterBoxScript* showBossIcon(Object& holder, const std::string& enemyId);

// A fight in a list: the boss, its life and time or how it ended, and below a part that folds away with who
// found it and where. The rescue list and the boss list put their own words into `note` and `place`.
class BossRow : public Component {
 public:
  using Detail = Net::Api::PortalBattleData::PortalBossDetail;
  static constexpr float MIN_HEIGHT = 128, MAX_HEIGHT = 204;

  Ref<Text> monsterName, monsterHp, timeCount, note, passageTime, userName, portalName, place, fightLabel,
      retryCost;
  Ref<Object> monsterIcon, userIcon, masterIcon, livePart, resultPart, win, lose, detailObj, arrowImage;
  Ref<Image> sosTypeIcon, hpFill;
  Ref<Slider> monsterHpBar;
  Ref<Button> fightButton;
  FIELDS(monsterName, monsterHp, timeCount, note, passageTime, userName, portalName, place, fightLabel,
         retryCost, monsterIcon, userIcon, masterIcon, livePart, resultPart, win, lose, detailObj, arrowImage,
         sosTypeIcon, hpFill, monsterHpBar, fightButton)

  void setData(const Detail& data);

  void onClickElement();
  void onClickFight();
  void onCLickParticipant();
  void operations(Operations& list) override {
    OPERATION(onClickElement)
    OPERATION(onClickFight)
    OPERATION(onCLickParticipant)
  }

 protected:
  void frame() override;

 private:
  void setBossParam();
  void setJoinParam();
  Step<> fight();

  Detail m_data;
  Tween fold_;
  bool m_isOpen = true;
};

}  // namespace Orvane
