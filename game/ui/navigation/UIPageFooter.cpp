/*
 * Connects the footer's three buttons with replaceable callbacks and sounds. A tap and the back
 * key take the same path, since InvokeBackButton() presses the return button after checking that
 * the game and the surrounding screen are ready for it.
 */
#include "game/ui/navigation/UIPageFooter.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/UIController.h"

using Orvane::StateManager;
using Orvane::UIController;

COMPONENT(UIPageFooter)

UIPageFooter* UIPageFooter::Create(Object& parent) {
  const Template prefab = Orvane::LoadManager::load("Prefabs/UI/UIPageFooter");
  return prefab ? &prefab.instantiate<UIPageFooter>(&parent) : nullptr;
}

void UIPageFooter::started() {
  // The handlers look up the callback when tapped, so events and sounds can still be set or
  // changed after started().
  m_backButton->onClick.add(*this, [this] { back_(); });
  m_extraButton1->onClick.add(*this, [this] { extra1_(); });
  m_extraButton2->onClick.add(*this, [this] { extra2_(); });
}

// Works on a copy, because the callback may destroy this footer before the sound is played.
void UIPageFooter::Tap::operator()() const {
  if (!callback) return;
  const Tap tap = *this;
  tap.callback();
  playSE(tap.sound);
}

void UIPageFooter::SetReturnEvent(onClickEvent callback) {
  back_.callback = std::move(callback);
  // Resets the picture to BACK, so another label has to be set after this call.
  SetReturnLabel(BACK);
}
void UIPageFooter::SetExtraEvent1(onClickEvent callback) {
  extra1_.callback = std::move(callback);
  // Setting an event also makes the extra button appear.
  m_extraButton1->object().setActive(true);
}
void UIPageFooter::SetExtraEvent2(onClickEvent callback) {
  extra2_.callback = std::move(callback);
  m_extraButton2->object().setActive(true);
}

void UIPageFooter::setLabel(Image& image, UI_FOOTER_LABEL label) {
  image.sprite = game().GetTextureSet().GetButtonLabel(label);
  image.setNativeSize();
}

bool UIPageFooter::InvokeBackButton() {
  const StateManager& state = game().state;
  if (state.isForceEvent() || !m_backButton->interactable || blockingGroup(m_backButton->object()))
    return false;
  const UIController* screen = object().findInParents<UIController>();
  // During a fade the screen is not in WAIT, so the back key cannot trigger the return callback a
  // second time while the screen leaves.
  if (!screen || screen->state() != UIController::WAIT) return false;
  if (state.state != StateManager::STATE::UI || state.mapState != StateManager::MAPSTATE::DEFAULT)
    return false;
  m_backButton->press();
  return true;
}
