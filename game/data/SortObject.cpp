/*
 * Keeps order and filters for monster lists and sorts them. Apart from the mode itself, the state
 * lives in the player's options, looked up by mode_, so two SortObjects set to the same screen see
 * each other's changes. Sorting and filtering are separate steps: SortStart returns hidden
 * monsters too, and the caller asks shows about each one.
 */
#include "game/data/SortObject.h"

#include <algorithm>
#include <tuple>

#include "game/data/GameData.h"

namespace Orvane {
namespace {

UserOptionInfo& options() { return gameData().userOptionInfo; }

// A false value hides its element or rarity, so one such entry is enough. An empty filter leaves
// out nothing.
template <class Filter>
bool leavesOut(const Filter& filter) {
  return std::any_of(filter.begin(), filter.end(), [](const auto& entry) { return !entry.second; });
}

// The value that is compared first. Without one, only the master id is compared.
double valueOf(const MonsterInfo& monster, SortState order) {
  switch (order) {
    case SortState::Level:
      return monster.level;
    case SortState::Rarity:
      return monster.rare;
    case SortState::Get:
      // Unix seconds stay far below 2^53, so a double holds them exactly and no two dates merge.
      return static_cast<double>(monster.createDate);
    case SortState::Cost:
      return monster.m_cost;
    case SortState::Attr:
      return static_cast<double>(monster.attribute);
    case SortState::Atack:
      return monster.attack;
    case SortState::Def:
      return monster.defence;
    case SortState::Spd:
      return monster.speed;
    case SortState::HP:
      return monster.hp;
    default:
      // SortState::ID ends here: all monsters tie at 0, and the rest of SortStart's key decides.
      return 0;
  }
}

}  // namespace

SortState SortObject::GetSortMode() const { return options().SortData.at(mode_); }
void SortObject::SetSortMode(SortState order) { options().SortData[mode_] = order; }
AscDesc SortObject::GetSortType() const { return options().SortType.at(mode_); }
void SortObject::SetSortType(AscDesc direction) { options().SortType[mode_] = direction; }

engine::OrderedMap<ACTOR_ATTRIBUTE, bool>& SortObject::elementFilter() const {
  return options().elementFilter.at(mode_);
}
engine::OrderedMap<int, bool>& SortObject::rareFilter() const { return options().rareFilter.at(mode_); }

bool SortObject::setElementFilterValue(int element) const {
  bool& shown = elementFilter().at(static_cast<ACTOR_ATTRIBUTE>(element));
  // shown refers to the entry in the options, so the flip is stored there at once.
  return shown = !shown;
}
bool SortObject::setRareFilterValue(int rarity) const {
  bool& shown = rareFilter().at(rarity);
  return shown = !shown;
}
bool SortObject::currentElementFilterValue(int element) const {
  return elementFilter().at(static_cast<ACTOR_ATTRIBUTE>(element));
}
bool SortObject::currentRareFilterValue(int rarity) const { return rareFilter().at(rarity); }
bool SortObject::isElementFilterOn() const { return leavesOut(elementFilter()); }
bool SortObject::isRareFilterOn() const { return leavesOut(rareFilter()); }

bool SortObject::shows(const MonsterInfo& monster) const {
  // get yields a null pointer for a key without an entry, which the next line counts as shown.
  // Both filters must agree: a permitted rarity does not help a monster whose element is switched
  // off.
  const bool *rarity = rareFilter().get(monster.rare), *element = elementFilter().get(monster.attribute);
  return (!rarity || *rarity) && (!element || *element);
}

// Takes a plain int, so a number that matches no case is possible and gets the default text.
std::string SortObject::GetStringSortMode(int order) {
  switch (static_cast<SortState>(order)) {
    case SortState::Level:
      return "レベル";
    case SortState::Rarity:
      return "レア";
    case SortState::Get:
      return "入手順";
    case SortState::Cost:
      return "コスト";
    case SortState::Attr:
      return "属性順";
    case SortState::Atack:
      return "攻撃力";
    case SortState::Def:
      return "防御力";
    case SortState::Spd:
      return "素早さ";
    case SortState::HP:
      return "たいりょく";
    case SortState::ID:
      return "ID";
    default:
      return "エラー";
  }
}

// Sorts a vector of the entries and fills a new dictionary from it, relying on MonsterDic to keep
// the order of insertion. The argument stays as it is.
MonsterDic SortObject::SortStart(const MonsterDic& monsters) const {
  const SortState order = GetSortMode();
  const bool rises = GetSortType() == AscDesc::Asc;
  std::vector<std::pair<std::string, std::shared_ptr<MonsterInfo>>> entries(monsters.begin(), monsters.end());
  const auto key = [order](const MonsterInfo& monster) {
    // The id is compared as text, so "10" comes before "9". The tuple only refers to the id, so a
    // key must not outlive its monster.
    return std::tuple<double, const std::string&, int>(valueOf(monster, order), monster.id, monster.objid);
  };
  // Descending order swaps the operands instead of negating the result. Equal keys then still
  // compare as false both ways, which stable_sort requires. The swap also turns the tie-break
  // round: two monsters of level 5 with ids "12" and "7" come in that order when rising, and as
  // "7", "12" when falling.
  std::stable_sort(entries.begin(), entries.end(), [&](const auto& a, const auto& b) {
    return rises ? key(*a.second) < key(*b.second) : key(*b.second) < key(*a.second);
  });
  MonsterDic sorted;
  for (auto& [name, monster] : entries) sorted.insert_or_assign(name, std::move(monster));
  return sorted;
}

}  // namespace Orvane
