#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

class UIDialog;

// A player has one monster of a kind. Another one that he gets makes the first stronger ("eaten"), or is sold
// when that one is grown up. These notices tell of it: after draws, summons, the scout, and in the presents.

// The body of a small dialog, for one monster.
class SingleGachaReinfoce : public Component {
 public:
  using UserMonster = Orvane::Net::Api::UserData::UserMonster;
  using PickupMonster = Orvane::Net::Api::MonsterData::PickupMonster;

  // With its dialog, which is headed "モンスター合成" or "モンスター売却" unless the caller has a heading.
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

  // One of each kind that was composed, in the order of their first coming: from how the monster at home was
  // before the first to how it is after the last.
  static std::vector<UserMonster> composedOf(const std::vector<UserMonster>& monsters);

  Template m_infoPrefab, m_linePrefab;
  Ref<Object> m_parent;
  FIELDS(m_infoPrefab, m_linePrefab, m_parent)

  void SetStatus(const std::vector<UserMonster>& monsters);

 private:
  void addSection(const char* heading, bool ruled, const std::vector<UserMonster>& monsters);
};
