#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/base/DateTime.h"
#include "game/base/MENUTYPE.h"

namespace Orvane {

class MasterGameInfo;

// One period of a campaign.
struct MasterCampaignInfo {
  int campaignId = 0;
  std::string campaignCode;
  bool changePortalIconFlag = false, portalIconEventFlag = false, changePortalBossFlag = false;
  int gachaId = 0;
  bool couponMenuFlag = false;
  bool displayFlag = false;
  std::string description;
  std::string bannerImg, headerImg;
  std::string scenarioId;  // shown once on the home screen; a progress step of this name records that
  int scenarioFlag = 0;
  DayOfWeek dayOfWeek = DayOfWeek::EVERY;
  DateTime startDate = minimumDate;
  DateTime endDate = maximumDate;

  bool valid() const;  // active now; the end date itself does not count
  // The active period of each campaign that has one. If several are active, the first.
  static engine::OrderedMap<int, const MasterCampaignInfo*> getCurrentCampaign();
  static engine::OrderedMap<int, const MasterCampaignInfo*> getCurrentCampaign(const MasterGameInfo& master);

  FIELDS(campaignId, campaignCode, changePortalIconFlag, portalIconEventFlag, changePortalBossFlag, gachaId,
         couponMenuFlag, displayFlag, description, bannerImg, headerImg, scenarioId, scenarioFlag, dayOfWeek,
         startDate, endDate)
};

// What a campaign changes at portals. No table fills it at present.
struct MasterCampaignPortalInfo {
  int campaignId = 0;
  int portalSelectType = 0;
  std::string selectValue, portalObjectId;
  int platoonGroup = 0;
  int decisionValue = 0;
  FIELDS(campaignId, portalSelectType, selectValue, portalObjectId, platoonGroup, decisionValue)
};

// A banner on the map, and the screen that a tap opens.
struct MasterBannerInfo {
  int id = 0;
  int orderNo = 0;
  std::string bannerImagePath, bannerImageName;
  int sequenceID = 0;
  std::string value1, value2;
  DateTime startDate = minimumDate;
  DateTime endDate = maximumDate;
  DayOfWeek dayOfWeek = DayOfWeek::EVERY;

  bool isNowDate() const;  // active now; the end date itself counts
  MENUTYPE getMenuType() const;
  std::string getBannerURL() const;                             // address of its picture
  static std::vector<const MasterBannerInfo*> createNowList();  // the active banners, by orderNo

  FIELDS(id, orderNo, bannerImagePath, bannerImageName, sequenceID, value1, value2, startDate, endDate,
         dayOfWeek)
};

// A banner on a monster's own page.
struct MasterMonsterBannerInfo {
  std::string monsterId;
  std::string imageUrl, linkAddress_ios, linkAddress_android;
  DateTime startDate = minimumDate;
  DateTime endDate = minimumDate;

  bool valid() const;
  static std::vector<const MasterMonsterBannerInfo*> get(const std::string& monster_id);

  FIELDS(monsterId, imageUrl, linkAddress_ios, linkAddress_android, startDate, endDate)
};

}  // namespace Orvane
