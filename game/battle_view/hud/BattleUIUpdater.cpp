/*
 * Sets up the battle screen's displays and controls in SetInit, then refreshes single displays as
 * callers ask for it. Life, heal items and kills are read from battle(), while the shown maximum
 * of life and the coin total are kept here. The controls act in the other direction: the toggles
 * and the selector write straight into the battle's automatic settings, and the heal button calls
 * the battle. SetInit has to run only once, because it adds listeners and adds the party's coins
 * to the total.
 */
#include "game/battle_view/hud/BattleUIUpdater.h"

#include <fmt/core.h>

#include "game/battle_view/MapBattleManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"

namespace Orvane {
namespace {

constexpr int healConditions[] = {80, 60, 40, 20};  // in the order of the selector's options
constexpr int selectorOrder = 60;

bool owns(ITEMTYPE kind) { return game().user->userItemInfo.checkHaveItemType(static_cast<int>(kind)); }

// Enlarges the object for a moment, to draw attention to a change.
void pop(Object& object, float size) {
  // An earlier pop would otherwise go on changing the scale.
  cancelTweens(object);
  object.setScale(size);
  scaleTo(object, 1, 0.25f).ease(Ease::outQuad);
}

}  // namespace

COMPONENT(BattleUIUpdater)

void BattleUIUpdater::SetInit() {
  const BATTLEMODE mode = battle().nowBattleMode();
  _TimeObject->setActive(mode != BATTLEMODE::MAPBATTLE);
  _MoneyCounter->setActive(mode != BATTLEMODE::PORTALBATTLE && battle()._UserTapAction);
  _KillCountObject->setActive(mode == BATTLEMODE::WAVEBATTLE);
  _DPSObject->setActive(owns(ITEMTYPE::DPSMETER));
  InitUserLifeBar();
  SKillCountUpdate();
  CoinTextUpdate(battle().party().coin);
  initAutoSystem();
  SetInitHealButton();
}

void BattleUIUpdater::InitUserLifeBar() {
  // The meter jumps to its value here; the call below then stores the maximum, which
  // UserLifeUpdate needs for the text.
  _UserHitPoint->SetInit(battle().party().maxHP, battle().party().hp);
  UserLifeMaxUpdate();
}

void BattleUIUpdater::initAutoSystem() {
  BattleAutoSystemManager& aids = battle().autoSystem;
  const auto bind = [this](Toggle& toggle, ITEMTYPE item, bool& setting) {
    toggle.object().setActive(owns(item));
    toggle.setSilently(setting);
    // The listener keeps a reference to the setting, so a change goes directly into the battle's
    // own data.
    toggle.onChanged.add(*this, [this, &setting](bool on) {
      battle().sound.SE_Button_Tap();
      setting = on;
    });
  };
  bind(*_AutoSkillButton, ITEMTYPE::AUTOSKILLER, aids.autoSkill);
  bind(*_AutoHealButton, ITEMTYPE::AUTOHEALER, aids.autoHeal);

  // A threshold that is not in the selector is replaced by the first one, so that the selector shows what the
  // party really does.
  const int option =
      static_cast<int>(std::ranges::find(healConditions, aids.healCondition) - healConditions) % 4;
  // For 50 the search ends at index 4, and 4 % 4 is 0, so 80 is written back. For 40 the index is
  // 2 and the value stays.
  aids.healCondition = healConditions[option];
  _DropDownMenu->object().setActive(owns(ITEMTYPE::AUTOHEALER));
  _DropDownMenu->layer = "Battle";
  _DropDownMenu->order = selectorOrder;
  _DropDownMenu->setSilently(option);
  _DropDownMenu->onChanged.add(*this, [&aids](int chosen) { aids.healCondition = healConditions[chosen]; });
}

void BattleUIUpdater::SetInitHealButton() {
  _HealItemIcon->sprite = game().GetTextureSet().GetItemIcon_ID(battle().party().healItemID);
  const bool hasItem = static_cast<bool>(_HealItemIcon->sprite);
  _HealItemIcon->setEnabled(hasItem);
  _HealItemCountBox->setActive(hasItem);
  _HhealItemNonText->setEnabled(!hasItem);
  _HealItem->onClick.add(*this, [this] { battle().UsedHealItem(); });
  belongingsReplaced.add(*this, [this] { HealItemValueUpdate(); });
  HealItemValueUpdate();
}

void BattleUIUpdater::UserLifeUpdate() {
  const int shown = std::min(battle().party().hp, maxUserHp_);
  const std::string life = fmt::format("{}/{}", shown, maxUserHp_);
  // exchange gives back the old text, so the number pops only when it has changed.
  if (std::exchange(_UserHitPointText->text, life) != life) pop(_UserHitPointText->object(), 1.2f);
  _UserHitPoint->moveTo(maxUserHp_, shown);
}

void BattleUIUpdater::UserLifeMaxUpdate() {
  maxUserHp_ = battle().party().maxHP;
  UserLifeUpdate();
}

void BattleUIUpdater::UserLife_BattleRestart() {
  maxUserHp_ = battle().party().hp;
  // This passes the new maximum to the meter. It must come before HP_Recover, which fills the
  // meter up to the maximum it already has.
  UserLifeUpdate();
  _UserHitPoint->HP_Recover();
}

void BattleUIUpdater::HealItemValueUpdate() {
  const int left = std::max(battle().party().getNowItemValue(), 0);
  _HealItemCount->text = fmt::format("{:04}", left);
  _HealItem->interactable = left > 0;
}

void BattleUIUpdater::SKillCountUpdate() {
  _KillCountText->text = std::to_string(std::min(battle().session().progress.deletedEnemy, 9999));
  pop(_KillCountText->object(), 1.6f);
}

void BattleUIUpdater::CoinTextUpdate(int count) {
  _CoinText->text = std::to_string(coinTextCount_ += count);
  pop(_CoinText->object(), 1.2f);
}

void BattleUIUpdater::BattleTimeUpdate(float seconds) {
  const auto left = static_cast<int>(std::ceil(seconds));
  // Rounded up, 59.2 seconds show as 01:00 and 0.3 as 00:01, so 00:00 does not appear while time
  // is left. From -1 downwards dashes are shown.
  _TimeText->text = left < 0 ? "--:--" : fmt::format("{:02}:{:02}", left / 60, left % 60);
  if (hurry_) pop(*_TimeObject, 1.15f);
}

void BattleUIUpdater::BattleTextAnimStart() {
  _TimeText->color = engine::Color::rgba(0xC0271BFF);
  hurry_ = true;
}

void BattleUIUpdater::lock(bool locked) {
  group->interactable = !locked;
  _DropDownMenu->close();
}

void BattleUIUpdater::FadeAnimStart(bool fadeIn, onComplate callback, float seconds) {
  Image& fade = *_FadeImage;
  cancelTweens(fade.object());
  fade.setEnabled(true);
  // The fade starts from the current alpha, so one that interrupts another does not jump.
  tween(fade.object(), fade.color.a, fadeIn ? 0 : 1, seconds, [&fade](float alpha) { fade.color.a = alpha; })
      .ease(Ease::outQuad)
      .then([&fade, fadeIn, callback = std::move(callback)] {
        // A clear image is switched off; a black one stays to cover the battle.
        fade.setEnabled(!fadeIn);
        if (callback) callback();
      });
}

}  // namespace Orvane
