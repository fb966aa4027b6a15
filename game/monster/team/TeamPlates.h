#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserDeckInfo.h"

// A slot of the team screen: the member's picture, element and stars, or a plus for an empty slot.
class DeckMemberPlate : public Component {
 public:
  Ref<Object> m_monsterPlate, m_emptyPlate, m_monsterThumbnail;
  Ref<Image> ground, border, element, stars;
  Ref<Button> m_plateButton;
  FIELDS(m_monsterPlate, m_emptyPlate, m_monsterThumbnail, ground, border, element, stars, m_plateButton)

  void InitPlate(const Orvane::MonsterInfo* info);

 private:
  int binding_ = 0;  // counts the calls of InitPlate, to ignore outdated pictures
};

// The five slots of the team screen.
class TeamEditMemberPlates : public Component {
 public:
  using OnTapPlateEvnent = std::function<void(int slot)>;
  std::vector<Ref<DeckMemberPlate>> m_plates;
  FIELDS(m_plates)

  void onTap(const OnTapPlateEvnent& callback);
  void InitPlate(const Orvane::DeckInfo& team);
};

// The values of one slot.
class DeckMemberParam : public Component {
 public:
  Ref<Text> m_paramLV, m_paramHP, m_paramATK, m_paramDEF, m_paramSPD;
  FIELDS(m_paramLV, m_paramHP, m_paramATK, m_paramDEF, m_paramSPD)

  void Set(const Orvane::MonsterInfo& info);
  void Reset();
};

// The values of all five members in battle, and their totals.
class TeamEditMemberParams : public Component {
 public:
  std::vector<Ref<DeckMemberParam>> m_params;
  Ref<Text> m_totalHP, m_tapDamage;
  FIELDS(m_params, m_totalHP, m_tapDamage)

  void SetMemberParam(const Orvane::DeckInfo& team);
};
