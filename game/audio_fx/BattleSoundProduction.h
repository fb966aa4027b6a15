#pragma once
#include <memory>

#include "game/data/Enums.h"

// The sounds of a battle and of scout time, with one function for each event.
class BattleSoundProduction {
 public:
  // Releases the temporary effects, and loads those of a battle or of scout time.
  void LOAD_SE(bool isScout);
  bool _BATTLELoadFlag() const { return loaded_->battle; }
  bool _SCOUTLoadFlag() const { return loaded_->scout; }

  static void BGM_BATTLE(bool isRare);
  static void BGM_SCOUT();
  static void STOP_BGM();
  static void STOP_SE();

  static void SE_Button_Tap();
  static void SE_Button_Cancel();

  static void SE_Tap();
  static void SE_ATTACK_MONSTER(Orvane::ACTOR_ATTRIBUTE attribute);
  static void SE_ATTACK_ENEMY();
  static void SE_SKILL_PLAY();
  static void SE_COIN_PICKUP();
  static void SE_USED_HEAL();
  static void SE_ENEMY_EXPLOSION();
  static void SE_FANFARE(bool won);
  void SE_COUNTDOWN_LOOP();
  void SE_LOOP_STOP();
  // Single beats of the countdown.
  static void SE_TIME_COUNTDOWN1();
  static void SE_TIME_COUNTDOWN2();

  static void SE_SWELL();
  static void SE_SCOUT_START();
  static void SE_GIFT_ADD();
  static void SE_GIFT_REMOVE();
  static void SE_PUSH_SCOUT();
  static void SE_SCOUT_ANIM();
  static void SE_HEART();
  static void SE_DOWN_HEART();
  static void SE_SCOUT_SUCCESS();
  static void SE_SCOUT_DEFEAT();
  static void SE_SCOUT_ESCAPE();

 private:
  struct Loaded {
    bool battle = false, scout = false;
  };
  std::shared_ptr<Loaded> loaded_ = std::make_shared<Loaded>();  // shared, as a load may end after the battle
  int countdownChannel_ = -1;
};
