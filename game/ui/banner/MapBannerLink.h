#pragma once
#include <functional>
#include <vector>

#include "game/base/Engine.h"
#include "game/ui/banner/BannerItem.h"
#include "game/ui/widgets/FlickGesture.h"

namespace Orvane {

// The strip of banners on the home screen and the map. It moves on by itself and can be swiped, in a circle:
// each end of the row holds a copy of the banner at the other end, from which the strip jumps unnoticed to
// the original. A tap opens the banner's menu.
class MapBannerLink : public Component {
 public:
  static inline bool Enable = true;  // scenes switch all strips on and off

  Ref<Object> m_contentParent;  // the row of banners
  Ref<Object> m_indexParent;    // the row of dots
  Template m_bannerPrefab;
  Template m_indexPrefab;  // with the children "on" and "off"
  Ref<Object> m_prev, m_next;
  FIELDS(m_contentParent, m_indexParent, m_bannerPrefab, m_indexPrefab, m_prev, m_next)

  static constexpr float m_intervaltime = 5, m_movetime = 0.5f;  // seconds

  // Whether the portal cards on the map are sliding in or out. Set by the cards.
  static inline std::function<bool()> nowFadeAction = [] { return false; };

  void loadBanner();
  bool checkTapInRect() const { return duringTapInRect_; }
  static bool checkStateOK();     // the strip may react to touches
  static bool checkSubStateOK();  // no dialog, server call or map event is active

  void nextEvent();
  void prevEvent();
  void SetMoveIndex(int index);
  void SetPositionIndex(int index);  // without animation
  int index() const { return index_; }
  static void BannerTapEvent(BannerItem& banner);
  void operations(Operations& list) override {
    OPERATION(nextEvent)
    OPERATION(prevEvent)
  }

 protected:
  void started() override;
  void frame() override;
  void destroyed() override;

 private:
  Step<> GetBanners();
  bool isPictureMissing() const;
  int childCount() const { return static_cast<int>(m_contentParent->children().size()); }
  Vec2 positionOf(int index) const;
  Tween slide(int index, float seconds);
  void setIndex();
  bool stopFlagCheck() const { return loading_ || moving_ || isPaused_ || !Enable; }
  void listenToFlicks();
  void touchEnded(bool inRect);

  std::vector<Ref<BannerItem>> banners_;
  std::vector<Ref<Object>> marks_;
  int index_ = 0;  // position in the row: 1 is the first banner; 0 and the last position are copies
  float duration_ = 0;
  bool moving_ = false, loading_ = false, isPaused_ = true;
  // A touch is held; it may still become a tap.
  bool duringTapInRect_ = false, mayBeTap_ = false;
};

}  // namespace Orvane
