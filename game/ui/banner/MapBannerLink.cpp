/*
 * Builds the strip, moves it, and tells swipes from taps. GetBanners() creates the banners and
 * dots, waits for the pictures and then adds the copies at both ends; until it clears loading_ and
 * isPaused_, stopFlagCheck() holds back every movement. The timer and the flicks both go through
 * nextEvent() and prevEvent(), which slide the row and then settle it with SetPositionIndex().
 * During a slide moving_ is set, so a second one can't start.
 */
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
  // Another strip may have registered itself in the meantime; its entry must stay.
  if (registered.get() == this) registered = {};
}

void MapBannerLink::loadBanner() {
  loading_ = true;
  runLasting(GetBanners());
}

// --- building

// Hides the strip when there are no banners or a picture can't be loaded. Keeps running during a battle, so
// that pictures are loaded then as well.
Step<> MapBannerLink::GetBanners() {
  const auto valid = MasterBannerInfo::createNowList();
  if (valid.empty()) {
    // loading_ stays true here and after a missing picture, so a hidden strip neither moves nor
    // accepts taps.
    object().setActive(false);
    co_return;
  }
  for (const MasterBannerInfo* info : valid) {
    banners_.push_back(m_bannerPrefab.instantiate<BannerItem>(m_contentParent.get()));
    banners_.back()->SetBannerInfo(*info);
    marks_.push_back(m_indexPrefab.instantiate(m_indexParent.get()));
  }
  setIndex();
  co_await until([this] { return isPictureMissing() || std::ranges::all_of(banners_, &BannerItem::loaded); });
  if (isPictureMissing()) {
    object().setActive(false);
    co_return;
  }
  co_await until([this] { return active(); });  // the layout has no positions before
  loading_ = false;
  // A single banner gets no copies and never slides, as isPaused_ stays set. It can still be
  // tapped, because touchEnded() tests loading_ but not isPaused_.
  if (banners_.size() < 2) {
    m_prev->setActive(false);
    m_next->setActive(false);
    isPaused_ = true;
    co_return;
  }
  // The copies get only the picture. They have no record and are not in banners_, so a tap must
  // always be led to an original. Banners A, B, C become the row C A B C A.
  const auto copy = [this](const Ref<BannerItem>& banner) -> Object& {
    BannerItem& made = m_bannerPrefab.instantiate<BannerItem>(m_contentParent.get());
    made.SetBannerImage(banner->m_imgBanner->sprite);
    return made.object();
  };
  copy(banners_.back()).toFirst();
  copy(banners_.front()).toLast();
  // positionOf() divides the row's width by its number of children, so the layout needs a frame to
  // take in the two copies first.
  co_await nextFrame();
  SetPositionIndex(1);
  isPaused_ = false;
}

bool MapBannerLink::isPictureMissing() const {
  return std::ranges::any_of(banners_,
                             [](const auto& banner) { return banner->loaded() && !banner->succeeded(); });
}

// --- moving

void MapBannerLink::frame() {
  // Time counts only while the strip is free to move, so the interval doesn't run on during a
  // slide or a map event.
  if (stopFlagCheck() || !checkSubStateOK()) return;
  duration_ += world().frameSeconds();
  if (duration_ >= m_intervaltime) return nextEvent();
  if (DevelopmentKeys::down('o')) prevEvent();
  if (DevelopmentKeys::down('p')) nextEvent();
  if (DevelopmentKeys::down('i')) SetMoveIndex(0);
  if (DevelopmentKeys::down('k')) SetMoveIndex(childCount() - 1);
}

// The left padding doesn't belong to the pages. A row 1520 wide with a padding of 20 and 5
// children has pages of 300, so index 1 lies at x = -300.
Vec2 MapBannerLink::positionOf(int index) const {
  const float pages = m_contentParent->size().x - m_contentParent->get<HorizontalLayout>().padding.left;
  return {-pages * static_cast<float>(index) / static_cast<float>(childCount()), 0};
}

// index_ names the target from the start of the slide, not from its end. The caller has to clear
// moving_ in then(), or the strip stays blocked. The interval starts anew, and a touch that is
// being held can no longer become a tap.
Tween MapBannerLink::slide(int index, float seconds) {
  index_ = index;
  moving_ = true;
  duration_ = 0;
  mayBeTap_ = false;
  return moveAnchoredX(*m_contentParent, positionOf(index).x, seconds).ease(Ease::inOutQuad);
}

void MapBannerLink::nextEvent() {
  if (stopFlagCheck() || index_ >= childCount() - 1) return;
  slide(index_ + 1, m_movetime).then([this] {
    SetPositionIndex(index_);
    moving_ = false;
  });
}

void MapBannerLink::prevEvent() {
  if (stopFlagCheck() || index_ < 1) return;
  slide(index_ - 1, m_movetime).then([this] {
    SetPositionIndex(index_);
    moving_ = false;
  });
}

// Stays on the originals: with three banners, 0 goes to 1 and 4 goes to 3. As it can't end on a
// copy, it needs no jump afterwards, only the right dot.
void MapBannerLink::SetMoveIndex(int index) {
  if (stopFlagCheck()) return;
  slide(std::clamp(index, 1, static_cast<int>(banners_.size())), m_movetime / 2).then([this] {
    setIndex();
    moving_ = false;
  });
}

// Replaces the position of a copy by that of its original. With three banners there are 5 children
// and copyOfFirst is 4: index 4 becomes 1, and index 0 becomes 3.
void MapBannerLink::SetPositionIndex(int index) {
  const int copyOfFirst = childCount() - 1;
  index_ = index < 1 ? copyOfFirst - 1 : index >= copyOfFirst ? 1 : index;
  m_contentParent->setAnchoredPosition(positionOf(index_));
  setIndex();
}

void MapBannerLink::setIndex() {
  const int count = static_cast<int>(marks_.size());
  // Before the first positioning index_ is 0, which lights the first dot.
  const int lit = index_ >= 1 && index_ <= count ? index_ - 1 : 0;
  PageMarker::light(*m_indexParent, lit);
  mayBeTap_ = false;
}

// --- touches

bool MapBannerLink::checkStateOK() {
  const StateManager& state = game().state;
  const AppManager& app = AppManager::getInstance();
  if (!Enable || app.IsAppQuitDialog() || state.isForceEvent()) return false;
  // Away from the map only the home screen counts; on the map the portal cards must be at rest
  // too.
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
    if (checkStateOK()) duringTapInRect_ = mayBeTap_ = true;
  });
  // Once the finger has left the strip, coming back doesn't make the touch a tap again.
  gesture.SetOnMoveEvent([this](const Info& info) { mayBeTap_ &= info.inRect; });
  gesture.SetOnUpEvent([this](const Info& info) { touchEnded(info.inRect); });
  gesture.SetOnFlickEvent([this](const Info& info) {
    if (checkStateOK() && info.direction == FlickGesture::GestureDirection::LEFT) nextEvent();
    if (checkStateOK() && info.direction == FlickGesture::GestureDirection::RIGHT) prevEvent();
    duringTapInRect_ = mayBeTap_ = false;
  });
  gesture.SetOnCancelEvent([this] { duringTapInRect_ = mayBeTap_ = false; });
}

void MapBannerLink::touchEnded(bool inRect) {
  const bool tapped =
      mayBeTap_ && inRect && checkStateOK() && !moving_ && !loading_ && !game().state.isUIProcessing;
  duringTapInRect_ = mayBeTap_ = false;
  if (!tapped) return;
  playSE(tapSound);
  const int last = static_cast<int>(banners_.size());
  // A lone banner keeps index_ at 0, which the clamp turns into 1 and so into the first entry.
  BannerTapEvent(*banners_.at(std::clamp(index_, 1, last) - 1));
}

}  // namespace Orvane
