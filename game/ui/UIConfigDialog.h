#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"
#include "game/ui/ToggleSwitchBase.h"

// The options screen. Sound changes are heard at once; everything is kept, here and on the server, when the
// player leaves.
class UIConfigDialog : public Component {
 public:
  enum ConfigParam { UP, Down };
  static constexpr float defaultparam = 0.166666f;  // a tap on plus or minus

  Ref<ToggleSwitchBase> m_pushNotif, m_shareAuto;
  Ref<Slider> m_BGMSlider, m_SESlider;
  Ref<Toggle> m_MuteCheckBox;
  Ref<Button> bgmPlus, bgmMinus, sePlus, seMinus, reset;
  FIELDS(m_pushNotif, m_shareAuto, m_BGMSlider, m_SESlider, m_MuteCheckBox, bgmPlus, bgmMinus, sePlus,
         seMinus, reset)

  void SetBGMVolume(float volume);  // the player of sounds also notes it in the options
  void SetSEVolume(float volume);
  void SetMute(bool flag);
  void SoundControll(Slider& slider, ConfigParam param);
  void Initialize();  // everything as it was at first

 protected:
  void started() override;

 private:
  Step<> SaveOptionCoroutine();

  Ref<SoundManager> m_SoundManager;
};
