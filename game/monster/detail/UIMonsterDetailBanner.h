#pragma once
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// The banners that the server has for one monster. Each banner appears when its picture is loaded.
class UIMonsterDetailBanner : public Component {
 public:
  Ref<Object> m_bannerPointParent;
  Template m_originBannerObject;
  FIELDS(m_bannerPointParent, m_originBannerObject)

  void LoadBanners(const std::string& monster_id);
};

}  // namespace Orvane
