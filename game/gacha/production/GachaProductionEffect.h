#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/net/api/DrawGacha.h"

class UIGachaResult;
namespace Orvane {
class ActorDetector;
}

// The production of a draw: the monsters appear one after the other in a temple above the clouds. A tap
// anywhere continues, or skips the current animation. The skip button goes straight to the result screen,
// which waits behind this one.
class GachaProductionEffect : public Component, public BackListener {
 public:
  enum PRODUCTION_STATE {
    READY,       // figures and sounds are loading
    TALK,        // the guide speaks the gacha's scenario
    START,       // the temple comes out of the clouds
    DRAW,        // waits for the first tap
    DRAW_NOW,    // a monster is appearing
    RESULT,      // the monster is shown until the next tap
    END_EFFECT,  // the monster or the temple disappears
  };
  using UserMonster = Orvane::Net::Api::UserData::UserMonster;

  static GachaProductionEffect* create();  // null when the template is missing
  void Init(const Orvane::Net::Api::DrawGacha::Response& res, UIGachaResult& gacharesult,
            std::string scenarioKey);
  PRODUCTION_STATE state() const { return state_; }

  // The announcement for a monster: 1 new, 2 skill gained, 3 experience gained, 4 both; 0 none.
  static int GetCharacterNo(const UserMonster& monster);

  // The layers, from front to back.
  Ref<Skeleton> m_l1_sylph, m_l2_temple2, m_l3_tap, m_l4_character, m_l5_rare, m_l6_rareProduction;
  Ref<Object> m_l7_actorParent;
  Ref<Skeleton> m_l8_magic, m_l9_temple1, m_l10_sunlight;
  Ref<Object> m_sky, m_skipButton;
  Ref<Text> m_name, m_count;
  FIELDS(m_l1_sylph, m_l2_temple2, m_l3_tap, m_l4_character, m_l5_rare, m_l6_rareProduction, m_l7_actorParent,
         m_l8_magic, m_l9_temple1, m_l10_sunlight, m_sky, m_skipButton, m_name, m_count)

  void skip();
  void operations(Operations& list) override { OPERATION(skip) }
  bool backPressed() override;

 protected:
  void frame() override;

 private:
  struct Drawn {
    Ref<Orvane::ActorDetector> view;
    std::string name;
    int rarity, character;
  };
  const Drawn& current() const { return drawn_.at(index_); }

  Step<> prepare(std::vector<UserMonster> monsters, std::string scenarioKey);
  Step<> talk(std::string scenarioKey);
  void StartEffect_00();
  void SkipStart();
  void awaitFirstTap();
  void StartEffect_Draw();
  void rareProduction();
  void appear(bool atOnce);
  void SkipDrawEffect();
  void StartEffect_MonsterResult();
  void leaveMonster();
  void playMonsterLayers(const char* part);
  void playCharacter(const char* part);
  void finish();

  PRODUCTION_STATE state_ = READY;
  Ref<UIGachaResult> result_;
  std::vector<Drawn> drawn_;
  std::size_t index_ = 0;
  int loading_ = 0;
};
