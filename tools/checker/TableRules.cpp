/*
 * Checks tables against a list of written rules and gathers every finding as a line of text.
 * faultsOfTables cuts the rules file into lines and each line into words; the first word picks the
 * check in Rules, the second names the column to look at. Tables are loaded at first use and then
 * shared by later rules. A rule that cannot be carried out adds its exception to the same list, so
 * the rules after it still run.
 */
#include "tools/checker/TableRules.h"

#include <charconv>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <sstream>

#include "tools/Workshop.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

using Words = std::vector<std::string>;

// Drops empty parts, so blank lines vanish, repeated separators count as one, and "1..5" cut at
// '.' gives just "1" and "5".
Words split(const std::string& text, char separator) {
  std::istringstream stream(text);
  Words all;
  for (std::string part; std::getline(stream, part, separator);)
    if (!part.empty()) all.push_back(part);
  return all;
}

// Reads a cell as the server does: nothing may stand before or behind the number.
template <class Number>
std::optional<Number> numberIn(const std::string& cell) {
  Number number{};
  const char* const end = cell.data() + cell.size();
  // from_chars takes neither leading blanks nor a plus sign. Comparing rest with end refuses what
  // is left over, so "12 " fails, and so does "3.0" when Number is an integer.
  const auto [rest, error] = std::from_chars(cell.data(), end, number);
  if (error != std::errc() || rest != end) return std::nullopt;
  return number;
}

// A column as rules name it: "TABLE.COLUMN", or "TABLE.COLUMN+COLUMN" for several cells that are read as one
// value.
struct Column {
  // Points into a table owned by Rules::tables_, so a Column must not outlive its Rules object.
  const Table& table;
  std::string name;

  // For the name "A+B" and cells 1 and 2 this gives "1+2". A rule that compares two such columns
  // needs their parts in the same order.
  std::string at(const Table::Row& row) const {
    std::string value;
    for (const std::string& part : split(name, '+'))
      value += (value.empty() ? "" : "+") + table.cell(row, part);
    return value;
  }
  // Keeps duplicates, because once() counts how often a value occurs.
  std::multiset<std::string> values() const {
    std::multiset<std::string> all;
    for (const Table::Row& row : table.rows) all.insert(at(row));
    return all;
  }
};

class Rules {
 public:
  explicit Rules(const fs::path& tableFolder) : folder_(tableFolder) {}

  Words faults;

  void check(const Words& rule) {
    using Check = void (Rules::*)(const Column&, const Words&);
    // "pages" and "levels" share one method, which looks at rule[0] again to tell them apart.
    static const std::map<std::string, Check> checks = {
        {"refer", &Rules::refer},  {"apart", &Rules::apart},       {"has", &Rules::has},
        {"once", &Rules::once},    {"positive", &Rules::positive}, {"levels", &Rules::levels},
        {"pages", &Rules::levels}, {"ends", &Rules::ends},         {"each", &Rules::each},
        {"whole", &Rules::whole},  {"range", &Rules::range},       {"unique", &Rules::unique}};
    const auto found = checks.find(rule[0]);
    if (found == checks.end()) throw std::runtime_error("unknown word");
    (this->*found->second)(columnOf(rule.at(1)), rule);
  }

 private:
  Column columnOf(const std::string& place) {
    const std::size_t dot = place.rfind('.');
    // If loading throws, the empty pointer stays in the map, and the next rule that names this
    // table tries again.
    std::unique_ptr<Table>& table = tables_[place.substr(0, dot)];
    if (!table) table = std::make_unique<Table>(folder_ / (place.substr(0, dot) + ".tsv"));
    return {*table, place.substr(dot + 1)};
  }

  void fault(const Column& column, const Table::Row& row, const std::string& what) {
    faults.push_back(column.table.place(row) + ": " + column.name + " " + what);
  }

  // Calls work for the rows whose value is a number and reports the others. Since work never sees
  // a bad row, state kept between calls still belongs to the last good one.
  void eachNumber(const Column& column, const std::function<void(const Table::Row&, double)>& work) {
    for (const Table::Row& row : column.table.rows) {
      const std::string value = column.at(row);
      if (const auto number = numberIn<double>(value))
        work(row, *number);
      else
        fault(column, row, "is no number: \"" + value + "\"");
    }
  }

  // The values of the columns after the word "by" in a rule. Rows with equal values form a group.
  static std::string group(const Column& column, const Table::Row& row, const Words& rule) {
    std::string key;
    // Words that are no column are skipped, so "by" and a trailing exception may stand among them.
    // Without any column the key is empty and the whole table is one group.
    for (std::size_t i = 3; i < rule.size(); ++i)
      if (column.table.findColumn(rule[i]) >= 0) key += column.table.cell(row, rule[i]) + " ";
    return key;
  }

  void refer(const Column& column, const Words& rule) {
    std::multiset<std::string> known = columnOf(rule.at(2)).values();
    // Words after the second column are values allowed in addition. at(2) above has already thrown
    // if the rule is shorter than three words, so begin() + 3 is in range.
    known.insert(rule.begin() + 3, rule.end());
    for (const Table::Row& row : column.table.rows)
      if (!known.contains(column.at(row))) fault(column, row, column.at(row) + " is not in " + rule[2]);
  }

  void apart(const Column& column, const Words& rule) {
    const std::multiset<std::string> others = columnOf(rule.at(2)).values();
    for (const Table::Row& row : column.table.rows)
      if (others.contains(column.at(row)))
        fault(column, row, column.at(row) + " stands in " + rule[2] + " too");
  }

  void has(const Column& column, const Words& rule) {
    const std::multiset<std::string> known = column.values();
    for (std::size_t i = 2; i < rule.size(); ++i)
      if (!known.contains(rule[i]))
        faults.push_back(rule[1] + ": no " + rule[i] + ", which the code asks for");
  }

  void once(const Column& column, const Words& rule) {
    if (column.values().count(rule.at(2)) != 1)
      faults.push_back(rule[1] + ": " + rule[2] + " must stand there once");
  }

  void positive(const Column& column, const Words&) {
    eachNumber(column, [&](const Table::Row& row, double value) {
      if (value <= 0) fault(column, row, "must be above 0");
    });
  }

  void whole(const Column& first, const Words& rule) {
    for (std::size_t i = 1; i < rule.size(); ++i) {
      // The first word carries the name of the table, the later ones are bare columns of that same
      // table.
      const Column column{first.table, i == 1 ? first.name : rule[i]};
      // An unreadable cell becomes -1 and so fails the same test as a negative number; 0 passes.
      for (const Table::Row& row : column.table.rows)
        if (const std::string value = column.at(row); numberIn<std::int32_t>(value).value_or(-1) < 0)
          fault(column, row, "is no whole number: \"" + value + "\"");
    }
  }

  void range(const Column& lowest, const Words& rule) {
    whole(lowest, rule);
    const Column highest{lowest.table, rule.at(2)};
    // These are optionals, and an empty one sorts below any number: an unreadable upper cell
    // beside a readable lower one is reported here as well as by whole().
    for (const Table::Row& row : lowest.table.rows)
      if (numberIn<std::int32_t>(highest.at(row)) < numberIn<std::int32_t>(lowest.at(row)))
        fault(highest, row, "is below " + lowest.name);
  }

  void unique(const Column& column, const Words&) {
    std::set<std::string> seen;
    for (const Table::Row& row : column.table.rows)
      if (!seen.insert(column.at(row)).second) fault(column, row, column.at(row) + " stands there twice");
  }

  // Expects each group to count 1, 2, 3 in the order of the rows. With "pages" a number may
  // repeat, so 1, 1, 2 passes there but not with "levels".
  void levels(const Column& column, const Words& rule) {
    std::map<std::string, int> last;
    eachNumber(column, [&](const Table::Row& row, double value) {
      // A new group starts at 0, so its first row must be 1. For the same reason a shared page
      // must be above 0, or a first row with 0 would pass as a repetition.
      int& before = last[group(column, row, rule)];
      const int now = int(value);
      const bool shared = rule[0] == "pages" && now == before && now > 0;
      if (now != before + 1 && !shared)
        fault(column, row, std::to_string(now) + " follows " + std::to_string(before));
      // Goes on from the faulty number, so 1, 3, 4 is reported once, at 3.
      before = now;
    });
  }

  // Looks at the last row of each group in table order, not at its largest value. A value equal to
  // the limit is a fault too.
  void ends(const Column& column, const Words& rule) {
    std::map<std::string, std::pair<const Table::Row*, double>> last;
    eachNumber(column, [&](const Table::Row& row, double value) {
      last[group(column, row, rule)] = {&row, value};
    });
    for (const auto& [key, end] : last)
      if (end.second <= std::stod(rule.at(2))) fault(column, *end.first, "must end above " + rule[2]);
  }

  // Wants each number of a range such as 1..3 exactly once in every group. A group whose key is
  // the last word of the rule is exempt; the added space matches the one that group() puts behind
  // each cell. Numbers outside the range are not reported.
  void each(const Column& column, const Words& rule) {
    const Words range = split(rule.at(2), '.');
    std::map<std::string, std::multiset<int>> groups;
    eachNumber(column, [&](const Table::Row& row, double value) {
      groups[group(column, row, rule)].insert(int(value));
    });
    for (const auto& [key, values] : groups)
      for (int i = std::stoi(range.at(0)); i <= std::stoi(range.at(1)); ++i)
        if (key != rule.back() + " " && values.count(i) != 1)
          faults.push_back(rule[1] + ": " + std::to_string(i) + " stands " + std::to_string(values.count(i)) +
                           " times under " + key);
  }

  const fs::path folder_;
  std::map<std::string, std::unique_ptr<Table>> tables_;
};

}  // namespace

std::vector<std::string> faultsOfTables(const fs::path& content) {
  Rules rules(content / "tables");
  // The try block is the body of the loop, so findings made before an exception are kept. line[0]
  // exists because split() returns no empty lines.
  for (const std::string& line : split(readFile(content / "expected" / "tables.txt"), '\n')) try {
      if (line[0] != '#') rules.check(split(line, ' '));
    } catch (const std::exception& fault) {
      rules.faults.push_back("tables.txt: " + line + ": " + fault.what());
    }
  return rules.faults;
}
