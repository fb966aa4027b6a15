#pragma once
#include "game/strengthen/sale/UIMonsterSell.h"

// The dialog for a bulk sale: collects monsters by rarity and level, and opens the confirmation with them
// instead of the monsters chosen on the screen.
class UISellFilterDialog : public Component, public BackListener {
 public:
  std::vector<Ref<Button>> rareFilterButtons;   // for rarities 1 to 3
  std::vector<Ref<Button>> levelFilterButtons;  // level 1 only, all levels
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

  Ref<UIMonsterSell> screen_;
  SaleFilter filter_;
};
