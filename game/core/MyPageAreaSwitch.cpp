#include "game/core/MyPageAreaSwitch.h"

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/banner/MapBannerLink.h"

COMPONENT(MyPageAreaSwitch)

namespace {
constexpr float farShare = 0.35f;
}

void MyPageAreaSwitch::started() {
  m_gesture = object().add<FlickGesture>();
  m_gesture->SetTouchRectArea(*m_touchArea);
  m_gesture->SetIgnoreTouchRectArea(*m_ignoreTouchArea);
  m_gesture->SetOnDownEvent([this](const FlickGesture::GestureInfo&) {
    if (!mayMove()) return static_cast<void>(m_gesture->isClick = false);
    downX_ = object().localPosition().x;
  });
  m_gesture->SetOnMoveEvent([this](const FlickGesture::GestureInfo& finger) {
    if (!mayMove()) return static_cast<void>(m_gesture->isClick = false);
    place(std::clamp(downX_ - finger.deltaPos.x, -reach(), reach()));
  });
  const auto tapped = [this](void (MyPageAreaSwitch::*move)()) {
    playSE(tapSound);
    (this->*move)();
  };
  m_rightMove->onClick.add(*this, [tapped] { tapped(&MyPageAreaSwitch::MoveAreaRight); });
  m_leftMove->onClick.add(*this, [tapped] { tapped(&MyPageAreaSwitch::MoveAreaLeft); });
}

float MyPageAreaSwitch::reach() const { return (m_bg->size().x - 540) / 2; }

bool MyPageAreaSwitch::mayMove() const {
  const Orvane::StateManager& state = game().state;
  // The finger is moving the banners, not the background.
  if (const auto& banners = game().mapBannerLink; banners && banners->checkTapInRect()) return false;
  return m_movePermission && !state.isUI() && !state.isForceEvent() && !m_nowSwitching;
}

void MyPageAreaSwitch::place(float x) {
  const auto move = [](Object& layer, float to) { layer.setLocalPosition({to, layer.localPosition().y}); };
  move(object(), x);
  move(*m_frontbg, x);
  move(*m_farbg, x * farShare);
}

void MyPageAreaSwitch::MoveAreaRight() {
  if (m_nowArea != NOW_AREA::RIGHT) slide(m_nowArea == NOW_AREA::CENTER ? NOW_AREA::RIGHT : NOW_AREA::CENTER);
}
void MyPageAreaSwitch::MoveAreaLeft() {
  if (m_nowArea != NOW_AREA::LEFT) slide(m_nowArea == NOW_AREA::CENTER ? NOW_AREA::LEFT : NOW_AREA::CENTER);
}

void MyPageAreaSwitch::slide(NOW_AREA to) {
  if (m_nowSwitching) return;
  m_nowSwitching = true;
  m_rightMove->interactable = to != NOW_AREA::RIGHT;
  m_leftMove->interactable = to != NOW_AREA::LEFT;
  const float x = to == NOW_AREA::CENTER ? 0 : to == NOW_AREA::RIGHT ? -reach() : reach();
  tween(object(), object().localPosition().x, x, m_moveTime, [this](float at) { place(at); })
      .ease(Ease::outExpo)
      .then([this, to] {
        m_nowArea = to;
        m_nowSwitching = false;
      });
}

void MyPageAreaSwitch::AreaReset() {
  if (m_gesture) m_gesture->isClick = false;
  cancelTweens(object());
  m_nowSwitching = false;
  m_nowArea = NOW_AREA::CENTER;
  m_rightMove->interactable = m_leftMove->interactable = true;
  place(0);
}
