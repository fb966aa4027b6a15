/*
 * Looks up the details of one portal function by parsing the portal's stored JSON text on each
 * call and indexing it with the function's name.
 */
#include "game/net/api/PortalData2.h"

namespace Orvane::Net::Api {
namespace {

const char* nameOf(PortalData2::PortalFunction function) {
  using enum PortalData2::PortalFunction;
  switch (function) {
    case ruzarovode_generate_item:
      return "ruzarovode_generate_item";
    case tpoint_box_gacha:
      return "tpoint_box_gacha";
    case portal_gacha:
      return "portal_gacha";
    case coupon_menu:
      return "coupon_menu";
    // The switch compares whole values, not bits, so a combination such as 48 (16 + 32) also ends
    // here.
    default:
      return "none";
  }
}

}  // namespace

engine::Json PortalData2::PortalInfo2::portal_function_info(PortalFunction function) const {
  try {
    return engine::Json::parse(portal_function_info_json)[nameOf(function)];
  } catch (const engine::JsonError&) {
    return {};
  }
}

}  // namespace Orvane::Net::Api
