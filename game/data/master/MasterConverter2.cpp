/*
 * Converts the text of a table into a container whose C++ type is known here only through its Type
 * description. SetMasterMain finds the table by the setting's name for it and reads the header;
 * the constructor of Conversion then checks the setting and works out where each column goes, and
 * addRow fills one record from a row. The container is published only after the last row, so that
 * readers see the old table or the complete new one. An error in the setting or the text is thrown
 * as a Fault, which ends the conversion.
 */
#include "game/data/master/MasterConverter2.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <stdexcept>

#include "game/base/TSVReader.h"
#include "game/data/master/MasterGameInfo.h"

namespace Orvane {
namespace {

using engine::Slot;
using engine::Type;

// Carries the reason of a failure to SetMasterMain, which logs it. Other exceptions are not caught
// there.
struct Fault : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Only the first text is put into lower case, so the second must be given that way. Texts of
// different lengths are unequal.
bool isWord(std::string_view text, std::string_view lowerCase) {
  return std::equal(text.begin(), text.end(), lowerCase.begin(), lowerCase.end(),
                    [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; });
}

// A column, and the member that gets its values.
struct Column {
  std::string name;
  std::size_t position;   // in the row
  std::ptrdiff_t offset;  // of the member in the record
  const Type* type;
  DateTime noDate;  // the date that an empty cell stands for
  bool hasNoDate;
};

// Decides by the name of a date column what an empty cell means: no beginning, or no end.
void readNoDate(Column& column) {
  std::string name = column.name;
  for (char& character : name)
    character = character >= 'A' && character <= 'Z' ? static_cast<char>(character + 32) : character;
  const auto has = [&](const char* word) { return name.find(word) != name.npos; };
  // The words may stand anywhere in the name, and an end word wins over a start word: endDate gets
  // maximumDate, startDate minimumDate. In a column with none of them an empty cell leaves the
  // member as it is.
  const bool isEnd = has("end") || has("to");
  column.hasNoDate = isEnd || has("start") || has("from");
  column.noDate = isEnd ? maximumDate : minimumDate;
}

bool setDate(const Slot& slot, std::string_view cell, const Column& column) {
  if (cell.empty()) {
    if (column.hasNoDate) *static_cast<DateTime*>(slot.at) = column.noDate;
    return true;
  }
  // A text that does not look like a date is ignored. An impossible date is an error.
  return slot.type->parse(slot.at, cell) || cell.find_first_of("0123456789") == cell.npos ||
         cell.find_first_of("/-_") == cell.npos;
}

// False when the cell is no value of the member's type.
bool setCell(const Slot& slot, std::string_view cell, const Column& column) {
  static const Type* const date = engine::typeOf<DateTime>();
  static const Type* const day = engine::typeOf<DayOfWeek>();
  switch (slot.type->kind) {
    // Text that is not a known form of false counts as true, so "2" and "no" are true as well.
    case Type::Kind::truth:
      return slot.type->setWhole(
          slot.at, !cell.empty() && cell != "0" && !isWord(cell, "f") && !isWord(cell, "false"));
    case Type::Kind::whole:
      // An empty cell means -1 here and not 0. The comma operator drops the result of setFromText,
      // so an unknown day is no error.
      if (slot.type == day)
        return cell.empty() ? slot.type->setWhole(slot.at, -1) : (engine::setFromText(slot, cell), true);
      return cell.empty() ? slot.type->setWhole(slot.at, 0) : engine::setFromText(slot, cell);
    case Type::Kind::real:
      return engine::setFromText(slot, cell.empty() ? "0" : cell);
    case Type::Kind::text:
      return engine::setFromText(slot, cell);
    default:
      return slot.type != date || setDate(slot, cell, column);
  }
}

// One conversion: knows where each column goes and how the rows are nested.
class Conversion {
 public:
  // The key rules come first: each moves recordType_ one level inwards, and only after the last
  // one does it describe the record that isClass and addColumn look at.
  Conversion(const TableBase& table, const MasterInfo2& setting, const std::vector<std::string_view>& header)
      : root_(table.make()), width_(header.size()), rootType_(table.type()), recordType_(rootType_) {
    for (const auto& rule : setting.master_details)
      if (!rule.key_type.empty()) addKey(rule, header);
    if (keys_.empty()) throw Fault("no key column");
    if (!isClass(setting.master_class_name)) throw Fault("holds no " + setting.master_class_name);
    // The sample lives in a container of its own, so that its record does not get into the result.
    // "0" serves as a key because it can be read both as a number and as text.
    const std::shared_ptr<void> sample = table.make();
    void* const record = place(sample.get(), std::vector<std::string_view>(keys_.size(), "0"));
    for (const auto& rule : setting.master_details) addColumn(rule, header, record);
  }

  void addRow(const std::vector<std::string_view>& cells) {
    if (cells.size() != width_) return;
    keyCells_.clear();
    for (const std::size_t key : keys_) keyCells_.push_back(cells[key]);
    if (std::find(keyCells_.begin(), keyCells_.end(), "") != keyCells_.end()) return;
    void* record = place(root_.get(), keyCells_);
    for (const Column& column : columns_) {
      const Slot slot{column.name, static_cast<char*>(record) + column.offset, column.type};
      if (!setCell(slot, cells[column.position], column))
        throw Fault(fmt::format("column {}: \"{}\" is no such value", column.name, cells[column.position]));
    }
  }

  const std::shared_ptr<void>& result() const { return root_; }

 private:
  using Rule = MasterInfo2::MasterDetailInfo2;

  static std::size_t positionOf(const std::vector<std::string_view>& header, std::string_view column) {
    return static_cast<std::size_t>(std::find(header.begin(), header.end(), column) - header.begin());
  }

  // For a map of lists with the rules DIC and LIST, recordType_ goes from the map to the list and
  // then to the record. A rule that does not fit the container at its level is a Fault.
  void addKey(const Rule& rule, const std::vector<std::string_view>& header) {
    const Type::Kind kind = rule.key_type == "DIC" ? Type::Kind::map : Type::Kind::list;
    if ((kind == Type::Kind::list && rule.key_type != "LIST") || recordType_->kind != kind)
      throw Fault("nested otherwise than by " + rule.key_type + " " + rule.column_name);
    keys_.push_back(positionOf(header, rule.column_name));
    if (keys_.back() == header.size()) throw Fault("no key column " + rule.column_name);
    recordType_ = recordType_->element;
  }

  bool isClass(const std::string& name) const {
    switch (recordType_->kind) {
      case Type::Kind::text:
        return name == "string";
      case Type::Kind::whole:
        return name == "int";
      case Type::Kind::real:
        return name == "float";
      case Type::Kind::truth:
        return name == "bool";
      default:
        return recordType_->name == "Orvane::" + name;
    }
  }

  // All records of a class have their members at the same offsets, so one sample is enough to find them.
  void addColumn(const Rule& rule, const std::vector<std::string_view>& header, void* record) {
    engine::Slots members;
    if (recordType_->fields) recordType_->fields(record, members);
    // The name "-" stands for the record itself, which tables of plain strings or numbers need.
    members.push_back({"-", record, recordType_});
    const auto member = std::find_if(members.begin(), members.end(),
                                     [&](const Slot& slot) { return slot.name == rule.property_name; });
    if (member == members.end()) throw Fault("no member " + rule.property_name);
    Column column{rule.column_name,
                  positionOf(header, rule.column_name),
                  static_cast<char*>(member->at) - static_cast<char*>(record),
                  member->type,
                  {},
                  false};
    // A column that is not in the header is left out, and its member keeps the default value. The
    // member's name was checked before, so a wrong one fails in this case too.
    if (column.position == header.size()) return;
    for (const Column& other : columns_)
      if (other.position == column.position) throw Fault("two rules for column " + rule.column_name);
    readNoDate(column);
    columns_.push_back(std::move(column));
  }

  // Creates a new record below these keys.
  void* place(void* container, const std::vector<std::string_view>& keys) const {
    const Type* type = rootType_;
    for (std::size_t i = 0; i < keys.size(); ++i) {
      const bool last = i + 1 == keys.size();
      if (type->kind == Type::Kind::list) {
        // In a list the key's value has no influence: the record is added at the end, in the order
        // of the rows.
        container = type->append(container);
      } else {
        // An unchanged count shows that the key was there already. That is an error only at the
        // innermost level, as many rows may share an outer key.
        const std::size_t before = type->count(container);
        void* const entry = type->entry(container, keys[i]);
        if (!entry) throw Fault(fmt::format("\"{}\" is no key", keys[i]));
        if (last && type->count(container) == before)
          throw Fault(fmt::format("two rows for \"{}\"", keys[i]));
        container = entry;
      }
      type = type->element;
    }
    return container;
  }

  std::shared_ptr<void> root_;
  std::size_t width_;
  const Type* rootType_;
  const Type* recordType_;
  std::vector<std::size_t> keys_;  // positions of the key columns, the outermost first
  std::vector<Column> columns_;
  std::vector<std::string_view> keyCells_;
};

}  // namespace

bool MasterConverter2::SetMasterMain(MasterGameInfo& master, const MasterInfo2& setting,
                                     std::string_view text) {
  // The number of the line that was read last, for the log; it is 0 if the table itself was not
  // found.
  int number = 0;
  try {
    const auto table = std::find_if(master.tables.begin(), master.tables.end(), [&](const TableBase* entry) {
      return entry->name == setting.master_dic_name;
    });
    if (table == master.tables.end()) throw Fault("no such table");
    std::string_view line;
    while (line.empty() && TSVReader::takeLine(text, line)) ++number;
    if (line.empty()) throw Fault("no header");
    std::vector<std::string_view> cells;
    TSVReader::split(line, cells);
    Conversion conversion(**table, setting, cells);
    while (TSVReader::takeLine(text, line)) {
      ++number;
      TSVReader::split(line, cells);
      if (!line.empty()) conversion.addRow(cells);
    }
    (*table)->publish(conversion.result());
    return true;
  } catch (const Fault& fault) {
    spdlog::error("master table {} for {}, line {}: {}", setting.master_name, setting.master_dic_name, number,
                  fault.what());
    return false;
  }
}

}  // namespace Orvane
