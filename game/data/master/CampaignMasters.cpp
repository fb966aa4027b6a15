/*
 * Picks the campaigns and banners that are open at the current time in Japan, whatever the
 * device's time zone. The lists are built anew on each call and hold pointers into the master
 * tables, not copies, so they must not be used after those tables are replaced.
 */
#include "game/data/master/CampaignMasters.h"

#include <algorithm>

#include "game/base/OrvHttpSettings.h"
#include "game/base/Util.h"
#include "game/data/GameData.h"

namespace Orvane {
namespace {

bool isDay(DayOfWeek wanted, DateTime now) { return wanted == DayOfWeek::EVERY || wanted == dayOfWeek(now); }

}  // namespace

bool MasterCampaignInfo::valid() const {
  const DateTime now = Util::nowInJapan();
  // As the end is excluded, a period that ends at the moment the next one starts never overlaps
  // it. The weekday must match as well, so a campaign can close and open again between its two
  // dates.
  return startDate <= now && now < endDate && isDay(dayOfWeek, now);
}

engine::OrderedMap<int, const MasterCampaignInfo*> MasterCampaignInfo::getCurrentCampaign() {
  return getCurrentCampaign(gameData().master);
}

engine::OrderedMap<int, const MasterCampaignInfo*> MasterCampaignInfo::getCurrentCampaign(
    const MasterGameInfo& master) {
  engine::OrderedMap<int, const MasterCampaignInfo*> running;
  for (const auto& [id, windows] : *master.dicCampaignInfo) {
    // The first open period in table order wins. windows is a reference, so the address taken
    // below points into the table itself.
    const auto open =
        std::find_if(windows.begin(), windows.end(), [](const auto& window) { return window.valid(); });
    if (open != windows.end()) running.insert_or_assign(id, &*open);
  }
  return running;
}

bool MasterBannerInfo::isNowDate() const {
  const DateTime now = Util::nowInJapan();
  return startDate <= now && now <= endDate && isDay(dayOfWeek, now);
}

// A sequenceID of 5 covers two screens, and value1 chooses between them. Numbers without a case,
// among them the initial 0, lead to the notices.
MENUTYPE MasterBannerInfo::getMenuType() const {
  switch (sequenceID) {
    case 1:
      return MENUTYPE::GACHA;
    case 2:
      return MENUTYPE::SHOP;
    case 3:
      return MENUTYPE::ITEMSHOP;
    case 4:
      return MENUTYPE::MEDALSHOP;
    case 5:
      return value1.empty() ? MENUTYPE::CAMPAIGN : MENUTYPE::CAMPAIGNDETAIL;
    default:
      return MENUTYPE::NOTICE;
  }
}

std::string MasterBannerInfo::getBannerURL() const {
  return Net::OrvHttpSettings::web_ImageSource_url() + bannerImageName;
}

std::vector<const MasterBannerInfo*> MasterBannerInfo::createNowList() {
  std::vector<const MasterBannerInfo*> open;
  for (const auto& [id, banner] : *gameData().master.dicBannerInfo)
    if (banner.isNowDate()) open.push_back(&banner);
  // Banners with the same orderNo stay in table order: numbers 2, 1, 2 put the second banner first
  // and leave the other two as they were.
  std::stable_sort(open.begin(), open.end(),
                   [](const auto* a, const auto* b) { return a->orderNo < b->orderNo; });
  return open;
}

bool MasterMonsterBannerInfo::valid() const {
  const DateTime now = Util::nowInJapan();
  return startDate <= now && now < endDate;
}

// A monster without banners gives an empty list, as does one whose banners are all closed.
std::vector<const MasterMonsterBannerInfo*> MasterMonsterBannerInfo::get(const std::string& monster_id) {
  std::vector<const MasterMonsterBannerInfo*> open;
  if (const auto* banners = gameData().master.dicMonsterBannerInfo->get(monster_id))
    for (const MasterMonsterBannerInfo& banner : *banners)
      if (banner.valid()) open.push_back(&banner);
  return open;
}

}  // namespace Orvane
