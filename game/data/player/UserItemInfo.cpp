/*
 * Finds, adds and updates the player's item stacks in one list. The lookups share first(), which
 * returns the earliest matching stack, and the changing methods search before they append. Callers
 * receive the stack itself as a shared pointer, so a change made through it shows in the list.
 */
#include "game/data/player/UserItemInfo.h"

#include <algorithm>

#include "game/data/GameData.h"

namespace Orvane {
namespace {

// Stacks without a master record are skipped before the test runs, which lets the tests read
// itemInfo without checking it.
template <class Test>
UserItemInfo::Stack first(const std::vector<UserItemInfo::Stack>& stacks, Test test) {
  const auto at = std::find_if(stacks.begin(), stacks.end(),
                               [&](const auto& stack) { return stack->itemInfo && test(*stack); });
  return at == stacks.end() ? nullptr : *at;
}

}  // namespace

UserItemInfo::Stack UserItemInfo::find(ITEMTYPE itemCategory, const std::string& itemID) const {
  return first(itemList, [&](const UserItem& stack) {
    return stack.itemUUID.empty() && stack.itemInfo->itemCategory == itemCategory &&
           stack.itemInfo->itemID == itemID;
  });
}

UserItemInfo::Stack UserItemInfo::find(const std::string& itemID) const {
  return first(itemList, [&](const UserItem& stack) { return stack.itemInfo->itemID == itemID; });
}

// A stack can stay in the list with a count of 0, so finding the type is not enough.
bool UserItemInfo::checkHaveItemType(int type) const {
  return first(itemList, [&](const UserItem& stack) {
           return static_cast<int>(stack.itemInfo->itemCategory) == type && stack.value > 0;
         }) != nullptr;
}

// An item with a uuid is appended as its own stack, without a search.
UserItemInfo::Stack UserItemInfo::addValue(const UserItem& item) {
  if (!item.itemInfo) return nullptr;
  if (item.itemUUID.empty())
    if (const Stack stack = find(*item.itemInfo)) {
      stack->value += item.value;
      return stack;
    }
  return itemList.emplace_back(std::make_shared<UserItem>(item));
}

UserItemInfo::Stack UserItemInfo::addValue(ITEMTYPE itemCategory, const std::string& itemID, int value) {
  if (const Stack stack = find(itemCategory, itemID)) {
    stack->value += value;
    return stack;
  }
  const ItemInfo* record = gameData().master.getItemInfo(itemID);
  if (!record) return nullptr;
  return itemList.emplace_back(std::make_shared<UserItem>(UserItem{shareRecord(record), {}, value}));
}

// Sets the count where addValue() adds to it: a stack of 5 updated with 7 holds 7, not 12. An
// unknown item falls through to addValue(), which appends a copy.
UserItemInfo::Stack UserItemInfo::update(const UserItem& item) {
  if (!item.itemInfo) return nullptr;
  // An item with a uuid must not change the count of the stack without one.
  const Stack stack =
      item.itemUUID.empty()
          ? find(*item.itemInfo)
          : first(itemList, [&](const UserItem& other) { return other.itemUUID == item.itemUUID; });
  if (!stack) return addValue(item);
  stack->value = item.value;
  return stack;
}

}  // namespace Orvane
