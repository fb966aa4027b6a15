#include "game/ui/banner/MapBannerLink.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/DevelopmentKeys.h"
#include "game/core/GameManager.h"
#include "game/ui/widgets/PageMarker.h"

namespace Orvane {

COMPONENT(MapBannerLink)

void MapBannerLink::started() {
  game().mapBannerLink = *this;
  listenToFlicks();
  for (const Ref<Object>& arrow : {m_prev, m_next})
    arrow->get<Button>().onClick.add(*this, [] { playSE(tapSound); });
  loadBanner();
}

void MapBannerLink::destroyed() {
  auto& registered = game().mapBannerLink;
  if (registered.get() == this) registered = {};
}

void MapBannerLink::loadBanner() {
  m_loading = true;
  runLasting(GetBanners());
}

// --- building

// Hides the strip when there are no banners or a picture can't be loaded. Keeps running during a battle, so
// that pictures are loaded then as well.
Step<> MapBannerLink::GetBanners() {
  const auto valid = MasterBannerInfo::createNowList();
  if (valid.empty()) {
    object().setActive(false);
    co_return;
  }
  for (const MasterBannerInfo* info : valid) {
    m_banners.push_back(m_bannerPrefab.instantiate<BannerItem>(m_contentParent.get()));
    m_banners.back()->SetBannerInfo(*info);
    m_bannerIndexs.push_back(m_indexPrefab.instantiate(m_indexParent.get()));
  }
  setIndex();
  co_await until(
      [this] { return isPictureMissing() || std::ranges::all_of(m_banners, &BannerItem::loaded); });
  if (isPictureMissing()) {
    object().setActive(false);
    co_return;
  }
  co_await until([this] { return active(); });  // the layout has no positions before
  m_loading = false;
  if (m_banners.size() < 2) {
    m_prev->setActive(false);
    m_next->setActive(false);
    m_pause = true;
    co_return;
  }
  const auto copy = [this](const Ref<BannerItem>& banner) -> Object& {
    BannerItem& made = m_bannerPrefab.instantiate<BannerItem>(m_contentParent.get());
    made.SetBannerImage(banner->m_imgBanner->sprite);
    return made.object();
  };
  copy(m_banners.back()).toFirst();
  copy(m_banners.front()).toLast();
  co_await nextFrame();
  SetPositionIndex(1);
  m_pause = false;
}

bool MapBannerLink::isPictureMissing() const {
  return std::ranges::any_of(m_banners,
                             [](const auto& banner) { return banner->loaded() && !banner->succeeded(); });
}

// --- moving

void MapBannerLink::frame() {
  if (stopFlagCheck() || !checkSubStateOK()) return;
  m_duration += world().frameSeconds();
  if (m_duration >= m_intervaltime) return nextEvent();
  if (DevelopmentKeys::down('o')) prevEvent();
  if (DevelopmentKeys::down('p')) nextEvent();
  if (DevelopmentKeys::down('i')) SetMoveIndex(0);
  if (DevelopmentKeys::down('k')) SetMoveIndex(childCount() - 1);
}

Vec2 MapBannerLink::positionOf(int index) const {
  const float pages = m_contentParent->size().x - m_contentParent->get<HorizontalLayout>().padding.left;
  return {-pages * static_cast<float>(index) / static_cast<float>(childCount()), 0};
}

Tween MapBannerLink::slide(int index, float seconds) {
  m_index = index;
  m_moving = true;
  m_duration = 0;
  m_bannerTapIndexState = false;
  return moveAnchoredX(*m_contentParent, positionOf(index).x, seconds).ease(Ease::inOutQuad);
}

void MapBannerLink::nextEvent() {
  if (stopFlagCheck() || m_index >= childCount() - 1) return;
  slide(m_index + 1, m_movetime).then([this] {
    SetPositionIndex(m_index);
    m_moving = false;
  });
}

void MapBannerLink::prevEvent() {
  if (stopFlagCheck() || m_index < 1) return;
  slide(m_index - 1, m_movetime).then([this] {
    SetPositionIndex(m_index);
    m_moving = false;
  });
}

void MapBannerLink::SetMoveIndex(int index) {
  if (stopFlagCheck()) return;
  slide(std::clamp(index, 1, static_cast<int>(m_banners.size())), m_movetime / 2).then([this] {
    setIndex();
    m_moving = false;
  });
}

void MapBannerLink::SetPositionIndex(int index) {
  const int copyOfFirst = childCount() - 1;
  m_index = index < 1 ? copyOfFirst - 1 : index >= copyOfFirst ? 1 : index;
  m_contentParent->setAnchoredPosition(positionOf(m_index));
  setIndex();
}

void MapBannerLink::setIndex() {
  const int count = static_cast<int>(m_bannerIndexs.size());
  const int lit = m_index >= 1 && m_index <= count ? m_index - 1 : 0;
  PageMarker::light(*m_indexParent, lit);
  m_bannerTapIndexState = false;
}

// --- touches

bool MapBannerLink::checkStateOK() {
  const StateManager& state = game().state;
  const AppManager& app = AppManager::getInstance();
  if (!Enable || app.IsAppQuitDialog() || state.isForceEvent()) return false;
  if (!isOnMap()) return state.state == StateManager::STATE::MYPAGE;
  return state.isMap() && !nowFadeAction();
}

bool MapBannerLink::checkSubStateOK() {
  const StateManager& state = game().state;
  return !state.isForceEvent() && !state.isMapEvent();
}

void MapBannerLink::listenToFlicks() {
  FlickGesture& gesture = object().add<FlickGesture>();
  using Info = FlickGesture::GestureInfo;
  gesture.SetTouchRectArea(*m_contentParent->parent());
  gesture.SetOnDownEvent([this](const Info&) {
    if (checkStateOK()) m_duringTapInRect = m_bannerTapIndexState = true;
  });
  gesture.SetOnMoveEvent([this](const Info& info) { m_bannerTapIndexState &= info.inRect; });
  gesture.SetOnUpEvent([this](const Info& info) { touchEnded(info.inRect); });
  gesture.SetOnFlickEvent([this](const Info& info) {
    if (checkStateOK() && info.direction == FlickGesture::GestureDirection::LEFT) nextEvent();
    if (checkStateOK() && info.direction == FlickGesture::GestureDirection::RIGHT) prevEvent();
    m_duringTapInRect = m_bannerTapIndexState = false;
  });
  gesture.SetOnCancelEvent([this] { m_duringTapInRect = m_bannerTapIndexState = false; });
}

void MapBannerLink::touchEnded(bool inRect) {
  const bool tapped = m_bannerTapIndexState && inRect && checkStateOK() && !m_moving && !m_loading &&
                      !game().state.isUIProcessing;
  m_duringTapInRect = m_bannerTapIndexState = false;
  if (!tapped) return;
  playSE(tapSound);
  const int last = static_cast<int>(m_banners.size());
  BannerTapEvent(*m_banners.at(std::clamp(m_index, 1, last) - 1));
}

}  // namespace Orvane
