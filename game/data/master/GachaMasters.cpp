/*
 * Lists the fields of a gacha for reading and writing by name. Each of the two dates is listed
 * twice, under its own name and under a name ending in _long that carries Unix seconds. Both
 * entries point at the same member, so setting either one changes the date.
 */
#include "game/data/master/GachaMasters.h"

#include "game/base/Util.h"

namespace Orvane {
namespace {

// A date that is read and written as Unix seconds.
const engine::Type* unixSeconds() {
  // Built once, on first use, and kept until the program ends, because the slots hold only a
  // pointer to it.
  static const engine::Type type = [] {
    engine::Type made{engine::Type::Kind::whole};
    // The cast is unchecked, so this type may only be paired with the address of a DateTime.
    made.whole = [](const void* at) { return Util::DTtoUT(*static_cast<const DateTime*>(at)); };
    made.setWhole = [](void* at, std::int64_t value) {
      *static_cast<DateTime*>(at) = Util::UTtoDT(value);
      return true;
    };
    return made;
  }();
  return &type;
}

}  // namespace

// end_date can copy start_date because the struct declares start_date first, and members are
// initialised in the order of declaration.
GachaInfo::GachaInfo() : start_date(Util::UTtoDT(0)), end_date(start_date) {}

void GachaInfo::fields(engine::Slots& slots) {
  engine::detail::listFields(slots,
                             "gacha_id, priolity, category, category_group, name, description, roll, "
                             "matomebiki_flg, daily_flg, round,"
                             "value, confirm, preset_id, display, button_id, discharge_flg, date_flg, "
                             "start_date, end_date, scenario_id,"
                             "cost_id, cost_remain, detail_type, detail_value",
                             gacha_id, priolity, category, category_group, name, description, roll,
                             matomebiki_flg, daily_flg, round, value, confirm, preset_id, display, button_id,
                             discharge_flg, date_flg, start_date, end_date, scenario_id, cost_id, cost_remain,
                             detail_type, detail_value);
  slots.push_back({"start_date_long", &start_date, unixSeconds()});
  slots.push_back({"end_date_long", &end_date, unixSeconds()});
}

}  // namespace Orvane
