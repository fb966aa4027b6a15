#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"

namespace Orvane::Net::Api {

// Portals as the server sends them. Times are Unix seconds.
struct PortalData2 {
  // What a portal stays.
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
    std::uint64_t portal_functions = 0;     // a bit each
    std::string portal_function_info_json;  // more about them: an object with their names
    int portal_icon_id = 0;
    bool occupied = false;
    FIELDS(portal_id, theme_id, kind_id, brand_id, name, address, prefecture_id, prefecture, city_id, city,
           tel, latitude, longitude, portal_level, portal_element, portal_functions,
           portal_function_info_json, portal_icon_id, occupied)
  };

  // A picture of the place, or from where a street view shows it.
  struct PortalBGImageInfo {
    std::string url;
    double latitude = 0, longitude = 0, heading = 0, fov = 0, pitch = 0;
    FIELDS(url, latitude, longitude, heading, fov, pitch)
  };
};

}  // namespace Orvane::Net::Api
