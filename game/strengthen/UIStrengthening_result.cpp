/*
 * Replays the gained experience on two gauges, then shows the values before and after. Each
 * ExpReplay runs its own routine, and UIStrengthening_result checks both in frame() and calls back
 * when neither is running. Skipping stops the routines and sets the final values, so it reaches
 * the next page by the same check.
 */
#include "game/strengthen/UIStrengthening_result.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/strengthen/UIStrengthening.h"

using namespace Orvane;

COMPONENT(ExpReplay)
COMPONENT(UIStrengthening_result)
COMPONENT(UIStrengthening_resultDetails)

// --- one gauge

void ExpReplay::start(const LevelGain& gain) {
  const auto& [before, after] = gain;
  after_ = after;
  // Without a gain no routine starts. ended() is then true from the beginning and only the other
  // gauge is waited for.
  if (before.level == after.level && before.exp == after.exp) return skip();
  level->text = std::to_string(before.level);
  gauge->set(before.share());
  replay_ = run(replay(before));
}

void ExpReplay::skip() {
  // The routine stops first, so that it cannot start another fill after the tweens are cancelled.
  replay_.stop();
  cancelTweens(gauge->object());
  level->text = std::to_string(after_.level);
  gauge->set(after_.share());
}

// Fills the gauge once for each level. The level-up picture follows every full gauge. When the monster
// reaches the last level of all, the gauge stays full.
Step<> ExpReplay::replay(LevelProgress before) {
  // From level 3, half full, to level 6, which is not the last: the first fill runs from 0.5 to 1
  // in 0.75 seconds at animSpd 1 and flashes 4, the loop flashes 5 and 6, and the last fill stops
  // at the new share.
  const int gained = after_.level - before.level;
  co_await fill(before.share(), gained > 0 ? 1 : after_.share(), animSpd - 0.5f * before.share());
  if (gained == 0) co_return;
  flash(before.level + 1);
  if (gained == 1 && after_.isMax()) co_return;
  for (int reached = before.level + 2; reached <= after_.level - (after_.isMax() ? 1 : 0); ++reached) {
    co_await fill(0, 1, animSpd);
    flash(reached);
  }
  co_await fill(0, after_.share(), animSpd);
  level->text = std::to_string(after_.level);
}

// The tween is tied to the gauge's object, through which skip() cancels it.
Tween ExpReplay::fill(float from, float to, float seconds) {
  return tween(gauge->object(), from, to, seconds, [this](float share) { gauge->set(share); });
}

void ExpReplay::flash(int reached) {
  // One sound is loud enough when the monster and its skill rise in the same frame.
  static double sounded = -1;
  // The exchange stores the present time and returns the earlier one. A second call in the same
  // frame finds them equal and stays silent.
  if (std::exchange(sounded, world().time()) != world().time()) playSE("SE-7LEVEL_UP");
  level->text = std::to_string(reached);
  Object& picture = levelUp->object();
  cancelTweens(picture);
  tween(picture, 0, 1, 0.5f, [this](float done) {
    levelUp->object().setLocalPosition({0, 10 * done});
    levelUp->color.a = 1 - done * done;
  });
}

// --- both gauges

void UIStrengthening_result::SetInit(const LevelGain& ofMonster, const LevelGain& ofSkill,
                                     std::function<void()> done) {
  done_ = std::move(done);
  monster->start(ofMonster);
  skill->start(ofSkill);
}

void UIStrengthening_result::SkipButtonEvent() {
  playSE(tapSound);
  monster->skip();
  skill->skip();
}

void UIStrengthening_result::frame() {
  // Empties done_ before calling it, so the callback runs once although frame() goes on.
  if (done_ && monster->ended() && skill->ended()) std::exchange(done_, {})();
}

// --- the values

void UIStrengthening_resultDetails::SetInit(const MonsterInfo& targetInfo, const MonsterInfo& afterMonster) {
  plate->show(targetInfo, afterMonster);
  for (const bool isMonster : {true, false})
    if (LevelProgress::of(afterMonster, isMonster).isMax())
      (isMonster ? plate->levelGauge : plate->skillGauge)->hideText();
  _BackButton->onClick.add(*this, [] {
    playSE("SE-5FIELD_TAP");
    game().setUITransition(MENUTYPE::MONSTERRAIN);
  });
  // The monster is captured by value, because the inner callback runs for the new screen and may
  // outlive this page.
  _NextButton->onClick.add(*this, [afterMonster] {
    playSE(tapSound);
    game().setUITransition(MENUTYPE::MONSTERRAIN, [afterMonster](Object& screen) {
      screen.get<UIStrengthening>().MonsterSet(afterMonster);
    });
  });
}

// Presses the real button, so the back key gets the same sound and transition. It returns true
// even if the button is not usable yet.
bool UIStrengthening_resultDetails::backPressed() {
  if (_BackButton->usable()) _BackButton->press();
  return true;
}
