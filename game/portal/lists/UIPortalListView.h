#pragma once
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"

namespace Orvane {

// The cards at the foot of the map: the chosen portal between its neighbours, to be flicked or dragged to
// the next one. From here the player checks in, or joins the fight against a boss.
class UIPortalListView : public Component, public PointerListener, public BackListener {
 public:
  static void open(std::int64_t portalId);  // nothing for a portal that the map does not show
  static void closeView();

  Ref<Object> m_strip;
  FIELDS(m_strip)

  bool isOnView() const { return m_bOnView; }
  static bool nowFadeAction();  // on their way in or out
  // The map leaves the finger alone meanwhile, and for a moment afterwards.
  bool isSwipe() const { return m_bSwipe; }
  bool isTouchEnd() const;

  void onCheckinTap();
  void onBossTap();
  void onArrowTap(int direction);
  void operations(Operations& list) override {
    OPERATION(onCheckinTap)
    OPERATION(onBossTap)
    OPERATION(onArrowTap)
    list.push_back(
        {"closeView", [](std::string_view) { closeView(); }});  // for the banners, which know no portals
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
  float m_currentY = 0;
  double touchAt_ = 0, m_untouchAt = -1, filledAt_ = 0;
  bool m_bOnView = false, m_bSwipe = false;
};

}  // namespace Orvane
