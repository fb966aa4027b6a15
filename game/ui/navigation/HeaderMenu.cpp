/*
 * Shows the player's rank, coins, diamonds and access level in the bar at the top, and slides that
 * bar in and out. Values are pushed in through the setters; nothing is polled here. The footer
 * decides when the bar is visible, by way of setHeaderMenuDraw().
 */
#include "game/ui/navigation/HeaderMenu.h"

#include <algorithm>

#include "engine/draw/Drawable.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {

COMPONENT(HeaderMenu)

namespace {

constexpr float slideSeconds = 0.16f, slideWay = 140;

// Fills the gauge in proportion to `value`. `maxValue` 0 (no row for the level) shows an empty gauge.
void fill(Image& gauge, int maxValue, int value) {
  // A value of 30 out of 120 gives 0.25, so the gauge covers a quarter of its parent's width. The
  // clamp below keeps values beyond the maximum from overflowing it.
  const float share = maxValue > 0 ? static_cast<float>(value) / static_cast<float>(maxValue) : 0;
  gauge.object().setAnchors({0, 0}, {std::clamp(share, 0.f, 1.f), 1});
}

}  // namespace

void HeaderMenu::created() { game().headerMenu = *this; }

void HeaderMenu::destroyed() {
  // Leaves the entry alone when another header has taken it over.
  if (game().headerMenu.get() == this) game().headerMenu = nullptr;
}

void HeaderMenu::started() {
  m_diamondPurchase->onClick.add(*this, [] {
    if (!game().state.canMenuOpen()) return;
    playSE(tapSound);
    // The sound confirms the tap even when a switch in progress keeps the shop from opening.
    if (!game().state.isUIProcessing) game().setUITransition(MENUTYPE::SHOP);
  });
}

// The header also fades out, because taller windows show the area above the layout.
void HeaderMenu::setHeaderMenuDraw(bool isDraw) {
  if (shown_ == isDraw) return;
  shown_ = isDraw;
  // Stops a slide the other way that is still running.
  cancelTweens(object());
  CanvasGroup& group = object().get<CanvasGroup>();
  tween(object(), group.alpha, isDraw ? 1 : 0, slideSeconds, [&group](float alpha) { group.alpha = alpha; });
  moveY(object(), isDraw ? 0 : slideWay, slideSeconds).ease(Ease::outCubic);
}

void HeaderMenu::setUserRank(int rank) { m_userRank->text = std::to_string(rank); }
void HeaderMenu::setUserRankExpBar(int maxValue, int value) {
  fill(*m_userRankExpGauge, maxValue, value);
  // The text shows what is still needed, not what has been gained: 30 out of 120 shows 90.
  m_userRankExp->text = std::to_string(maxValue - value);
}
void HeaderMenu::setHaveCoin(int num) { m_haveCoin->text = UINumber::grouped(num); }
void HeaderMenu::setHaveDiamond(int num) { m_haveDiamond->text = UINumber::grouped(num); }
void HeaderMenu::setAccessLevel(int level) { m_accessLevel->text = std::to_string(level); }
void HeaderMenu::setAccessLevelGauge(int maxValue, int value) { fill(*m_accessExpGauge, maxValue, value); }

}  // namespace Orvane
