#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/Json.h"
#include "game/data/player/UserData.h"

namespace Orvane::Net::Api {

// Portals as the server sends them. Times are Unix seconds.
struct PortalData2 {
  // What a player can do at a portal, as bits.
  enum class PortalFunction : std::uint64_t {
    none = 0,
    ruzarovode_generate_item = 1,
    tpoint_box_gacha = 16,
    portal_gacha = 32,
    coupon_menu = 256,
  };

  // The part of a portal that does not change.
  struct PortalInfo2 {
    std::int64_t portal_id = 0;
    std::uint32_t theme_id = 0, kind_id = 0, brand_id = 0;
    std::string name, address;
    int prefecture_id = 0;
    std::string prefecture;
    std::uint32_t city_id = 0;
    std::string city, tel;
    double latitude = 0, longitude = 0;
    int portal_level = 0, portal_element = 0;
    std::uint64_t portal_functions = 0;     // bits of PortalFunction
    std::string portal_function_info_json;  // details of the functions: a JSON object keyed by function name
    int portal_icon_id = 0;
    bool occupied = false;
    FIELDS(portal_id, theme_id, kind_id, brand_id, name, address, prefecture_id, prefecture, city_id, city,
           tel, latitude, longitude, portal_level, portal_element, portal_functions,
           portal_function_info_json, portal_icon_id, occupied)

    bool has(PortalFunction function) const {
      return (portal_functions & static_cast<std::uint64_t>(function)) != 0;
    }
    // The details of one function; null when there are none or they can't be read.
    engine::Json portal_function_info(PortalFunction function) const;
  };

  // A picture of the place, or the viewpoint from which a street view shows it.
  struct PortalBGImageInfo {
    std::string url;
    double latitude = 0, longitude = 0, heading = 0, fov = 0, pitch = 0;
    FIELDS(url, latitude, longitude, heading, fov, pitch)
  };

  // The changing state of a portal, as this player sees it.
  struct PortalStat2 {
    std::int64_t portal_id = 0;
    bool sharing = false;
    std::int64_t cooldown_to = 0, visit_cooldown_to = 0;
    std::int64_t boss_id = 0;
    int challenged_count = 0, portal_boss_level = 0;
    std::uint32_t special_icon_id = 0;
    std::vector<std::uint32_t> campaign_list;
    FIELDS(portal_id, sharing, cooldown_to, visit_cooldown_to, boss_id, challenged_count, portal_boss_level,
           special_icon_id, campaign_list)
  };
  using PortalStats = engine::OrderedMap<std::int64_t, PortalStat2>;  // by portal

  // What the player has done for a portal, and the official title earned with it (0: none).
  struct PortalStanding {
    int check_ins = 0, contribution = 0, title_id = 0;
    FIELDS(check_ins, contribution, title_id)
  };

  struct PortalDetail2 {
    PortalInfo2 info;
    PortalStat2 stat;
    std::vector<PortalBGImageInfo> bginfo;
    std::vector<UserData::UserProfilData> checkin_users;  // latest visitor last
    std::string announce;
    PortalStanding standing;
    FIELDS(info, stat, bginfo, checkin_users, announce, standing)
  };

  // A portal that one player has shared with another.
  struct PortalShareInfo {
    std::int64_t share_id = 0, portal_id = 0, user_id = 0, to_user_id = 0;
    std::int64_t share_time = 0, visit_time = 0, cool_down_time = 0;
    bool is_new = false, valid = false;
    FIELDS(share_id, portal_id, user_id, to_user_id, share_time, visit_time, cool_down_time, is_new, valid)
  };
  struct PortalVisitedInfo {
    std::int64_t share_id = 0, portal_id = 0, user_id = 0;
    int visit_date = 0;
    std::int64_t visit_time = 0, cool_down_time = 0;
    FIELDS(share_id, portal_id, user_id, visit_date, visit_time, cool_down_time)
  };

  // A share or a visit, with its portal and the other player.
  template <class Info>
  struct WithPortalAndPlayer {
    Info info;
    PortalInfo2 portal;
    UserData::UserProfilData profil;
    FIELDS(info, portal, profil)

    bool isComplete() const { return info.portal_id != 0 && portal.portal_id != 0 && profil.user_id != 0; }
  };
  using PortalShareDetailInfo = WithPortalAndPlayer<PortalShareInfo>;
  using PortalVisitedDetailInfo = WithPortalAndPlayer<PortalVisitedInfo>;
};

}  // namespace Orvane::Net::Api
