#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/net/api/SaveOption.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/widgets/ToggleSwitchBase.h"

// The options screen. Changes of sound are heard at once; all options are saved, here and on the server, when
// the player leaves the screen.
class UIConfigDialog : public Component {
 public:
  enum ConfigParam { UP, Down };
  static constexpr float defaultparam = 0.166666f;  // change per tap on plus or minus

  Ref<ToggleSwitchBase> m_pushNotif, m_shareAuto;
  Ref<Slider> m_BGMSlider, m_SESlider;
  Ref<Toggle> m_MuteCheckBox;
  Ref<Button> bgmPlus, bgmMinus, sePlus, seMinus, reset;
  FIELDS(m_pushNotif, m_shareAuto, m_BGMSlider, m_SESlider, m_MuteCheckBox, bgmPlus, bgmMinus, sePlus,
         seMinus, reset)

  void SetBGMVolume(float volume);  // the SoundManager also stores the volume in the options
  void SetSEVolume(float volume);
  void SetMute(bool flag);
  void SoundControll(Slider& slider, ConfigParam param);
  void Initialize();  // resets all options

 protected:
  void started() override;

 private:
  Step<> SaveOptionCoroutine();

  Ref<SoundManager> soundManager_;
};

using Orvane::GameController;
using Orvane::MENUTYPE;
using Orvane::Net::Api::SaveOption;

COMPONENT(UIConfigDialog)

namespace {

Orvane::UserOptionInfo& options() { return game().userOptionInfo; }

}  // namespace

void UIConfigDialog::started() {
  soundManager_ = SoundManager::Instance();

  // Set silently, so that opening the screen changes no option.
  m_BGMSlider->setSilently(soundManager_->BgmVolume());
  m_SESlider->setSilently(soundManager_->SEVolume());
  m_MuteCheckBox->setSilently(soundManager_->isMute());
  m_BGMSlider->onChanged.add(*this, [this](float volume) { SetBGMVolume(volume); });
  m_SESlider->onChanged.add(*this, [this](float volume) { SetSEVolume(volume); });
  m_MuteCheckBox->onChanged.add(*this, [this](bool flag) { SetMute(flag); });

  const auto step = [this](Ref<Button> button, Ref<Slider> slider, ConfigParam param) {
    button->onClick.add(*this, [this, slider, param] {
      playSE(tapSound);
      SoundControll(*slider, param);
    });
  };
  step(bgmPlus, m_BGMSlider, UP);
  step(bgmMinus, m_BGMSlider, Down);
  step(sePlus, m_SESlider, UP);
  step(seMinus, m_SESlider, Down);
  reset->onClick.add(*this, [this] { Initialize(); });

  m_shareAuto->Init(options().shareAuto, [](bool flag) { options().shareAuto = flag; });
  m_pushNotif->Init(options().pushNotification, [](bool flag) { options().pushNotification = flag; });
  UIPageFooter::Create(object())->SetReturnEvent([this] { run(SaveOptionCoroutine()); });
}

void UIConfigDialog::SetBGMVolume(float volume) { soundManager_->BgmVolume(volume); }

void UIConfigDialog::SetSEVolume(float volume) { soundManager_->SEVolume(volume); }

void UIConfigDialog::SetMute(bool flag) {
  playSE(tapSound);
  soundManager_->Mute(flag);
}

void UIConfigDialog::SoundControll(Slider& slider, ConfigParam param) {
  slider.set(slider.value() + (param == UP ? defaultparam : -defaultparam));
}

void UIConfigDialog::Initialize() {
  playSE(tapSound);
  const SoundVolume first;
  m_BGMSlider->set(first.BGM);
  m_SESlider->set(first.SE);
  soundManager_->Mute(false);
  m_MuteCheckBox->setSilently(soundManager_->isMute());
  for (ToggleSwitchBase* change : {m_shareAuto.get(), m_pushNotif.get()})
    if (!change->isOn()) change->PushToggleButton();
}

Step<> UIConfigDialog::SaveOptionCoroutine() {
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("SaveOption");
  soundManager_->VolumeSet();  // the sliders do not reach the channels of looping effects
  GameController::getInstance()->saveForce();
  const auto call = Orvane::Net::Api::send<SaveOption>(nullptr);
  co_await replyTo(call);
  game().setUITransition(MENUTYPE::MAINMENU);
  // The shared error dialog, if it is open, has already told the player.
  if (!call->GetResponse().success && !game().state.isCommonConnectErrorDialog)
    Dialog().head("エラー").text("通信エラーが発生しました。").close().open();
}
