#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/net/api/PortalBattleData.h"

class CharacterBoxScript;

namespace Orvane {

class FightList;

// Shows a boss as a monster cell of the holder's size. Returns null when the master tables have no picture of
// it.
CharacterBoxScript* showBossIcon(Object& holder, const std::string& enemyId);

// A row for one fight: the boss, its life and remaining time or the result, and a part that can be folded,
// with the place and the player who found the boss. The list formats the times and adds its own details.
class BossRow : public Component {
 public:
  using Detail = Net::Api::PortalBattleData::PortalBossDetail;
  static constexpr float MIN_HEIGHT = 120, MAX_HEIGHT = 200;

  Ref<Text> monsterName, monsterHp, timeCount, note, passageTime, userName, portalName, place, fightLabel,
      retryCost;
  Ref<Object> monsterIcon, userIcon, masterIcon, livePart, resultPart, win, lose, detailObj, arrowImage,
      description;  // a button on the picture, which the list switches on
  Ref<Image> sosTypeIcon, joinTypeIcon, hpFill, m_noteSign;
  Ref<Slider> monsterHpBar;
  Ref<Button> fightButton;
  FIELDS(monsterName, monsterHp, timeCount, note, passageTime, userName, portalName, place, fightLabel,
         retryCost, monsterIcon, userIcon, masterIcon, livePart, resultPart, win, lose, detailObj, arrowImage,
         description, sosTypeIcon, joinTypeIcon, hpFill, m_noteSign, monsterHpBar, fightButton)

  void setData(const Detail& data, const FightList& list);
  void setNote(const char* icon, const std::string& text);  // shown beside the time
  CharacterBoxScript* icon() const { return icon_.get(); }  // null without a picture

  void onClickElement();
  void onClickFight();
  void onClickDescription();
  void onCLickParticipant();
  void operations(Operations& list) override {
    OPERATION(onClickElement)
    OPERATION(onClickFight)
    OPERATION(onClickDescription)
    OPERATION(onCLickParticipant)
  }

 protected:
  void frame() override;

 private:
  void setBossParam();
  void setJoinParam();
  Step<> fight();

  Detail data_;
  Ref<const FightList> list_;
  Ref<CharacterBoxScript> icon_;
  Tween fold_;
  bool isOpen_ = true;
};

}  // namespace Orvane
