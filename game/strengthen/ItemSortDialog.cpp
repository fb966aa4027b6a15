/*
 * Lets the player choose a sort key and a direction, and sorts item stacks by them. A tap only
 * stores the choice and updates the buttons; the owner learns of it through onClosed and then
 * calls ItemSort.
 */
#include "game/strengthen/ItemSortDialog.h"

#include <algorithm>

#include "game/monster/UICharSort.h"
#include "game/strengthen/Feeding.h"

using namespace Orvane;

COMPONENT(ItemSortDialog)

void ItemSortDialog::created() {
  const auto onTap = [this](Button& button, auto& setting, auto value) {
    // The setting is a member of the dialog, so the handler can keep the reference after onTap has
    // returned.
    button.onClick.add(*this, [this, &setting, value] {
      setting = value;
      ButtonImageSet();
    });
  };
  onTap(*_PointButton, nowMode_, Point);
  onTap(*_ValueButton, nowMode_, Value);
  onTap(*_AscButton, rising_, true);
  onTap(*_DescButton, rising_, false);
}

void ItemSortDialog::ButtonImageSet() {
  UICharSort::setChosen(*_PointButton, nowMode_ == Point);
  UICharSort::setChosen(*_ValueButton, nowMode_ == Value);
  UICharSort::setChosen(*_AscButton, rising_);
  UICharSort::setChosen(*_DescButton, !rising_);
}

ItemSortDialog::Stacks ItemSortDialog::ItemSort(Stacks items) const {
  // Equal amounts are ordered by item and then by UUID, so the result does not depend on the
  // incoming order. Falling order reverses these ties too.
  const auto key = [this](const UserItemInfo::Stack& stack) {
    return std::tuple<int, const std::string&, const std::string&>(
        nowMode_ == Value ? stack->value : Feeding::expOf(*stack->itemInfo), stack->itemInfo->itemID,
        stack->itemUUID);
  };
  std::ranges::stable_sort(
      items, [&](const auto& a, const auto& b) { return rising_ ? key(a) < key(b) : key(b) < key(a); });
  return items;
}

void ItemSortDialog::SortStart() {
  // The handler must be set by now, since calling an empty std::function throws.
  if (close()) onClosed();
}
