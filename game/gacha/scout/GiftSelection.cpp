/*
 * Lets the player put gifts on plates for one offer and take them back. A tap changes the counts
 * in `usedGiftInfo_`, and `refresh` then derives the buttons, plates, balloon and rates from them.
 * `SetInit` must come before the first tap, because `chosen` throws while `usedGiftInfo_` is
 * empty.
 */
#include "game/gacha/scout/GiftSelection.h"

#include "game/audio_fx/BattleSoundProduction.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"

namespace Orvane {

COMPONENT(GiftContainer)
COMPONENT(GiftPlate)
COMPONENT(GiftSelection)

void GiftContainer::show(const UsedGiftInfo::Gift& gift, bool forDiamondsToo) {
  constexpr Color white, grey{0.78f, 0.78f, 0.78f, 0.6f}, red{1, 0.24f, 0.24f, 1};
  // With a stock of 2 and 3 chosen the difference is -1, and the text shows ×0.
  const int left = std::max(gift.stock - gift.chosen, 0);
  const bool usable = left > 0 || forDiamondsToo;
  m_containerButton->interactable = usable;
  m_giftImage->sprite = game().GetTextureSet().GetItemIcon_ID(gift.itemID);
  m_giftImage->color = usable ? white : grey;
  m_numText->text = "×" + std::to_string(left);
  m_numText->color = usable ? white : red;
}

void GiftPlate::show(const UsedGiftInfo::Gift& gift) {
  // An empty plate has no button to tap, which is why the removal in `created` needs no check of
  // its own.
  _giftButton->object().setActive(gift.chosen > 0);
  m_giftImage->sprite = game().GetTextureSet().GetItemIcon_ID(gift.itemID);
  m_numText->text = "×" + std::to_string(gift.chosen);
  const char* animation = gift.chosen > 0 ? "on_plate" : "off_plate";
  // `refresh` calls this for each plate after a tap, so a plate whose animation stays the same
  // must not start it again.
  if (_ItemFrame->current() != animation) _ItemFrame->play(animation, true);
}

void GiftPlate::AddAnimation() {
  Object& gift = m_giftImage->object();
  // Quick taps would otherwise leave two tweens writing the same scale.
  cancelTweens(gift);
  // Starts 1.35 wide and 0.65 high and returns to 1 by 1. `outBack` overshoots, so the gift is
  // briefly narrow and tall before it rests.
  tween(gift, 0.35f, 0, 0.25f, [&gift](float squashed) {
    gift.setScale({1 + squashed, 1 - squashed});
  }).ease(Ease::outBack);
}

void GiftSelection::created() {
  for (const GiftGrade grade : {COMMON, RARE, SUPERARE, CHARISMASTAR}) {
    m_containers.at(grade)->m_containerButton->onClick.add([this, grade] {
      if (chosen().GiftADDCheck(grade)) UpdateUsedItem(grade, true);
    });
    m_stands.at(grade)->_giftButton->onClick.add([this, grade] { UpdateUsedItem(grade, false); });
    // The resting places, taken before `placeStands` moves a plate. It reads them by index, so the
    // grades here must come in the order of `m_stands`.
    standsPosX_.push_back(m_stands[grade]->object().localPosition().x);
  }
  _InitButton->onClick.add([this] { SelectInit(); });
}

void GiftSelection::SetInit(const UsedGiftInfo& attempt) {
  usedGiftInfo_ = attempt;
  _SuccessRateMeter->BaseDataSetInit(attempt.baseRate(), attempt.getUserRankPicUpRate());
  _DiaCountText->text = std::to_string(game().user->userInfo.gamePurchase);
  // `AnimationCollect` has left the plates together at x 0 after an earlier offer.
  placeStands(1);
  refresh();
}

void GiftSelection::UpdateUsedItem(GiftGrade grade, bool isADD) {
  if (isADD) {
    BattleSoundProduction::SE_GIFT_ADD();
    usedGiftInfo_->ADDUsedItem(grade);
  } else {
    BattleSoundProduction::SE_GIFT_REMOVE();
    usedGiftInfo_->RemoveUsedItem(grade);
  }
  m_stands[grade]->AddAnimation();
  refresh();
}

void GiftSelection::SelectInit() {
  BattleSoundProduction::SE_Button_Cancel();
  usedGiftInfo_->ClaerUsedItem();
  refresh();
}

void GiftSelection::refresh() {
  const UsedGiftInfo& gifts = chosen();
  for (const GiftGrade grade : {COMMON, RARE, SUPERARE, CHARISMASTAR}) {
    m_containers[grade]->show(gifts.gift(grade), grade == CHARISMASTAR);
    m_stands[grade]->show(gifts.gift(grade));
  }
  // Also true with a stock of 0 and nothing chosen, as the first gift would already need diamonds.
  _DiaBalloon->setActive(gifts.gift(CHARISMASTAR).chosen >= gifts.gift(CHARISMASTAR).stock);
  _ScoutButton->interactable = gifts.GiftCountCheck() > 0;
  _PushRemoveObject->setActive(gifts.GiftCountCheck() > 0);
  _SuccessRateMeter->SetSuccessRate(gifts.successRate());
  _EscapeRateText->text = SuccessRateMeter::percentText(gifts.escapeRate());
}

Tween GiftSelection::AnimationCollect() {
  _PushRemoveObject->setActive(false);
  return tween(object(), 1, 0, 0.4f, [this](float spread) { placeStands(spread); }).ease(Ease::inExpo);
}

// Scales the distance from x 0: a plate resting at -120 stands at -60 with a spread of 0.5. The
// height stays.
void GiftSelection::placeStands(float spread) {
  for (std::size_t i = 0; i < m_stands.size(); ++i) {
    Object& plate = m_stands[i]->object();
    plate.setLocalPosition({standsPosX_[i] * spread, plate.localPosition().y});
  }
}

}  // namespace Orvane
