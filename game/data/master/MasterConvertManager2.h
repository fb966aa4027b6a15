#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Orvane {

class MasterGameInfo;

// A setting file: how one table of the server becomes one table of the registry. Its first line is
//   <server table> - - - <registry table> <record class, or string, int, float, bool>
// and each further line a column, the record's member that takes it ("-": the record itself), and, for the
// columns under which the rows are filed, DIC or LIST, the outermost first:
//   group  GroupID  DIC
//   level  Level    LIST
// A column that only the server reads stands alone. "#" begins a remark.
struct MasterInfo2 {
  struct MasterDetailInfo2 {
    std::string column_name, property_name, key_type;
  };
  std::string master_name, asset_bundle_name, asset_name, file_name, master_dic_name, master_class_name;
  std::vector<MasterDetailInfo2> master_details;

  // False for a text that is no setting, or one put out of use by a name that begins with "nouse_".
  static bool read(std::string_view text, MasterInfo2& setting);
};

// Chooses the settings of a table and fills the game's registry with it.
struct MasterConvertManager2 {
  static int LoadMasterSettingFromResource();  // how many there are; before any update starts
  // True when all settings of that table could be followed, also when there are none. A table that fails
  // leaves the registry's old one in place.
  static bool SetByMasterName(const std::string& master_name, std::string_view text);
  static bool SetByDicName(const std::string& master_dic_name, std::string_view text);

  static std::vector<MasterInfo2> MASTER_INFOS;
};

}  // namespace Orvane
