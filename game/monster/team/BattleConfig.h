#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/ui/widgets/LongPress.h"
#include "game/ui/widgets/ToggleSwitchBase.h"

// The content of a dialog: the automatic skills and heals of one team. It changes a copy of the team and
// passes the copy to the callback at the end.
class BattleConfig : public Component {
 public:
  using OnEndCallBack = std::function<void(bool updateFlag, const Orvane::DeckInfo& deckinfo)>;

  Ref<ToggleSwitchBase> m_autoSkill, m_autoHeal;
  Ref<Object> m_blockAutoSkill, m_blockAutoHeal;  // cover a switch when the player lacks its item
  std::vector<Ref<Button>> m_thresholds;          // 20, 40, 60 and 80 per cent
  Ref<Text> m_setItemName, m_setItemDesc;
  Ref<Object> m_setItemIconParent, m_setIconNow, m_selectFrame;
  Ref<Object> m_maskRect, m_scrollRect;  // the visible window of the row of items, and the row itself
  Ref<Image> m_prevImage, m_nextImage;
  Ref<LongPressEventCallButton> m_prevLong, m_nextLong;
  FIELDS(m_autoSkill, m_autoHeal, m_blockAutoSkill, m_blockAutoHeal, m_thresholds, m_setItemName,
         m_setItemDesc, m_setItemIconParent, m_setIconNow, m_selectFrame, m_maskRect, m_scrollRect,
         m_prevImage, m_nextImage, m_prevLong, m_nextLong)

  void Init(const Orvane::DeckInfo& deckInfo);  // call it once
  void SetCallBack(OnEndCallBack callback) { callback_ = std::move(callback); }
  void endCallEvent();

 protected:
  void frame() override;

 private:
  struct BattleConfigParam {
    explicit BattleConfigParam(const Orvane::DeckInfo& team = {});
    bool AutoSkillFlag, AutoHealFlag;
    Orvane::RecoveryUseCondition ThresholdType;
    std::string ItemID;
    friend bool operator==(const BattleConfigParam&, const BattleConfigParam&) = default;
  };
  void setThresholdButton();
  void showThreshold();
  void addItem(const std::string& id);
  void showItem(Object& inRow);
  float hiddenWidth() const;
  void scroll(float by);

  OnEndCallBack callback_;
  BattleConfigParam originParam_;
  Orvane::DeckInfo deckInfo_;
};
