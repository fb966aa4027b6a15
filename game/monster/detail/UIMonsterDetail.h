#pragma once
#include <optional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/ui/widgets/MonsterBoxManager.h"

class UIPageFooter;

namespace Orvane {

class ActorDetector;
class UIFade;
struct MasterPassiveSkillStateInfo;

// The page of one monster, in front of everything else. These three calls in the same frame open it; it then
// fades in by itself:
//
//   UIMonsterDetail* page = UIMonsterDetail::Create(nullptr, 2);
//   page->LoadMonster(monster, MonsterBoxManager::None);
//   page->SetCallType(UIMonsterDetail::NORMAL, false, {}, [] { /* the page has closed */ });
class UIMonsterDetail : public Component, public PointerListener, public BackListener {
 public:
  // Who has opened the page. NORMAL and BOOK have a return button, which runs `callback_return`. All others
  // have a single button, which runs `callback`.
  enum CALLER_TYPE {
    INITGACHA,  // the page stays open; its caller changes the scene
    GACHA_NEW,
    GACHA_RESULTT,
    BATTLE_RESULT,
    PRESENT_NEW,
    MONPSUMMON_NEW,
    NORMAL,
    BOOK,
  };
  using Callback = std::function<void()>;
  using State = MonsterBoxManager::_NowMonsterState;

  // Null in a scene without the objects that hold the page. `parent` is ignored.
  static UIMonsterDetail* Create(Object* parent, int fadetype);

  void LoadMonster(const MonsterInfo& info, State state);       // a monster that the player owns
  void LoadMonster(const std::string& monsterId, State state);  // a kind, as in the master tables
  void LoadBookMonster(const std::string& monsterId);

  void SetCallType(CALLER_TYPE type, bool new_flag, Callback callback, Callback callback_return = {});
  // Opens the page as after a battle.
  void SetNewComerParam(Callback callback) { SetCallType(BATTLE_RESULT, true, std::move(callback)); }
  // Only for the formation screen: its unsaved teams, which it gets back when the page closes.
  void SetKeepDeckData(int num, std::vector<DeckInfo> list, int page);

  void BackButtonEvent();
  // Adds the icons of a monster's passive skills to `row`. Holding an icon shows a description.
  void addPassiveSkills(const MonsterInfo& monster, Object& row);
  Ref<ActorDetector> figure() const { return figure_; }

  Ref<Object> m_backPanel, m_figurePoint, monsterIconParent, m_getNew, _DetailBackGround;
  Ref<Text> m_name, m_race;
  Ref<Image> m_rarity;
  Ref<Object> m_passiveSkillDescription;
  FIELDS(m_backPanel, m_figurePoint, monsterIconParent, m_getNew, _DetailBackGround, m_name, m_race, m_rarity,
         m_passiveSkillDescription)

  bool pointerDown(const PointerEvent& event) override;
  bool backPressed() override;

 protected:
  void started() override;
  void destroyed() override;

 private:
  struct KeptDecks {
    std::vector<DeckInfo> list;
    int selected = 0, page = 0;
  };
  void load(const MonsterInfo& monster, bool owned);
  void show(const MonsterInfo& monster, bool known);
  void CreateStage(ACTOR_ATTRIBUTE element);
  void GetComplete(Object& skeleton, bool known);
  void ShowPassiveSkillDescription(const MasterPassiveSkillStateInfo& info, int lv, Vec2 worldpos);
  void HidePassiveSkillDescription() { m_passiveSkillDescription->setActive(false); }
  void DelayGetNewAnimation();
  void setUpFooter();
  void next();
  void close(Callback then);
  void setQuiet(bool quiet);

  CALLER_TYPE callerType_ = NORMAL;
  State state_ = MonsterBoxManager::None;
  bool isNew_ = false, quiet_ = false;
  Callback onReturn_, onNext_;
  std::optional<KeptDecks> kept_;
  std::string monsterID_;
  Ref<ActorDetector> figure_;
  Ref<UIPageFooter> footer_;
  Ref<UIFade> curtain_;
};

}  // namespace Orvane
