/*
 * Fills a table once at start with the totals of all passive bonuses. Each state in the user's
 * passive skill info offers its ten pairs of ID and value in a fixed order, and add decides
 * whether a pair becomes a row.
 */
#include <fmt/format.h>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/core/GameManager.h"

namespace Orvane {
namespace {

// A simple table of all bonus totals, including those for speed and taps.
class Dialog_PassiveList : public Component {
 public:
  Ref<Object> rows;
  Template row;  // its first two texts are the name and the value
  FIELDS(rows, row)

 protected:
  void started() override { SetInit(); }

 private:
  // The limit is checked against the children of rows before each new row, so totals that come
  // after it are left out.
  static constexpr std::size_t mostRows = 130;

  void SetInit() {
    for (const PassiveSkillState& state : game().user->userPassiveSkillInfo.getState()) setData(state);
  }

  void setData(const PassiveSkillState& info) {
    add(info.attackValueID, info.attackValue, "");
    add(info.attackRateID, info.attackRate, "%");
    add(info.defenceValueID, info.defenceValue, "");
    add(info.defenceRateID, info.defenceRate, "%");
    add(info.HPValueID, info.HPValue, "");
    add(info.HPRateID, info.HPRate, "%");
    add(info.speedValueID, info.speedValue, "");
    add(info.speedRateID, info.speedRate, "%");
    add(info.tapValueID, info.tapValue, "");
    add(info.tapRateID, info.tapRate, "%");
  }

  // An ID of 0, or one without a record, gives no row. Seven significant digits drop trailing
  // zeros: 3.0 becomes "+3", and 12.5 with the percent unit becomes "+12.5%".
  void add(int id, double value, const char* unit) {
    const MasterPassiveSkillStateInfo* record = id ? game().master.getPassiveSkillStateInfo(id) : nullptr;
    if (!record || rows->children().size() >= mostRows) return;
    const std::vector<Text*> texts = row.instantiate(rows.get()).allInChildren<Text>(true);
    texts.at(0)->text = record->name;
    texts.at(1)->text = fmt::format("+{:.7g}{}", value, unit);
  }
};

}  // namespace

COMPONENT(Dialog_PassiveList)

}  // namespace Orvane
