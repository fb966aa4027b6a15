/*
 * Turns tables that were already split into cells into containers with their own shapes. Row 0 is
 * the header: Columns takes it to find cells by name, and the loops begin at row 1. Each converter
 * fills a local container first; two of them then publish it in the registry, and the
 * notifications go back to the caller. A bad number has different effects: the key table keeps the
 * rows before it, the notifications become an empty list, and the guide's table stays as it was.
 */
#include "game/data/master/MasterConverter.h"

#include <algorithm>

namespace Orvane {
namespace {

// Finds a table's columns by their names. If a name occurs twice, the last column counts.
class Columns {
 public:
  explicit Columns(const TSVReader::Grid& grid) : header_(grid.empty() ? TSVReader::Row() : grid.front()) {}

  bool has(std::string_view name) const {
    return std::find(header_.begin(), header_.end(), name) != header_.end();
  }
  const std::string* cell(const TSVReader::Row& row, std::string_view name) const {
    const auto at = std::find(header_.rbegin(), header_.rend(), name);
    // Counts back from the end: with the header a, b, a the search for a stops at once, rend - at
    // is 3 and the index is 2. Without a match the subtraction wraps around, but the test for rend
    // comes first.
    const auto index = static_cast<std::size_t>(header_.rend() - at) - 1;
    return at != header_.rend() && index < row.size() ? &row[index] : nullptr;
  }
  // Sets a member from a cell. A missing column changes nothing. False when the cell's text
  // does not fit the member.
  template <class T>
  bool read(const TSVReader::Row& row, std::string_view name, T& member) const {
    const std::string* text = cell(row, name);
    return !text || engine::setFromText({name, &member, engine::typeOf<T>()}, *text);
  }
  // The row needs at least one cell, because front() is read before the sizes are compared.
  bool isWhole(const TSVReader::Row& row) const {
    return !row.front().empty() && row.size() == header_.size();
  }

 private:
  TSVReader::Row header_;
};

}  // namespace

bool MasterConverter::ConvAPIKeyInfoToGM(MasterGameInfo& master, const TSVReader::Grid& grid) {
  MasterAPIKeyInfo keys;
  const Columns columns(grid);
  for (std::size_t i = 1; i < grid.size(); ++i) {
    if (grid[i].front().empty()) continue;
    // If the column pf or type is missing, -1 stays and the range check below drops the row;
    // without flg, 0 does the same.
    int platform = -1, use = -1, inUse = 0;
    if (!columns.read(grid[i], "pf", platform) || !columns.read(grid[i], "type", use) ||
        !columns.read(grid[i], "flg", inUse))
      break;
    MasterAPIKeyInfo::KeyInfo key;
    columns.read(grid[i], "key", key.APIKey);
    if (inUse != 1 || platform < 0 || platform > 1 || use < 0 || use > 1) continue;
    auto& list = platform == 1 ? (use == 1 ? keys.AndroidViewKeys : keys.AndroidMapKeys)
                               : (use == 1 ? keys.iOSViewKeys : keys.iOSMapKeys);
    list.push_back(std::move(key));
  }
  master.APIKeyInfo.publish(std::move(keys));
  return true;
}

std::vector<LocalNotificationInfo> MasterConverter::ConvLocatinNotificationToGM(const TSVReader::Grid& grid) {
  const Columns columns(grid);
  for (const char* name : {"reg_id", "notify_type", "interval", "stepcount", "message", "sub_message"})
    if (!columns.has(name)) return {};
  std::vector<LocalNotificationInfo> notifications;
  for (std::size_t i = 1; i < grid.size(); ++i) {
    if (!columns.isWhole(grid[i])) continue;
    LocalNotificationInfo& info = notifications.emplace_back();
    if (!columns.read(grid[i], "notify_type", info.notifyType) ||
        !columns.read(grid[i], "interval", info.interval))
      return {};
    columns.read(grid[i], "reg_id", info.regId);
    columns.read(grid[i], "stepcount", info.stepCount);
    columns.read(grid[i], "message", info.message);
    columns.read(grid[i], "sub_message", info.subMessage);
  }
  return notifications;
}

bool MasterConverter::ConvInitScenarioToGM(MasterGameInfo& master, const TSVReader::Grid& grid) {
  engine::OrderedMap<std::string, engine::OrderedMap<int, std::vector<MasterScenarioInfo>>> scenarios;
  const Columns columns(grid);
  // With a column missing the loop does not run, and the empty table is published with the result
  // false.
  const bool complete = columns.has("scenario_id") && columns.has("num") && columns.has("line");
  for (std::size_t i = 1; complete && i < grid.size(); ++i) {
    if (!columns.isWhole(grid[i])) continue;
    MasterScenarioInfo line;
    int second = 0;
    columns.read(grid[i], "scenario_id", line.scenarioID);
    if (!columns.read(grid[i], "num", line.num) || !columns.read(grid[i], "line", line.line)) return false;
    columns.read(grid[i], "head", line.headText);
    columns.read(grid[i], "text", line.mainText);
    line.is2ndText = columns.read(grid[i], "text_flg", second) && second == 1;
    columns.read(grid[i], "text_1", line.mainText2);
    // Rows with the same scenario and num are collected in one list, in the order of the table.
    scenarios[line.scenarioID][line.num].push_back(std::move(line));
  }
  master.dicInitScenarioInfo.publish(std::move(scenarios));
  return complete;
}

}  // namespace Orvane
