#include "engine/ui/Slider.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"

// Connects its object's slider to one of the two volumes. Every change is heard and stored at once.
class SoundConfigSlider : public Component {
 public:
  enum NowObject { BGM, SE };
  int _ThisMode = BGM;
  FIELDS(_ThisMode)

 protected:
  void started() override;
};

COMPONENT(SoundConfigSlider)

void SoundConfigSlider::started() {
  const Ref<SoundManager> player = SoundManager::Instance();
  Slider& slider = object().get<Slider>();
  // Set before the listener is added, so that showing the volume does not store it.
  slider.setSilently(_ThisMode == BGM ? player->BgmVolume() : player->SEVolume());
  slider.onChanged.add(*this, [this, player](float value) {
    _ThisMode == BGM ? player->BgmVolume(value) : player->SEVolume(value);
  });
}
