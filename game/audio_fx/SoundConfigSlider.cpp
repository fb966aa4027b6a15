#include "game/audio_fx/SoundConfigSlider.h"

#include "engine/ui/Slider.h"
#include "game/audio_fx/SoundManager.h"

COMPONENT(SoundConfigSlider)

void SoundConfigSlider::started() {
  SoundManager* player = SoundManager::Instance();
  if (!player) return;
  Slider& slider = object().get<Slider>();
  // Before anybody listens: showing the volume changes nothing.
  slider.setSilently(_ThisMode == BGM ? player->BgmVolume() : player->SEVolume());
  slider.onChanged.add(*this, [this, player](float value) {
    _ThisMode == BGM ? player->BgmVolume(value) : player->SEVolume(value);
  });
}
