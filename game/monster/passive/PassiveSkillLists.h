#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// The content of a dialog: all bonuses that exist, beginning with those that the player has.
class AllPassiveSkillView : public Component {
 public:
  struct PassiveSkillParam {
    std::string name;
    float value = 0;
    bool isRate = false;
    PASSIVESKILL_TYPE type = PASSIVESKILL_TYPE::ALL;
    ACTOR_ATTRIBUTE attr = ACTOR_ATTRIBUTE::NONE;
    ACTOR_RACE race = ACTOR_RACE::NONE;
  };
  using List = std::vector<PassiveSkillParam>;

  Ref<Text> m_text;
  Ref<Object> rows;
  Template m_itemOrigin;
  FIELDS(m_text, rows, m_itemOrigin)

 protected:
  void started() override { run(build()); }
  virtual void SetNotes();
  virtual void dataAllocation(const List& all);

  List m_activePassivelist, m_inactivePassivelist;

 private:
  Step<> build();
};

// The same list for one team: the bonuses that help its members come first.
class DeckPassiveSkillView : public AllPassiveSkillView {
 public:
  int deckIndex = 0;  // set it before the first frame

 protected:
  void SetNotes() override;
  void dataAllocation(const List& all) override;
};

}  // namespace Orvane
