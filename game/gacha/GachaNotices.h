#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

class UIDialog;

// A player owns only one monster of each kind. A second one makes the first stronger ("eaten"), or is sold
// when the first has reached its highest level. These notices tell the player of it: after draws, summons and
// the scout, and in the presents.

// The body of a small dialog, for one monster.
class SingleGachaReinfoce : public Component {
 public:
  using UserMonster = Orvane::Net::Api::UserData::UserMonster;
  using PickupMonster = Orvane::Net::Api::MonsterData::PickupMonster;

  // Opens the dialog. Its head is "モンスター合成" or "モンスター売却", unless `head` is given.
  static UIDialog* open(const UserMonster& monster, std::function<void()> closed = {}, std::string head = {});

  Template m_infoPrefab;
  Ref<Object> parent;
  Ref<Text> description;
  FIELDS(m_infoPrefab, parent, description)

  void SetStatus(const UserMonster& monster);
  void SetStatus(const PickupMonster& monster);
};

// The body of a large dialog. Monsters that were neither composed nor sold are left out.
class MultiGachaReinfoce : public Component {
 public:
  using UserMonster = Orvane::Net::Api::UserData::UserMonster;

  static UIDialog* open(const std::vector<UserMonster>& monsters, std::function<void()> closed = {});

  // The composed monsters with one entry per kind, in their order. An entry goes from the state before the
  // first monster of that kind to the state after the last.
  static std::vector<UserMonster> composedOf(const std::vector<UserMonster>& monsters);

  Template m_infoPrefab, m_linePrefab;
  Ref<Object> m_parent;
  FIELDS(m_infoPrefab, m_linePrefab, m_parent)

  void SetStatus(const std::vector<UserMonster>& monsters);

 private:
  void addSection(const char* heading, bool ruled, const std::vector<UserMonster>& monsters);
};
