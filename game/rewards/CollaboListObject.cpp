/*
 * Shows the current campaigns as a column of banners below a slideshow of header pictures.
 * started() makes the banners and collects the header names, then cycleHeaders() loads these one
 * after another and, given at least two pictures, slides through them endlessly. Two images take
 * turns: one leaves while the other enters.
 */
#include "engine/text/Text.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/rewards/EventDetailObject.h"
#include "game/ui/icons/ServerPicture.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;

namespace {

// One campaign in the list; a tap opens its screen.
class CollaboBanner : public Component {
 public:
  Ref<ServerPicture> _BannerImage;
  Ref<Text> _EndTimeText;
  FIELDS(_BannerImage, _EndTimeText)

  void SetInit(const MasterCampaignInfo& info) {
    _BannerImage->show(info.bannerImg);
    _EndTimeText->text = untilText(Util::fromJapan(info.endDate));
    // The handlers refer to info, so the record must outlive the banner.
    object().get<Button>().onClick.add(*this, [&info] {
      playSE(tapSound);
      // Passing the record rather than the id leaves isExternal_ false there, so the return button
      // leads back to this list.
      game().setUITransition(MENUTYPE::CAMPAIGNDETAIL,
                             [&info](Object& page) { page.get<EventDetailObject>().SetInit(info); });
    });
  }
};

// The campaigns that run now: their header pictures in turn, and a banner for each.
class CollaboListObject : public Component {
 public:
  Ref<Image> _TopBannerImage, _TopBannerImage2;  // shown alternately
  Ref<Object> _BannerParent, _OnPagerImage, _NoCampaignText;
  std::vector<Ref<Object>> _PagerList;
  Template _BannerObject;
  FIELDS(_TopBannerImage, _TopBannerImage2, _BannerParent, _OnPagerImage, _NoCampaignText, _PagerList,
         _BannerObject)

 private:
  static constexpr float _ViewingTime = 3, _OutAnimTime = 0.5f, width = 540;

  void started() override {
    UIPageFooter::Create(object())->SetReturnEvent(
        [] { game().setUITransition(isOnMap() ? MENUTYPE::MAP : MENUTYPE::MAINMENU); });
    std::vector<std::string> headers;
    for (const auto& [id, campaign] : MasterCampaignInfo::getCurrentCampaign()) {
      // A campaign with its display flag off gets neither a banner nor a header picture.
      if (!campaign->displayFlag) continue;
      _BannerObject.instantiate<CollaboBanner>(_BannerParent.get()).SetInit(*campaign);
      headers.push_back(campaign->headerImg);
    }
    _NoCampaignText->setActive(headers.empty());
    run(cycleHeaders(std::move(headers)));
  }

  // Shows the first picture as soon as it has loaded; pictures that can't be loaded are skipped.
  Step<> cycleHeaders(std::vector<std::string> names) {
    std::vector<Sprite> pictures;
    for (const std::string& name : names) {
      const Sprite picture = co_await loadServerPicture(name);
      if (!picture) continue;
      // Before the push, the size is the index of the new picture, so the pager shows one dot for
      // each picture loaded, as far as there are dots.
      if (pictures.size() < _PagerList.size()) _PagerList[pictures.size()]->setActive(true);
      pictures.push_back(picture);
      _TopBannerImage->sprite = pictures.front();
      _TopBannerImage->object().setActive(true);
    }
    // One picture needs no sliding, and with none the modulo below would divide by zero.
    if (pictures.size() < 2) co_return;

    Ref<Image> shown = _TopBannerImage, waiting = _TopBannerImage2;
    // Picture 0 is already on view, so three pictures follow as 1, 2, 0, 1.
    for (std::size_t next = 1;; next = (next + 1) % pictures.size()) {
      co_await seconds(_ViewingTime);
      // Pictures beyond the last dot leave the marker where it is.
      if (next < _PagerList.size()) _OnPagerImage->setParent(_PagerList[next].get());
      waiting->sprite = pictures[next];
      // Starts one width to the right, so that both images travel left side by side.
      waiting->object().setLocalPosition({width, 0});
      waiting->object().setActive(true);
      moveX(shown->object(), -width, _OutAnimTime).ease(Ease::outQuad);
      // Both moves take equally long, so waiting for one is enough.
      co_await moveX(waiting->object(), 0, _OutAnimTime).ease(Ease::outQuad);
      // The image that has just left becomes the one to be refilled and put back on the right.
      std::swap(shown, waiting);
    }
  }
};

}  // namespace

COMPONENT(CollaboBanner)
COMPONENT(CollaboListObject)
