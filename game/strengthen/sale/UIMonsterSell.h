#pragma once
#include "game/monster/MonsterMenuBase.h"
#include "game/strengthen/sale/SaleRules.h"
#include "game/ui/navigation/UIPageFooter.h"

class NaviWindow;

// The player picks monsters of his box to sell, one by one or by a filter. Its dialogs stand beside it, and
// set _NowDialogMode while one of them is open.
class UIMonsterSell : public MonsterMenuBase {
 public:
  static constexpr std::size_t maxSelectCount = 99;

  Ref<Text> currentCoin, addCoin, currentMedal, addMedal, monsterCount;
  Ref<CanvasGroup> description;  // a hint, until the first pick
  Ref<Button> resetSellButton;
  Ref<UIPageFooter> m_UIPageFooter;
  FIELDS_OF(MonsterMenuBase, currentCoin, addCoin, currentMedal, addMedal, monsterCount, description,
            resetSellButton, m_UIPageFooter)

  void CreateMonsterInfo(CharacterBoxScript& charaBox);  // picks it, or puts it back
  void clearSellMonsterDatas();
  void showSellMonsterDialog(const Orvane::MonsterDic& monsters);
  void applyCointMedal(int coinPoint, int medalPoint);
  void reloadMonsterDeck();  // drops what has left the player's box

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

  std::set<std::string> ignoreIdList;
  Orvane::MonsterDic sellMonsterInfoList;  // the picks in their order
  Ref<NaviWindow> naviWindow;
  bool isFirstTouch = false;
};
