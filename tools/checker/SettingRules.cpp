#include <algorithm>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "tools/Workshop.h"
#include "tools/checker/TableRules.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

using Faults = std::vector<std::string>;

std::vector<std::vector<std::string>> linesOf(const fs::path& setting) {
  std::vector<std::vector<std::string>> lines;
  std::istringstream stream(readFile(setting));
  for (std::string line; std::getline(stream, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::vector<std::string> all;
    for (std::string word; words >> word;) all.push_back(word);
    if (!all.empty()) lines.push_back(all);
  }
  return lines;
}

// A class of game/data: its base class, its header, and the names in its FIELDS. A column of a table can only be
// read into a member that is named there.
struct Record {
  std::string base, file;
  std::set<std::string> members;
};
using Records = std::map<std::string, Record>;

Records recordsOf(const fs::path& root) {
  // Nested classes and their FIELDS are indented further, so they are not found.
  static const std::regex part(R"(\n(?:struct|class) (\w+)[^;{]*\{|\n  FIELDS(_OF)?(_AS)?\(([^)]*)\))");
  static const std::regex word(R"(\w+)");
  Records records;
  for (const fs::path& file : filesBelow(root / "game" / "data", ".h")) {
    const std::string text = readFile(file);
    Record* record = nullptr;
    for (std::sregex_iterator match(text.begin(), text.end(), part), end; match != end; ++match) {
      if ((*match)[1].matched) {
        record = &records[(*match)[1]];
        record->file = file.lexically_relative(root).generic_string();
      } else if (record) {
        std::string names = (*match)[4];
        if ((*match)[2].matched) record->base = names.substr(0, names.find(','));
        if ((*match)[3].matched)
          names.resize(names.rfind('"'));  // keeps the quoted names, without the C++ members after them
        for (std::sregex_iterator name(names.begin(), names.end(), word); name != end; ++name)
          record->members.insert(name->str());
      }
    }
  }
  return records;
}

bool hasMember(const Records& records, const std::string& name, const std::string& member) {
  const auto record = records.find(name);
  if (record == records.end()) return false;
  const auto& [base, file, members] = record->second;
  return member == "-" || members.empty() /* fields() is written by hand */ || members.contains(member) ||
         hasMember(records, base, member);
}

// The game drops rows with an empty key, and rejects a table in which a key occurs twice.
void checkKeys(const Table& table, const std::vector<std::string>& keys, bool unique, Faults& faults) {
  std::set<std::string> seen;
  for (const Table::Row& row : table.rows) {
    std::string key;
    for (const std::string& column : keys) {
      if (table.cell(row, column).empty())
        faults.push_back(table.place(row) + ": the key " + column + " is empty: the client drops the row");
      key += table.cell(row, column) + " ";
    }
    if (unique && !seen.insert(key).second)
      faults.push_back(table.place(row) + ": the key " + key + "comes twice: the client refuses the table");
  }
}

// The columns of a table that are named in its settings files, and one of these files.
struct Named {
  std::set<std::string> columns;
  std::string setting;
};

void checkSetting(const fs::path& file, const fs::path& tables, const Records& records,
                  std::map<std::string, Named>& named, Faults& faults) {
  const std::vector<std::vector<std::string>> lines = linesOf(file);
  const std::string name = file.filename();
  if (lines.size() < 2 || lines[0].size() != 6)
    return faults.push_back(name + ": the first line needs six words, and rules must follow");
  const Table table(tables / (lines[0][0] + ".tsv"));
  std::set<std::string> ruled;
  std::vector<std::string> keys;
  bool unique = false, whole = true;
  for (std::size_t i = 1; i < lines.size(); ++i) {
    const std::string& column = lines[i][0];
    if (lines[i].size() > 3) faults.push_back(name + ": a rule has at most three words: " + column);
    if (!ruled.insert(column).second) faults.push_back(name + ": two rules for " + column);
    if (table.findColumn(column) < 0)
      faults.push_back(name + ": " + lines[0][0] + ".tsv has no column " + column), whole = false;
    if (lines[i].size() == 3) keys.push_back(column), unique = lines[i][2] == "DIC";
    const auto record = records.find(lines[0][5]);
    if (lines[i].size() > 1 && record != records.end() && !hasMember(records, record->first, lines[i][1]))
      faults.push_back(name + ": the FIELDS of " + record->first + " have no member " + lines[i][1] + " (" +
                       record->second.file + ")");
  }
  if (lines[0][0] == "gorlenkey") return;  // this table has its own converter
  named[lines[0][0]].columns.merge(ruled);
  named[lines[0][0]].setting = name;
  if (keys.empty()) faults.push_back(name + ": no key");
  if (whole) checkKeys(table, keys, unique, faults);
}

// Checks the dates. The game reads an empty date as "always", and takes its direction from the column's name:
// with "start" or "from" it means the earliest time, with "end" or "to" the latest.
void checkDates(const Table& table, Faults& faults) {
  static const std::regex date("([0-9]{4}/[0-9]{2}/[0-9]{2} [0-9]{2}:[0-9]{2}:[0-9]{2})?");
  for (const std::string& column : table.columns) {
    std::string name = column;
    std::transform(name.begin(), name.end(), name.begin(),
                   [](unsigned char c) { return char(std::tolower(c)); });
    if (!name.ends_with("date")) continue;
    const auto holds = [&](const char* part) { return name.find(part) != std::string::npos; };
    if ((holds("start") || holds("from")) == (holds("end") || holds("to")))
      faults.push_back(table.file.filename().string() + ": an empty " + column + " has no clear meaning");
    for (const Table::Row& row : table.rows)
      if (!std::regex_match(table.cell(row, column), date))
        faults.push_back(table.place(row) + ": " + column + " is no date: " + table.cell(row, column));
  }
}

}  // namespace

std::vector<std::string> faultsOfSettings(const fs::path& content) {
  Faults faults;
  const Records records = recordsOf(content.parent_path());
  std::map<std::string, Named> named;
  for (const fs::path& file : filesBelow(content / "text" / "MasterSettings"))
    checkSetting(file, content / "tables", records, named, faults);
  for (const fs::path& file : filesBelow(content / "tables", ".tsv")) checkDates(Table(file), faults);
  for (const auto& [name, settings] : named)
    for (const std::string& column : Table(content / "tables" / (name + ".tsv")).columns)
      if (!settings.columns.contains(column))
        faults.push_back(name + ".tsv: " + settings.setting + " does not say who reads the column " + column +
                         ": \"" + column + " MEMBER\" the client, \"" + column + "\" alone only the server");
  return faults;
}
