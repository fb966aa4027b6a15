#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Orvane {

class MasterGameInfo;

// A setting file describes how a table of the server becomes a table of the registry
// (MasterGameInfo). Its first line is
//   <server table> - - - <registry table> <record class, or string, int, float, bool>
// Each further line has the name of a column and the member of the record that gets its value ("-": the
// record itself). A key column also has DIC or LIST; the outermost key comes first:
//   group  GroupID  DIC
//   level  Level    LIST
// A line with only a name marks a column that only the server reads. "#" begins a comment.
struct MasterInfo2 {
  struct MasterDetailInfo2 {
    std::string column_name, property_name, key_type;
  };
  std::string master_name, asset_bundle_name, asset_name, file_name, master_dic_name, master_class_name;
  std::vector<MasterDetailInfo2> master_details;

  // False when the text is no setting, or when its name begins with "nouse_", which disables a setting.
  static bool read(std::string_view text, MasterInfo2& setting);
};

// Finds the settings of a table and fills the game's registry with the table.
struct MasterConvertManager2 {
  static int LoadMasterSettingFromResource();  // loads all settings and returns their number; call it first
  // True when all settings of the table worked, also when it has none. If one fails, the registry
  // keeps the old table.
  static bool SetByMasterName(const std::string& master_name, std::string_view text);
  static bool SetByDicName(const std::string& master_dic_name, std::string_view text);

  static std::vector<MasterInfo2> MASTER_INFOS;
};

}  // namespace Orvane
