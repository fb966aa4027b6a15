#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// A dialog's body: every bonus that there is, first those that the player has.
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

// The same, but first those that help a member of one team.
class DeckPassiveSkillView : public AllPassiveSkillView {
 public:
  int deckIndex = 0;  // before it starts

 protected:
  void SetNotes() override;
  void dataAllocation(const List& all) override;
};

}  // namespace Orvane
