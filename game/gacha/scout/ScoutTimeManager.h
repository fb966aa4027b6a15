#pragma once
#include <functional>

#include "game/gacha/scout/GiftSelection.h"
#include "game/gacha/scout/ScoutDialogs.h"
#include "game/gacha/scout/ScoutPlates.h"
#include "game/social/FriendChangeObject.h"

namespace Orvane {

class ActorDetector;
class ScoutAnimationProduction;

// Scout time: after a won battle on the map the enemy may come back, and the player can try to recruit it
// with gifts. The routine `scout` leads through all of it. The table `looks` says what each state shows and
// whether its buttons work. The battle is saved before every call, so that scout time goes on at the same
// place when the game was closed.
class ScoutTimeManager : public Component, public BackListener {
 public:
  using Call = std::function<void()>;
  // What scout time needs from the battle, whose background it uses. Scout time begins and ends
  // with a black screen.
  struct Battle {
    std::function<void(bool fadeIn, Call done, float seconds)> fade;
    std::function<bool()> soundsLoaded;
    Call end;  // called exactly once, at the end
  };
  enum class ScoutTimeState { Init, Watching, FriendChange, Selecting, Offering, Collecting, Joined };

  // False when its template or the enemy is missing.
  static bool ScoutTimeCreate(Object& parent, const std::string& enemyID, Battle battle);

  Ref<CanvasGroup> _thisCanvas;
  Ref<Object> _EnemyPoint, _ObjectPoint, _ScoutTimeObject, _GiftStand;
  Ref<GiftSelection> _GiftSelection;
  Ref<FriendChangeObject> _FriendChangeObject;
  Ref<EnemyNamePlate> _enemyNamePlate;
  Ref<ScoutEnemyReaction> _EnemyReaction;
  Ref<EnemyComment> _EnemyComment;
  FIELDS(_thisCanvas, _EnemyPoint, _ObjectPoint, _ScoutTimeObject, _GiftStand, _GiftSelection,
         _FriendChangeObject, _enemyNamePlate, _EnemyReaction, _EnemyComment)

  ScoutTimeState state() const { return nowState_; }

  // The buttons of all states: `accept` continues, `decline` refuses. Some states have only the first.
  void accept();
  void decline();
  void operations(Operations& list) override {
    OPERATION(accept)
    OPERATION(decline)
  }
  bool backPressed() override;

 private:
  enum SuccessPattern { Escape = -1, False, Success };

  void enter(ScoutTimeState state);
  Step<bool> choice(ScoutTimeState state);
  Step<> fade(bool fadeIn, float seconds = 1);

  Step<> play();
  Step<bool> SetInit();
  Step<> scout();
  Step<bool> ScoutTimeStart();
  Step<Scout::Reply> ScoutPhaseStart();
  Step<Scout::Reply> ScoutStart(float pickUpRate, float escapeRate);
  Step<> welcome(Scout::Reply joined);
  Step<> TransitonResult();
  float enemyScale() const { return nowScoutEnemyInfo_.rarity == 5 ? 0.9f : 1; }
  void sendActionLog() const;

  Battle battle_;
  EnemyInfo nowScoutEnemyInfo_;
  Ref<ActorDetector> enemyActorDetector_;
  Ref<ScoutAnimationProduction> animationProduction_;
  ScoutTimeState nowState_ = ScoutTimeState::Init;
  std::optional<bool> accepted_;
  bool dark_ = true;
};

}  // namespace Orvane
