/*
 * Plays the arrival of a coupon in three parts: part 1 brings it in, part 2 loops behind the text
 * window until a tap, and part 3 takes it out. Two skeletons, the background and the character,
 * run side by side, and events in the background's animation tell when the picture appears and
 * fades. The button and the back key both only set tapped_, which present() waits for.
 */
#include "game/shop/CouponGetView.h"
#include <algorithm>
#include "game/audio_fx/SoundManager.h"
#include "game/audio_fx/playToEnd.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/icons/ServerPicture.h"
#include "game/ui/icons/UITexutreSet.h"

using namespace Orvane;

COMPONENT(CouponGetView)

Step<> CouponGetView::present() {
  // With no coupons, or if either animation is missing, the whole show is skipped and the view
  // goes straight to closing and its action.
  if (!couponIds_.empty()) {
    const Template back = co_await bundleAsset("ui/coupon", "CouponGetProduction");
    const Template character = co_await bundleAsset("ui/coupon", "CouponGetCharacterProduction");
    if (back && character) {
      // Texts and picture are complete before the first animation starts, as its events bring the
      // picture into view.
      co_await startProductionsInit();
      productionBack_ = back.instantiate<Skeleton>(m_ProductionPoint.get());
      productionCharacter_ = character.instantiate<Skeleton>(m_characterPoint.get());
      // Registered before play(1), so that the events of the first part are heard.
      productionBack_->on(Skeleton::Moment::event, [this](const auto& signal) { keyEvents(signal.event); });
      co_await play(1);

      productionBack_->play("coupon_get_2", true);
      productionCharacter_->play("coupon_character_2", true);
      m_couponWindow->setActive(true);
      co_await seconds(0.2);
      m_nextButton->object().setActive(true);
      m_nextButton->onClick.add(*this, [this] { tapped_ = true; });
      co_await until([this] { return tapped_; });

      playSE(SoundManager::TAP_OK);
      m_nextButton->interactable = false;
      co_await play(3);
    }
  }
  object().destroy();
  if (action_) action_();
}

// A back press counts as a tap once the button is visible. Before that it has no effect, yet the
// result is still true.
bool CouponGetView::backPressed() {
  if (m_nextButton->object().active()) tapped_ = true;
  return true;
}

// A coupon that the tables lack keeps the template's texts and gets the common picture.
Step<> CouponGetView::startProductionsInit() {
  Sprite banner;
  if (const MasterItemCouponInfo* coupon = game().master.dicItemCouponInfo->get(couponIds_.front())) {
    m_couponName->text = coupon->namePrintable;
    m_couponDesc->text = coupon->description;
    m_couponDate->text = "有効期限：" + formatDate(Util::fromJapan(coupon->endDate),
                                                   OrvaneCommon::DATATIME_FORMAT_NONE_HOUR_MIN_SEC);
    banner = co_await loadServerPicture(coupon->largeImage);
  }
  Vec2 size{172, 172};
  // Each side is limited by itself, so the proportions can change: a banner of 300 by 120 is shown
  // at 260 by 140. Without a banner the size stays 172 by 172.
  if (banner) size = {std::clamp(banner.size().x, 180.f, 260.f), std::clamp(banner.size().y, 140.f, 200.f)};
  m_couponImage->sprite = banner ? banner : game().GetTextureSet().GetItemIcon("item_coupon");
  m_couponImage->object().setSize(size);
}

// Starts both skeletons on the same part but waits for the background alone; a longer character
// animation would be cut off by what follows.
Step<> CouponGetView::play(int part) {
  productionCharacter_->play("coupon_character_" + std::to_string(part), false);
  productionBack_->play("coupon_get_" + std::to_string(part), false);
  co_await endOfAnimation(productionBack_);
}

// Matches by substring, so an event name may carry more text around these words. The picture is
// put at the skeleton's bone, or at the origin if there is none, and made transparent before it
// fades in.
void CouponGetView::keyEvents(const std::string& event) {
  const auto fade = [this](float alpha) { m_couponImage->color = {1, 1, 1, alpha}; };
  if (event.find("coupon_come") != std::string::npos) {
    m_couponPoint->setLocalPosition(productionBack_->boneSetup("coupon_point").value_or(Vec2()));
    m_couponPoint->setActive(true);
    playSE("JG-1VICTORY2");
    fade(0);
    tween(object(), 0, 1, 1 / 3.f, fade);
  } else if (event.find("coupon_out") != std::string::npos) {
    tween(object(), 1, 0, 4 / 15.f, fade);
  }
}
