#include "tools/checker/TableRules.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <memory>
#include <regex>
#include <set>
#include <sstream>

#include "tools/Workshop.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

std::vector<std::string> words(const std::string& line) {
  std::istringstream stream(line);
  std::vector<std::string> all;
  for (std::string word; stream >> word;) all.push_back(word);
  return all;
}

class Rules {
 public:
  explicit Rules(const fs::path& contentFolder) : content(contentFolder) {}

  std::vector<std::string> faults;

  void checkRule(const std::vector<std::string>& rule) {
    const auto [name, column] = split(rule.at(1));
    const Table& table = find(name);
    if (rule[0] == "refer") {
      std::set<std::string> known = column_(rule.at(2));
      for (std::size_t i = 4; i < rule.size(); i++) known.insert(rule[i]);
      eachCell(table, column, [&](const Table::Row& row, const std::string& value) {
        if (!known.contains(value)) fault(table, row, column + " " + value + " is not in " + rule[2]);
      });
    } else if (rule[0] == "has") {
      const std::set<std::string> known = column_(rule[1]);
      for (std::size_t i = 2; i < rule.size(); i++)
        if (!known.contains(rule[i]))
          faults.push_back(name + ".tsv: no " + column + " " + rule[i] + ", which the code asks for");
    } else if (rule[0] == "positive") {
      eachNumber(table, column, [&](const Table::Row& row, double value) {
        if (value <= 0) fault(table, row, column + " must be above 0");
      });
    } else if (rule[0] == "levels" || rule[0] == "pages") {
      std::map<std::string, int> last;
      eachNumber(table, column, [&](const Table::Row& row, double value) {
        int& before = last[group(table, row, rule, 3)];
        const int now = int(value);
        const bool shared = rule[0] == "pages" && now == before && now > 0;
        if (now != before + 1 && !shared)
          fault(table, row, column + " " + std::to_string(now) + " follows " + std::to_string(before));
        before = now;
      });
    } else if (rule[0] == "each") {
      checkEach(table, column, rule);
    } else {
      faults.push_back("tables.txt: unknown word \"" + rule[0] + "\"");
    }
  }

  // The client drops rows with an empty key, and a whole table when a key comes twice or a column has two
  // rules.
  void checkSetting(const fs::path& file) {
    std::vector<std::vector<std::string>> lines;
    std::istringstream stream(readFile(file));
    for (std::string line; std::getline(stream, line);)
      if (const auto all = words(line.substr(0, line.find('#'))); !all.empty()) lines.push_back(all);
    const std::string name = file.filename();
    if (lines.size() < 2 || lines[0].size() != 6)
      return faults.push_back(name + ": the first line needs six words, and rules must follow");
    if (!fs::exists(content / "tables" / (lines[0][0] + ".tsv")))
      return faults.push_back(name + ": no table " + lines[0][0]);
    const Table& table = find(lines[0][0]);
    std::set<std::string> ruled;
    std::vector<std::string> keys;
    bool unique = false;
    for (std::size_t i = 1; i < lines.size(); i++) {
      const std::string& column = lines[i][0];
      if (lines[i].size() < 2 || lines[i].size() > 3)
        faults.push_back(name + ": a rule has two or three words: " + column);
      if (!ruled.insert(column).second) faults.push_back(name + ": two rules for " + column);
      if (table.findColumn(column) < 0)
        faults.push_back(name + ": " + table.file.filename().string() + " has no column " + column);
      if (lines[i].size() == 3) keys.push_back(column), unique = lines[i][2] == "DIC";
    }
    if (lines[0][0] == "gorlenkey") return;  // has its own converter
    if (keys.empty()) faults.push_back(name + ": no key");
    std::set<std::string> seen;
    for (const Table::Row& row : table.rows) {
      std::string key;
      for (const std::string& column : keys) {
        if (table.findColumn(column) < 0) return;
        if (table.cell(row, column).empty())
          fault(table, row, "the key " + column + " is empty: the client drops the row");
        key += table.cell(row, column) + " ";
      }
      if (unique && !seen.insert(key).second)
        fault(table, row, "the key " + key + "comes twice: the client refuses the table");
    }
  }

  // An empty date means "always" by the name of its column: "start" or "from" the earliest, "end" or "to" the
  // latest.
  void checkDates(const Table& table) {
    static const std::regex date("[0-9]{4}/[0-9]{2}/[0-9]{2} [0-9]{2}:[0-9]{2}:[0-9]{2}");
    for (const std::string& column : table.columns) {
      std::string name = column;
      std::transform(name.begin(), name.end(), name.begin(),
                     [](unsigned char c) { return char(std::tolower(c)); });
      if (!name.ends_with("date")) continue;
      const bool opens = name.find("start") != std::string::npos || name.find("from") != std::string::npos;
      const bool closes = name.find("end") != std::string::npos || name.find("to") != std::string::npos;
      if (opens == closes)
        faults.push_back(table.file.filename().string() + ": an empty " + column + " has no clear meaning");
      eachCell(table, column, [&](const Table::Row& row, const std::string& value) {
        if (!value.empty() && !std::regex_match(value, date))
          fault(table, row, column + " is no date: " + value);
      });
    }
  }

  const Table& find(const std::string& name) {
    std::unique_ptr<Table>& table = tables[name];
    if (!table) table = std::make_unique<Table>(content / "tables" / (name + ".tsv"));
    return *table;
  }

 private:
  static std::pair<std::string, std::string> split(const std::string& place) {
    const std::size_t dot = place.rfind('.');
    return {place.substr(0, dot), place.substr(dot + 1)};
  }

  void fault(const Table& table, const Table::Row& row, const std::string& what) {
    faults.push_back(table.place(row) + ": " + what);
  }

  // Like eachCell, for columns of numbers.
  template <class Work>
  void eachNumber(const Table& table, const std::string& column, Work work) {
    eachCell(table, column, [&](const Table::Row& row, const std::string& value) {
      char* end = nullptr;
      const double number = std::strtod(value.c_str(), &end);
      if (value.empty() || *end != 0)
        fault(table, row, column + " is no number: \"" + value + "\"");
      else
        work(row, number);
    });
  }

  template <class Work>
  void eachCell(const Table& table, const std::string& column, Work work) {
    for (const Table::Row& row : table.rows) work(row, table.cell(row, column));
  }

  std::set<std::string> column_(const std::string& place) {
    const auto [name, column] = split(place);
    std::set<std::string> values;
    eachCell(find(name), column, [&](const Table::Row&, const std::string& value) { values.insert(value); });
    return values;
  }

  static std::string group(const Table& table, const Table::Row& row, const std::vector<std::string>& rule,
                           std::size_t from) {
    std::string key;
    for (std::size_t i = from; i < rule.size() && rule[i] != "except"; i++)
      key += table.cell(row, rule[i]) + " ";
    return key;
  }

  // each TABLE.COLUMN 1..3 by COLUMN except VALUE
  void checkEach(const Table& table, const std::string& column, const std::vector<std::string>& rule) {
    const int from = std::stoi(rule.at(2)), to = std::stoi(rule[2].substr(rule[2].find("..") + 2));
    std::map<std::string, std::multiset<int>> groups;
    eachNumber(table, column, [&](const Table::Row& row, double value) {
      groups[group(table, row, rule, 4)].insert(int(value));
    });
    for (const auto& [key, values] : groups) {
      if (rule[rule.size() - 2] == "except" && key == rule.back() + " ") continue;
      for (int i = from; i <= to; i++)
        if (values.count(i) != 1)
          faults.push_back(table.file.filename().string() + ": " + column + " " + std::to_string(i) +
                           " stands " + std::to_string(values.count(i)) + " times under " + rule[4] + " " +
                           key);
    }
  }

  const fs::path content;
  std::map<std::string, std::unique_ptr<Table>> tables;
};

}  // namespace

std::vector<std::string> faultsOfTables(const fs::path& content) {
  Rules rules(content);
  std::istringstream lines(readFile(content / "expected" / "tables.txt"));
  for (std::string line; std::getline(lines, line);)
    if (!line.empty() && line[0] != '#') try {
        rules.checkRule(words(line));
      } catch (const std::exception& fault) {
        rules.faults.push_back("tables.txt: " + line + ": " + fault.what());
      }
  for (const fs::path& file : filesBelow(content / "text" / "MasterSettings")) rules.checkSetting(file);
  for (const fs::path& file : filesBelow(content / "tables", ".tsv"))
    rules.checkDates(rules.find(file.stem()));
  return rules.faults;
}
