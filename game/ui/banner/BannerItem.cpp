#include "game/ui/banner/BannerItem.h"

#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"

COMPONENT(BannerItem)

void BannerItem::SetBannerInfo(const Orvane::MasterBannerInfo& info) {
  m_bannerInfo = &info;
  m_menutype = info.getMenuType();
  SetBannerImage();
}

void BannerItem::SetBannerImage() {
  const Ref<BannerItem> self = *this;
  Orvane::LoadManager::LoadServerImage(
      Orvane::Net::OrvHttpSettings::web_ImageSource_url() + m_bannerInfo->bannerImageName,
      [self](Orvane::LoadServerImageState& picture) {
        if (!self) return;
        if (picture.m_success) self->SetBannerImage(Sprite::whole(picture.m_texture, "banner", 2));
        self->m_imageLodaSuccess = picture.m_success;
        self->m_bannerImageLoaded = true;
      });
}

void BannerItem::SetBannerImage(const Sprite& sprite) {
  if (sprite) m_imgBanner->sprite = sprite;
}

void BannerItem::SetBannaerTapEvent(BannerTapEvent callback) {
  m_buttonBanner->onClick.removeAll();
  m_buttonBanner->onClick.add(*this, [this, callback] { callback(*this); });
}
