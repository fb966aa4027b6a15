/*
 * Reads the setting files into MASTER_INFOS and uses this shared list to send the text of a table
 * to the converter that fits it. LoadMasterSettingFromResource has to run first: without settings
 * SetByMasterName throws and SetByDicName finds nothing. One text of the server can fill several
 * tables of the registry, because each setting with its name is converted on its own.
 */
#include "game/data/master/MasterConvertManager2.h"

#include <algorithm>
#include <stdexcept>

#include "engine/platform/Resources.h"
#include "game/base/TSVReader.h"
#include "game/data/GameData.h"
#include "game/data/master/MasterConverter.h"
#include "game/data/master/MasterConverter2.h"

namespace Orvane {
namespace {

constexpr std::string_view wideBlank = "\u3000";

std::vector<std::string> wordsOf(std::string_view line) {
  std::vector<std::string> words;
  line = line.substr(0, line.find('#'));
  while (line.starts_with(wideBlank) || line.starts_with(' ') || line.starts_with('\t'))
    line.remove_prefix(line.starts_with(wideBlank) ? wideBlank.size() : 1);
  while (!line.empty()) {
    // find_first_of gives npos at the last word, and min makes that the rest of the line. Two
    // blanks in a row give an empty word, which is skipped.
    const std::size_t end = std::min(line.find_first_of(" \t"), line.size());
    if (end > 0) words.emplace_back(line.substr(0, end));
    line.remove_prefix(std::min(end + 1, line.size()));
  }
  return words;
}

bool convert(const MasterInfo2& setting, std::string_view text) {
  MasterGameInfo& master = gameData().master;
  // This table goes to four key lists instead of nested records, so the column rules of its
  // setting are not used.
  if (setting.master_name == "gorlenkey") {
    MasterConverter::ConvAPIKeyInfoToGM(master, TSVReader().readTSV(text));
    return true;
  }
  if (!MasterConverter2::SetMasterMain(master, setting, text)) return false;
  // Runs after either of the two tables was loaded. Otherwise coupons would be missing until the
  // next start of the game.
  if (setting.master_dic_name == "dicItemInfo" || setting.master_dic_name == "dicItemCouponInfo")
    master.addCouponItems();
  return true;
}

}  // namespace

std::vector<MasterInfo2> MasterConvertManager2::MASTER_INFOS;

bool MasterInfo2::read(std::string_view text, MasterInfo2& setting) {
  bool first = true;
  std::string_view line;
  while (TSVReader::takeLine(text, line)) {
    const std::vector<std::string> words = wordsOf(line);
    if (words.empty()) continue;
    if (first) {
      if (words.size() != 6 || words[0].starts_with("nouse_")) return false;
      setting = {words[0], words[1], words[2], words[3], words[4], words[5], {}};
      first = false;
    } else if (words.size() == 2 || words.size() == 3) {
      setting.master_details.push_back({words[0], words[1], words.size() == 3 ? words[2] : std::string()});
    }
  }
  // A setting without column rules is refused, although its first line has already been stored in
  // the argument.
  return !setting.master_details.empty();
}

int MasterConvertManager2::LoadMasterSettingFromResource() {
  std::vector<MasterInfo2> settings;
  for (const std::string& path : engine::resources().below("Text/MasterSettings", ".txt"))
    if (MasterInfo2 setting; MasterInfo2::read(engine::resources().read(path, ".txt").value_or(""), setting))
      settings.push_back(std::move(setting));
  MASTER_INFOS = std::move(settings);
  return static_cast<int>(MASTER_INFOS.size());
}

bool MasterConvertManager2::SetByMasterName(const std::string& master_name, std::string_view text) {
  if (MASTER_INFOS.empty()) throw std::logic_error("no master settings are loaded");
  // &= has no short circuit, so the settings after a failed one are still converted.
  bool converted = true;
  for (const MasterInfo2& setting : MASTER_INFOS)
    if (setting.master_name == master_name) converted &= convert(setting, text);
  return converted;
}

bool MasterConvertManager2::SetByDicName(const std::string& master_dic_name, std::string_view text) {
  // Only the first setting for this table is used, and an unknown name gives false, where
  // SetByMasterName gives true.
  const auto setting = std::find_if(MASTER_INFOS.begin(), MASTER_INFOS.end(), [&](const MasterInfo2& info) {
    return info.master_dic_name == master_dic_name;
  });
  return setting != MASTER_INFOS.end() && convert(*setting, text);
}

}  // namespace Orvane
