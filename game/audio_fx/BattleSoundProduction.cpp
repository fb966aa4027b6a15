/*
 * Turns the events of a battle and of scout time into sound names and hands them to the
 * SoundManager. Most functions are static and keep nothing. An object is needed for loading and
 * for the countdown loop: LOAD_SE starts a load whose end shows in the two load flags, and
 * SE_COUNTDOWN_LOOP stores the channel that SE_LOOP_STOP needs. Both loop functions must therefore
 * be called on the same object.
 */
#include "game/audio_fx/BattleSoundProduction.h"

#include <array>

#include "game/audio_fx/SoundManager.h"

namespace {

void playBGM(int id) { SoundManager::Instance()->BGMLoad(id); }

}  // namespace

void BattleSoundProduction::LOAD_SE(bool isScout) {
  // Captures the shared flags and not `this`, so the callback still has valid memory to write to
  // when the object is gone before the load ends.
  const auto done = [loaded = loaded_, isScout] { (isScout ? loaded->scout : loaded->battle) = true; };
  SoundManager& sound = *SoundManager::Instance();
  // Comes before LoadSE, so that the release can't hit the effects that are about to be loaded.
  sound.seTempRelease();
  sound.LoadSE(isScout ? SoundManager::Mode::Scout : SoundManager::Mode::Battle, done, true);
}

void BattleSoundProduction::BGM_BATTLE(bool isRare) {
  playBGM(isRare ? SoundManager::M_4BOSS : SoundManager::M_5RAID_BOSS_FO);
}
void BattleSoundProduction::BGM_SCOUT() { playBGM(SoundManager::M_9Thinking); }
void BattleSoundProduction::STOP_BGM() { SoundManager::Instance()->StopBGM(); }
void BattleSoundProduction::STOP_SE() { SoundManager::Instance()->StopSE(); }

void BattleSoundProduction::SE_Button_Tap() { playSE("SE-29BUTTON_TAP2"); }
void BattleSoundProduction::SE_Button_Cancel() { playSE("SE-31CANCEL"); }

void BattleSoundProduction::SE_Tap() { playSE("SE-10ATTACK1_BLOW"); }
void BattleSoundProduction::SE_ATTACK_MONSTER(Orvane::ACTOR_ATTRIBUTE attribute) {
  // The order must match ACTOR_ATTRIBUTE from value 1 on, because the index is the value minus
  // one: 1 plays the fire sound and 5 the dark one.
  static constexpr std::array byElement{"SE-11DAMAGED2_FIRE", "SE-11DAMAGED3_COLD", "SE-11DAMAGED4_WIND",
                                        "SE-11DAMAGED6_LIGHT", "SE-11DAMAGED7_DARK"};
  // NONE is silent. A value beyond the table makes at() throw std::out_of_range.
  if (attribute != Orvane::ACTOR_ATTRIBUTE::NONE)
    playSE(byElement.at(static_cast<std::size_t>(attribute) - 1));
}
void BattleSoundProduction::SE_ATTACK_ENEMY() { playSE("SE-10ATTACK2_MAGIC"); }
void BattleSoundProduction::SE_SKILL_PLAY() { playSE("SE-11DAMAGED1_NONE"); }
void BattleSoundProduction::SE_COIN_PICKUP() { playSE("SE-42PICKUP_COIN"); }
void BattleSoundProduction::SE_USED_HEAL() { playSE("SE-43HEAL"); }
void BattleSoundProduction::SE_ENEMY_EXPLOSION() { playSE("SE-44DEFEAT"); }
// Uses the same two sounds as SE_SCOUT_SUCCESS and SE_SCOUT_DEFEAT, so replacing a sound file
// changes both places.
void BattleSoundProduction::SE_FANFARE(bool won) { playSE(won ? "JG-1VICTORY1" : "SE-4DEFEAT"); }

void BattleSoundProduction::SE_COUNTDOWN_LOOP() {
  // The same sound as in SE_TIME_COUNTDOWN2, but on a channel that can be stopped. A second start
  // overwrites the stored channel, so call SE_LOOP_STOP before starting again.
  countdownChannel_ = SoundManager::Instance()->PlayEditableSE("SE-41COUNTDOWN2", true);
}
void BattleSoundProduction::SE_LOOP_STOP() {
  // The exchange leaves -1 behind, so a channel is handed back once. A stop without a start passes
  // -1.
  SoundManager::Instance()->InitEditableSE(std::exchange(countdownChannel_, -1), false);
}
// The single beats don't use countdownChannel_, so SE_LOOP_STOP doesn't refer to them.
void BattleSoundProduction::SE_TIME_COUNTDOWN1() { playSE("SE-40COUNTDOWN1"); }
void BattleSoundProduction::SE_TIME_COUNTDOWN2() { playSE("SE-41COUNTDOWN2"); }

void BattleSoundProduction::SE_SWELL() { playSE("SE-49SWELL"); }
void BattleSoundProduction::SE_SCOUT_START() { playSE("SE-50SCOUT"); }
void BattleSoundProduction::SE_GIFT_ADD() { playSE("SE-52ADD"); }
void BattleSoundProduction::SE_GIFT_REMOVE() { playSE("SE-53MINUS"); }
void BattleSoundProduction::SE_PUSH_SCOUT() { playSE("SE-54SCOUTENT"); }
void BattleSoundProduction::SE_SCOUT_ANIM() { playSE("SE-55PRESENT"); }
void BattleSoundProduction::SE_HEART() { playSE("SE-56SUCCESS"); }
void BattleSoundProduction::SE_DOWN_HEART() { playSE("SE-57FAILURE"); }
void BattleSoundProduction::SE_SCOUT_SUCCESS() { playSE("JG-1VICTORY1"); }
void BattleSoundProduction::SE_SCOUT_DEFEAT() { playSE("SE-4DEFEAT"); }
void BattleSoundProduction::SE_SCOUT_ESCAPE() { playSE("SE-58ESCAPE"); }
