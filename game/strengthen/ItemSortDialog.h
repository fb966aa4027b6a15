#pragma once
#include "engine/ui/Control.h"
#include "game/data/player/UserItemInfo.h"
#include "game/ui/dialogs/KeptDialog.h"

// The order of the items on the strengthening screen. The choice lasts as long as that screen; closing sorts.
class ItemSortDialog : public KeptDialog {
 public:
  enum ItemSortMode { Point, Value };  // by the experience that one gives, by how many the player has
  using Stacks = std::vector<Orvane::UserItemInfo::Stack>;

  Ref<Button> _PointButton, _ValueButton, _AscButton, _DescButton;
  FIELDS(_PointButton, _ValueButton, _AscButton, _DescButton)

  std::function<void()> onClosed;
  Stacks ItemSort(Stacks items) const;
  void SortStart();  // closes it
  void operations(Operations& list) override { OPERATION(SortStart) }

 protected:
  void created() override;
  void opening() override { ButtonImageSet(); }
  void back() override { SortStart(); }

 private:
  void ButtonImageSet();

  ItemSortMode _NowMode = Point;
  bool rising_ = true;
};
