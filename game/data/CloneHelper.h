#pragma once
#include <memory>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/data/player/UserMonsterInfo.h"

namespace Orvane {

// Makes deep copies. The player's data holds monsters, stacks and teams by shared pointers; these functions
// copy what the pointers refer to as well.
struct CloneHelper {
  template <class T>
  static T Clone(const T& target) {
    return target;
  }
  template <class T>
  static std::shared_ptr<T> Clone(const std::shared_ptr<T>& target) {
    return target ? std::make_shared<T>(*target) : nullptr;
  }
  template <class T>
  static std::vector<T> Clone(const std::vector<T>& target) {
    std::vector<T> copy;
    copy.reserve(target.size());
    for (const T& value : target) copy.push_back(Clone(value));
    return copy;
  }
  template <class K, class V>
  static engine::OrderedMap<K, V> Clone(const engine::OrderedMap<K, V>& target) {
    engine::OrderedMap<K, V> copy;
    for (const auto& [key, value] : target) copy.insert_or_assign(key, Clone(value));
    return copy;
  }
  static UserMonsterInfo Clone(const UserMonsterInfo& box) { return {Clone(box.monsterDic)}; }
  static UserDeckInfo Clone(const UserDeckInfo& teams) {
    UserDeckInfo copy = teams;
    copy.deckList = Clone(teams.deckList);
    return copy;
  }
};

}  // namespace Orvane
