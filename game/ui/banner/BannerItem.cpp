/*
 * Fills a banner from its master record: SetBannerInfo() stores the record and its menu, then
 * starts loading the picture. The reply sets the two flags that loaded() and succeeded() report.
 */
#include "game/ui/banner/BannerItem.h"

#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"

COMPONENT(BannerItem)

void BannerItem::SetBannerInfo(const Orvane::MasterBannerInfo& info) {
  // Only the address is kept, so the record must outlive this item.
  bannerInfo_ = &info;
  menuType_ = info.getMenuType();
  SetBannerImage();
}

void BannerItem::SetBannerImage() {
  // The picture may arrive after the banner has been destroyed; the reference then tests false.
  const Ref<BannerItem> self = *this;
  Orvane::LoadManager::LoadServerImage(
      Orvane::Net::OrvHttpSettings::web_ImageSource_url() + bannerInfo_->bannerImageName,
      [self](Orvane::LoadServerImageState& picture) {
        if (!self) return;
        if (picture.m_success) self->SetBannerImage(Sprite::whole(picture.m_texture, "banner", 2));
        self->imageSucceeded_ = picture.m_success;
        // Set last, so that whoever sees loaded() can already rely on succeeded().
        self->bannerImageLoaded_ = true;
      });
}

void BannerItem::SetBannerImage(const Sprite& sprite) {
  if (sprite) m_imgBanner->sprite = sprite;
}

void BannerItem::SetBannaerTapEvent(BannerTapEvent callback) {
  // Replaces any earlier callback, so one tap never runs two.
  m_buttonBanner->onClick.removeAll();
  m_buttonBanner->onClick.add(*this, [this, callback] { callback(*this); });
}
