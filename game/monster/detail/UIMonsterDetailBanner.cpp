/*
 * Builds one banner for each entry that the master table has for a monster and loads the pictures
 * from the server. LoadBanners() clears the old banners, sets up the link of each new one and
 * starts its download; the item stays hidden until setImage() gives it a picture.
 */
#include "game/monster/detail/UIMonsterDetailBanner.h"

#include "engine/platform/Browser.h"
#include "engine/ui/Control.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"
#include "game/data/master/CampaignMasters.h"

namespace Orvane {
namespace {

class MonsterBannerItem : public Component {
 public:
  Ref<Button> m_button;
  Ref<Image> m_bannerImage;
  FIELDS(m_button, m_bannerImage)

  // The link comes from the server, so only web addresses are accepted.
  void setInfo(const MasterMonsterBannerInfo& info) {
    const std::string& link = info.linkAddress_android;
    // With any other link, or none, the banner still appears but cannot be pressed. The comparison
    // is case-sensitive.
    m_button->interactable = link.starts_with("https://") || link.starts_with("http://");
    m_button->onClick.add([link] { Browser::instance().open(link); });
  }

  void setImage(const std::shared_ptr<Texture>& texture) {
    m_bannerImage->sprite = Sprite::whole(texture, "banner");
    // The banner takes the size of its picture, one unit per pixel.
    object().setSize({static_cast<float>(texture->width()), static_cast<float>(texture->height())});
    object().setActive(true);
  }
};

}  // namespace

COMPONENT(UIMonsterDetailBanner)
COMPONENT(MonsterBannerItem)

void UIMonsterDetailBanner::LoadBanners(const std::string& monster_id) {
  m_bannerPointParent->destroyChildren();
  for (const MasterMonsterBannerInfo* banner : MasterMonsterBannerInfo::get(monster_id)) {
    const Ref<MonsterBannerItem> item =
        m_originBannerObject.instantiate(m_bannerPointParent.get(), false).get<MonsterBannerItem>();
    item->setInfo(*banner);
    LoadManager::LoadServerImage(Net::OrvHttpSettings::web_ImageSource_url() + banner->imageUrl,
                                 [item](LoadServerImageState& picture) {
                                   // Another LoadBanners() or the closing of the page may have
                                   // removed the item during the download.
                                   if (!item) return;
                                   if (picture.m_success) return item->setImage(picture.m_texture);
                                   // The item stays hidden; the name only marks it in the object
                                   // tree.
                                   item->object().name += "(failed)";
                                 });
  }
}

}  // namespace Orvane
