#pragma once
#include "game/strengthen/sale/UIMonsterSell.h"

// Gathers monsters for a sale in bulk, by rarity and level, and hands them to the last question in place of
// the screen's own picks.
class UISellFilterDialog : public Component, public BackListener {
 public:
  std::vector<Ref<Button>> rareFilterButtons;   // for 1 to 3
  std::vector<Ref<Button>> levelFilterButtons;  // level 1 alone, every level
  Ref<Button> okButton;
  FIELDS(rareFilterButtons, levelFilterButtons, okButton)

  void Initialize(UIMonsterSell& monsterSell);
  void toggleRarity(int rarity);
  void chooseLevels(int button);
  void setSellFilter();
  void onBack();
  bool backPressed() override { return onBack(), true; }
  void operations(Operations& list) override {
    OPERATION(toggleRarity)
    OPERATION(chooseLevels)
    OPERATION(setSellFilter)
    OPERATION(onBack)
  }

 private:
  bool waitsForAnswer() const;
  void showChoice();

  Ref<UIMonsterSell> uiMonsterSell;
  SaleFilter filter_;
};
