#pragma once
#include <array>
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserItemInfo.h"
#include "game/ui/widgets/Tabs.h"

// All items of the player, as pages of icons on two tabs: items, and gifts for scouting. Items can't be used
// here.
class ItemMenuObject : public Component {
 public:
  Template _ItemIconObject, _ItemListContent;  // a cell; a page of cells
  Ref<Object> _ItemListPoint, _GiftListPoint, itemText, giftText;
  Ref<TabSwitch> m_tabController;
  Ref<Button> _RightArrow, _LeftArrow;
  Ref<Object> _SelectFrame, _DetailObject, _DateObject;
  Ref<Text> _ItemName, _ItemDescription, _ItemValue, _HaveText, _EndDate;
  Ref<Image> _DialogImage;
  FIELDS(_ItemIconObject, _ItemListContent, _ItemListPoint, _GiftListPoint, itemText, giftText,
         m_tabController, _RightArrow, _LeftArrow, _SelectFrame, _DetailObject, _DateObject, _ItemName,
         _ItemDescription, _ItemValue, _HaveText, _EndDate, _DialogImage)

  // Builds both tabs from the player's items and fades in.
  void Init();
  // Opens the dialog that offers two kinds of food (Dialog_ItemUse.cpp).
  static void StaminaRecoveryDialogCreate();

 protected:
  void started() override;

 private:
  struct Cell {
    Ref<Object> icon;
    Orvane::UserItemInfo::Stack stack;
  };
  struct Tab {
    std::vector<Ref<Object>> pages;
    std::vector<Cell> cells;
    std::size_t page = 0;
  };

  Step<> loadItem();
  void fill(Tab& filled, Object& point, bool gifts);
  void TabButtonPush(bool itemTab);
  void ItemButtonPush(const Cell& cell);
  Step<> ScrollStart(bool moveRight);
  void ArrowCheck();
  Tab& tab() { return isGiftMode_ ? gifts_ : items_; }

  Tab items_, gifts_;
  bool isGiftMode_ = false;
};
