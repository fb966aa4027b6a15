/*
 * Offers a paid retry and shows whether the player can afford it. DialogReset must come before
 * SelectStart, which uses its result to pick the guide's animation and to decide whether the
 * button is ever enabled.
 */
#include "game/battle_view/boss/ChallengeAgainDialog.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {

COMPONENT(ChallengeAgainDialog)

void ChallengeAgainDialog::created() {
  _OkButton->onClick.add([this] { PushOkButton(); });
}

void ChallengeAgainDialog::DialogReset(int cost) {
  // Having exactly the price is enough.
  affordable_ = game().user->money >= cost;
  _ItemText->text = UINumber::grouped(game().user->money);
  _CostText->text = "×" + std::to_string(cost);
  _SpeechText->text = affordable_ ? "まだいけるよ！\nコインを使って\nもういちど挑戦する？"
                                  : "うーん…\nコインがたりない\nみたい。";
}

void ChallengeAgainDialog::SelectStart() {
  _DialogObject->setActive(true);
  affordable_ ? AnimStart() : AnimStart_um();
  // The dialog opens while the player is still tapping at the boss. The button waits a moment, so that such a
  // tap does not pay.
  _OkButton->interactable = false;
  // offerRetry can call this again while the dialog is open, so an earlier scaling may still be
  // running.
  cancelTweens(*window);
  after(*window, 0.8f, [this] { _OkButton->interactable = affordable_; });
  window->setScale(0.9f);
  scaleTo(*window, 1, 0.2f).ease(Ease::outBack);
}

void ChallengeAgainDialog::PushOkButton() {
  if (!pushOkCallback_) return;
  playSE(SoundManager::USE_CURRENCY);
  // Closing comes first, so that a callback which reopens the dialog is not undone.
  SelectEnd();
  pushOkCallback_();
}

// `once` must not be empty, as its first entry is played unconditionally; the rest are queued
// before `then`.
void ChallengeAgainDialog::talk(std::initializer_list<const char*> once, const char* then) {
  guide->play(*once.begin(), false);
  for (const char* next : std::span(once).subspan(1)) guide->queue(next, false);
  guide->queue(then, true);
}

}  // namespace Orvane
