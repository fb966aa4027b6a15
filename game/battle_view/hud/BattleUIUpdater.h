#pragma once
#include <functional>

#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "game/battle_view/BattleUpdateManager.h"
#include "game/battle_view/hud/HitPointMeter.h"

namespace Orvane {

// The displays and controls of a battle: the party's life, the heal button, the switches for automatic skills
// and heals, coins, time and counters. It contains no rules.
class BattleUIUpdater : public Y_BattleBase {
 public:
  using onComplate = std::function<void()>;

  Ref<CanvasGroup> group;
  Ref<Text> _UserHitPointText;
  Ref<HitPointMeter> _UserHitPoint;
  Ref<Object> _MoneyCounter, _DPSObject, _TimeObject, _KillCountObject, _HealItemCountBox;
  Ref<Text> _DPSText, _TimeText, _KillCountText, _CoinText, _HealItemCount, _HhealItemNonText;
  Ref<Button> _HealItem;
  Ref<Image> _HealItemIcon, _FadeImage;
  Ref<Toggle> _AutoSkillButton, _AutoHealButton;
  Ref<Dropdown> _DropDownMenu;
  FIELDS(group, _UserHitPointText, _UserHitPoint, _MoneyCounter, _DPSObject, _TimeObject, _KillCountObject,
         _HealItemCountBox, _DPSText, _TimeText, _KillCountText, _CoinText, _HealItemCount, _HhealItemNonText,
         _HealItem, _HealItemIcon, _FadeImage, _AutoSkillButton, _AutoHealButton, _DropDownMenu)

  void SetInit();
  // These functions show the current values of the battle's data.
  void UserLifeUpdate();
  void UserLifeMaxUpdate();       // after members have grown
  void UserLife_BattleRestart();  // shows the current life as the maximum
  void HealItemValueUpdate();
  void SKillCountUpdate();

  void DPSUpdate(int dps) { _DPSText->text = std::to_string(dps); }
  void CoinTextUpdate(int count);  // adds to the number that is shown
  void BattleTimeUpdate(float seconds);
  void BattleTextAnimStart();  // marks the time red for the last seconds
  void lock(bool locked = true);

  // Fades the battle in from black, or out to black.
  void FadeAnimStart(bool fadeIn, onComplate callback, float seconds = 1);

 private:
  void InitUserLifeBar();
  void initAutoSystem();
  void SetInitHealButton();

  int maxUserHp_ = 0;  // as shown
  int coinTextCount_ = 0;
  bool hurry_ = false;
};

}  // namespace Orvane
