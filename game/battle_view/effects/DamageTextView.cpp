/*
 * Draws a damage number whose digits drop in one after another, then lets it rise, fade and
 * destroy itself. Play picks the digit pictures and starts vanish; frame counts the age from which
 * draw works out each digit's place and size.
 */
#include "game/battle_view/effects/DamageTextView.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Sheets.h"

namespace Orvane {

COMPONENT(DamageTextView)

namespace {

constexpr float advance = 31;  // from one digit to the next
constexpr float dropTime = 0.14f, dropDelay = 0.025f, vanishTime = 0.22f;

}  // namespace

// Negative damage shows as 0. A damage of 305 takes the sprites figure3, figure0 and figure5.
void DamageTextView::Play(int damage) {
  for (const char digit : std::to_string(std::max(damage, 0)))
    digits_.push_back(findSprite("Textures/Effect/damage", std::string("figure") + digit));
  run(vanish());
}

void DamageTextView::frame() { age_ += world().frameSeconds(); }

Step<> DamageTextView::vanish() {
  co_await seconds(stays);
  CanvasGroup* group = &object().get<CanvasGroup>();
  moveY(object(), object().localPosition().y + 50, vanishTime).ease(Ease::inQuad);
  co_await tween(object(), 1, 0, vanishTime, [group](float alpha) { group->alpha = alpha; });
  object().destroy();
}

void DamageTextView::draw(Painter& painter, const Affine& toWorld, Color tint) {
  // Centres the row: three digits stand at -31, 0 and 31 before scaling.
  const float left = static_cast<float>(digits_.size() - 1) * advance / -2;
  // Runs from the last digit to the first, so that a left digit lies over its right neighbour.
  for (std::size_t i = digits_.size(); i-- > 0;) {
    const auto index = static_cast<float>(i);
    // Digit 2 starts after 0.05 seconds and has landed at 0.19; before its start the value is
    // negative and it is skipped.
    const float dropped = std::min((age_ - index * dropDelay) / dropTime, 1.f);
    if (dropped < 0 || !digits_[i]) continue;
    // A digit begins at 1.9 times its size and shrinks to its own; outBack overshoots, so it is
    // briefly a little smaller.
    const float away = 1 - eased(Ease::outBack, dropped), scale = size * (1 + away * 0.9f);
    const Vec2 place{(left + index * advance) * size, away * 14 * size + age_ * rise};
    const Vec2 full = digits_[i].size();
    painter.plain(digits_[i], toWorld * Affine::place(place, 0, {scale, scale}),
                  {-full.x / 2, -full.y / 2, full.x, full.y}, tint);
  }
}

}  // namespace Orvane
