#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <string_view>
#include <vector>

#include "engine/fields/Fields.h"

namespace Orvane {

// The part of a table that does not depend on the type of its records. The conversion works with this class.
class TableBase {
 public:
  using Make = std::shared_ptr<void> (*)();
  using Describe = const engine::Type* (*)();

  const std::string_view name;
  const Make make;      // an empty container of the table's kind
  const Describe type;  // the container's type

  // Publishes a finished container, made by make(), for all readers at once.
  void publish(std::shared_ptr<const void> container);
  bool isFilled() const { return current() != nullptr; }  // was converted at least once

 protected:
  TableBase(std::vector<TableBase*>& all, std::string_view name, Make make, Describe type);
  TableBase(const TableBase&) = delete;
  const void* current() const { return current_.load(std::memory_order_acquire); }

 private:
  std::atomic<const void*> current_ = nullptr;
  std::mutex mutex_;
  std::vector<std::shared_ptr<const void>> kept_;
};

// One master table. Readers on any thread see the old or the new container, never an unfinished one. Replaced
// containers stay in memory, so that records which a screen still uses remain valid. Tables are small and
// seldom replaced.
template <class Container>
class Table : public TableBase {
 public:
  Table(std::vector<TableBase*>& all, std::string_view tableName)
      : TableBase(
            all, tableName, [] { return std::shared_ptr<void>(std::make_shared<Container>()); },
            engine::typeOf<Container>) {}

  // An empty container until the table has been converted once.
  const Container& operator*() const {
    static const Container none;
    const void* now = current();
    return now ? *static_cast<const Container*>(now) : none;
  }
  const Container* operator->() const { return &**this; }

  void publish(Container container) {
    TableBase::publish(std::make_shared<const Container>(std::move(container)));
  }
  using TableBase::publish;
};

// Wraps a record of the registry in a shared pointer that does not own it. Records of the
// registry are never deleted.
template <class Record>
std::shared_ptr<const Record> shareRecord(const Record* record) {
  return {std::shared_ptr<void>(), record};
}

}  // namespace Orvane
