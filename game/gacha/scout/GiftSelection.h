#pragma once
#include <optional>
#include <vector>

#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Control.h"
#include "game/gacha/scout/SuccessRateMeter.h"
#include "game/gacha/scout/UsedGiftInfo.h"

namespace Orvane {

// The button of one gift, with how many are left.
class GiftContainer : public Component {
 public:
  Ref<Button> m_containerButton;
  Ref<Image> m_giftImage;
  Ref<Text> m_numText;
  FIELDS(m_containerButton, m_giftImage, m_numText)

  void show(const UsedGiftInfo::Gift& gift, bool forDiamondsToo);
};

// A plate in front of the enemy with the chosen gifts of one kind. A tap takes one gift back.
class GiftPlate : public Component {
 public:
  Ref<Skeleton> _ItemFrame;
  Ref<Button> _giftButton;
  Ref<Image> m_giftImage;
  Ref<Text> m_numText;
  FIELDS(_ItemFrame, _giftButton, m_giftImage, m_numText)

  void show(const UsedGiftInfo::Gift& gift);
  void AddAnimation();
};

// The choice of gifts for an offer. After every tap everything is shown again from `usedGiftInfo_`.
class GiftSelection : public Component {
 public:
  std::vector<Ref<GiftContainer>> m_containers;  // by grade
  std::vector<Ref<GiftPlate>> m_stands;
  Ref<SuccessRateMeter> _SuccessRateMeter;
  Ref<Text> _EscapeRateText, _DiaCountText;
  Ref<Object> _DiaBalloon, _PushRemoveObject;
  Ref<Button> _ScoutButton, _InitButton;
  FIELDS(m_containers, m_stands, _SuccessRateMeter, _EscapeRateText, _DiaCountText, _DiaBalloon,
         _PushRemoveObject, _ScoutButton, _InitButton)

  void SetInit(const UsedGiftInfo& attempt);
  const UsedGiftInfo& chosen() const { return usedGiftInfo_.value(); }
  Tween AnimationCollect();  // the plates slide together

 protected:
  void created() override;

 private:
  void UpdateUsedItem(GiftGrade grade, bool isADD);
  void SelectInit();
  void placeStands(float spread);
  void refresh();

  std::optional<UsedGiftInfo> usedGiftInfo_;
  std::vector<float> standsPosX_;
};

}  // namespace Orvane
