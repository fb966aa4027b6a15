#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "game/base/OrvaneCommon.h"
#include "game/data/MonsterInfo.h"

namespace Orvane {

// One of a team's five places: the key of a monster in the box, and a copy of the monster's main values.
struct DeckMember {
  std::string m_monsterKey;  // kept when the place is emptied
  bool m_enable = false;     // the place holds a monster
  std::string m_monsterID = "0";
  int m_level = 1;
  int m_hp = 0, m_attack = 0, m_defence = 0;
  int m_cost = 0;

  void initMember(const MonsterInfo& monster);
  void setOriginMonster(const MonsterInfo& monster) { m_monsterKey = monster.actorGuid; }
  void deleteMember() { m_enable = false; }
  void resetParam();  // copies level and values from the box, if the monster is still there
  void refresh() { resetParam(); }

  FIELDS(m_monsterKey, m_enable, m_monsterID, m_level, m_hp, m_attack, m_defence, m_cost)
};

// A team, with its settings for battle.
struct DeckInfo {
  std::optional<std::string> deckname;  // without a name, the team is called by its number
  std::array<DeckMember, OrvaneCommon::DeckMemberNum> member;
  bool autoskill = false;
  bool autoheal = false;
  int autoheal_threshold = 20;  // per cent of the party's life
  std::string heal_item_id;

  DeckMember* getMember(int idx);  // null outside 0 to 4
  const DeckMember* getMember(int idx) const { return const_cast<DeckInfo*>(this)->getMember(idx); }
  void refresh();
  int heal_item_count() const;
  int memberCount() const;
};

// The player's teams, at most three, and which of them fights on the map, in nests and against portal bosses.
class UserDeckInfo {
 public:
  struct SelectedDeck {
    int mapbattle = 0;
    int monsters_nest = 0;
    int portal_boss = 0;
  };
  int deckCount = 1;
  SelectedDeck selected_deck;
  std::vector<std::shared_ptr<DeckInfo>> deckList;

  // Null when the player has no such team.
  std::shared_ptr<DeckInfo> getDeckInfo(int deckIndex) const;
  std::string nameOf(int deckIndex) const;  // as players see it
  std::shared_ptr<DeckInfo> getSelectDeck() const { return getDeckInfo(selected_deck.mapbattle); }
  std::shared_ptr<DeckInfo> getSelectNestDeck() const { return getDeckInfo(selected_deck.monsters_nest); }
  std::shared_ptr<DeckInfo> getSelectPortalDeck() const { return getDeckInfo(selected_deck.portal_boss); }
  void refresh();
  bool addDeck();  // a team led by the favourite monster; false with three teams or an empty box
};

}  // namespace Orvane
