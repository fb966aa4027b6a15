#pragma once
#include "game/monster/MonsterMenuBase.h"
#include "game/strengthen/sale/SaleRules.h"
#include "game/ui/navigation/UIPageFooter.h"

class NaviWindow;

// The screen on which the player chooses monsters to sell, one by one or with a filter. Its dialogs set
// _NowDialogMode while they are open.
class UIMonsterSell : public MonsterMenuBase {
 public:
  static constexpr std::size_t maxSelectCount = 99;

  Ref<Text> currentCoin, addCoin, currentMedal, addMedal, monsterCount;
  Ref<CanvasGroup> description;  // a hint that disappears with the first choice
  Ref<Button> resetSellButton;
  Ref<UIPageFooter> m_UIPageFooter;
  FIELDS_OF(MonsterMenuBase, currentCoin, addCoin, currentMedal, addMedal, monsterCount, description,
            resetSellButton, m_UIPageFooter)

  void CreateMonsterInfo(CharacterBoxScript& charaBox);  // chooses the monster, or takes it back
  void clearSellMonsterDatas();
  void showSellMonsterDialog(const Orvane::MonsterDic& monsters);
  void applyCointMedal(int coinPoint, int medalPoint);
  void reloadMonsterDeck();  // removes monsters that are no longer in the player's box

 protected:
  void started() override;
  void destroyed() override;

 private:
  void setPageFooter();
  void checkFilterOn();
  void showPicks();
  void flash(CharacterBoxScript& cell);
  void BackButton();
  void checkSellTutorial();
  Step<> finishSellTutorial();

  std::set<std::string> ignoredIds_;
  Orvane::MonsterDic chosen_;  // the chosen monsters, in the order of the choice
  Ref<NaviWindow> guide_;
  bool isFirstTouch_ = false;
};
