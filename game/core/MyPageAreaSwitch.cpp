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
  gesture_ = object().add<FlickGesture>();
  gesture_->SetTouchRectArea(*m_touchArea);
  gesture_->SetIgnoreTouchRectArea(*m_ignoreTouchArea);
  gesture_->SetOnDownEvent([this](const FlickGesture::GestureInfo&) {
    if (!mayMove()) return static_cast<void>(gesture_->isClick = false);
    downX_ = object().localPosition().x;
  });
  gesture_->SetOnMoveEvent([this](const FlickGesture::GestureInfo& finger) {
    if (!mayMove()) return static_cast<void>(gesture_->isClick = false);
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
  return m_movePermission && !state.isUI() && !state.isForceEvent() && !nowSwitching_;
}

void MyPageAreaSwitch::place(float x) {
  const auto move = [](Object& layer, float to) { layer.setLocalPosition({to, layer.localPosition().y}); };
  move(object(), x);
  move(*m_frontbg, x);
  move(*m_farbg, x * farShare);
}

void MyPageAreaSwitch::MoveAreaRight() {
  if (nowArea_ != NOW_AREA::RIGHT) slide(nowArea_ == NOW_AREA::CENTER ? NOW_AREA::RIGHT : NOW_AREA::CENTER);
}
void MyPageAreaSwitch::MoveAreaLeft() {
  if (nowArea_ != NOW_AREA::LEFT) slide(nowArea_ == NOW_AREA::CENTER ? NOW_AREA::LEFT : NOW_AREA::CENTER);
}

void MyPageAreaSwitch::slide(NOW_AREA to) {
  if (nowSwitching_) return;
  nowSwitching_ = true;
  m_rightMove->interactable = to != NOW_AREA::RIGHT;
  m_leftMove->interactable = to != NOW_AREA::LEFT;
  const float x = to == NOW_AREA::CENTER ? 0 : to == NOW_AREA::RIGHT ? -reach() : reach();
  tween(object(), object().localPosition().x, x, m_moveTime, [this](float at) { place(at); })
      .ease(Ease::outExpo)
      .then([this, to] {
        nowArea_ = to;
        nowSwitching_ = false;
      });
}

void MyPageAreaSwitch::AreaReset() {
  if (gesture_) gesture_->isClick = false;
  cancelTweens(object());
  nowSwitching_ = false;
  nowArea_ = NOW_AREA::CENTER;
  m_rightMove->interactable = m_leftMove->interactable = true;
  place(0);
}
