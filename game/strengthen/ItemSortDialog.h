#pragma once
#include "engine/ui/Control.h"
#include "game/data/player/UserItemInfo.h"
#include "game/ui/dialogs/KeptDialog.h"

// The dialog for the order of the items on the strengthening screen. The choice is kept as long as that
// screen is open. Closing the dialog sorts the items.
class ItemSortDialog : public KeptDialog {
 public:
  enum ItemSortMode { Point, Value };  // by the experience from one item, by the number that the player has
  using Stacks = std::vector<Orvane::UserItemInfo::Stack>;

  Ref<Button> _PointButton, _ValueButton, _AscButton, _DescButton;
  FIELDS(_PointButton, _ValueButton, _AscButton, _DescButton)

  std::function<void()> onClosed;
  Stacks ItemSort(Stacks items) const;
  void SortStart();  // closes the dialog
  void operations(Operations& list) override { OPERATION(SortStart) }

 protected:
  void created() override;
  void opening() override { ButtonImageSet(); }
  void back() override { SortStart(); }

 private:
  void ButtonImageSet();

  ItemSortMode nowMode_ = Point;
  bool rising_ = true;
};
