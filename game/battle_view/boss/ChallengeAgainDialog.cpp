#include "game/battle_view/boss/ChallengeAgainDialog.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/UINumber.h"

namespace Orvane {

COMPONENT(ChallengeAgainDialog)

void ChallengeAgainDialog::SelectStart(int cost, PushDelegate pushOkCallback) {
  const bool affordable = game().user->money >= cost;
  _ItemText->text = UINumber::grouped(game().user->money);
  _CostText->text = "×" + std::to_string(cost);
  _SpeechText->text = affordable ? "まだいけるよ！\nコインを使って\nもういちど挑戦する？"
                                 : "うーん…\nコインがたりない\nみたい。";
  _DialogObject->setActive(true);
  guide->play(affordable ? "st_stand_talk" : "st_um_start", false);
  guide->queue(affordable ? "st_stand" : "st_um", true);

  _OkButton->onClick.removeAll();
  _OkButton->onClick.add(*this, [this, pay = std::move(pushOkCallback)] {
    playSE(SoundManager::USE_CURRENCY);
    SelectEnd();
    pay();
  });
  // It opens under a finger that is still tapping at the boss, and that must not pay.
  _OkButton->interactable = false;
  cancelTweens(*window);
  after(*window, 0.8f, [this, affordable] { _OkButton->interactable = affordable; });
  window->setScale(0.9f);
  scaleTo(*window, 1, 0.2f).ease(Ease::outBack);
}

}  // namespace Orvane
