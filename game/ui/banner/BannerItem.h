#pragma once
#include <functional>

#include "engine/draw/Image.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/base/MENUTYPE.h"
#include "game/data/master/CampaignMasters.h"

// One banner: a picture from the server, and the menu that it opens.
class BannerItem : public Component {
 public:
  using BannerTapEvent = std::function<void(BannerItem&)>;

  Ref<Image> m_imgBanner;
  Ref<Button> m_buttonBanner;  // only for banners used outside the banner strip
  FIELDS(m_imgBanner, m_buttonBanner)

  void SetBannerInfo(const Orvane::MasterBannerInfo& info);
  void SetBannerImage();  // loads the picture again
  void SetBannerImage(const Sprite& sprite);
  void SetBannaerTapEvent(BannerTapEvent callback);
  void setTransitionType(Orvane::MENUTYPE type) { menuType_ = type; }

  const Orvane::MasterBannerInfo& BannerInfo() const { return *bannerInfo_; }
  Orvane::MENUTYPE TranstionMenuType() const { return menuType_; }
  bool loaded() const { return bannerImageLoaded_; }  // loading has ended, also after a failure
  bool succeeded() const { return imageSucceeded_; }

 private:
  const Orvane::MasterBannerInfo* bannerInfo_ = nullptr;
  Orvane::MENUTYPE menuType_ = Orvane::MENUTYPE::NONE;
  bool bannerImageLoaded_ = false, imageSucceeded_ = false;
};
