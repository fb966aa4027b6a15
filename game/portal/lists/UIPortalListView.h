#pragma once
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"

namespace Orvane {

// The cards at the bottom of the map: the selected portal between its neighbours, which the player reaches by
// swiping. From here the player checks in or joins a boss fight.
class UIPortalListView : public Component, public PointerListener, public BackListener {
 public:
  static void open(std::int64_t portalId);  // does nothing for a portal that the map does not show
  static void closeView();

  Ref<Object> m_strip;
  FIELDS(m_strip)

  bool isOnView() const { return isOnView_; }
  static bool nowFadeAction();  // the cards are sliding in or out
  // The map ignores touches while the cards are dragged, and until isTouchEnd() is true again.
  bool isSwipe() const { return swiping_; }
  bool isTouchEnd() const;

  void onCheckinTap();
  void onBossTap();
  void onArrowTap(int direction);
  void operations(Operations& list) override {
    OPERATION(onCheckinTap)
    OPERATION(onBossTap)
    OPERATION(onArrowTap)
    // Called by the banners, which can't include this class.
    list.push_back({"closeView", [](std::string_view) { closeView(); }});
  }

  void pointerEntered(const PointerEvent& event) override;
  bool dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;
  bool backPressed() override;

 protected:
  void created() override;
  void frame() override;

 private:
  void fade(bool in);
  void updateListView();
  void moveContents(int direction);
  bool isAtRest() const;
  Step<> enterFight(std::int64_t bossId);

  Tween fade_, slide_;
  float currentY_ = 0;
  double touchAt_ = 0, untouchAt_ = -1, filledAt_ = 0;
  bool isOnView_ = false, swiping_ = false;
};

}  // namespace Orvane
