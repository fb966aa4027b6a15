#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <string_view>
#include <vector>

#include "engine/fields/OrderedMap.h"

namespace Orvane {

// What the conversion needs of a table of whatever content.
class TableBase {
 public:
  const std::string_view name;

  // An empty container of the table's kind, and that kind's description.
  virtual std::shared_ptr<void> make() const = 0;
  virtual const engine::Type* type() const = 0;
  // Shows a finished container, made by make(), to all readers at once.
  void publish(std::shared_ptr<const void> container);

 protected:
  TableBase(std::vector<TableBase*>& all, std::string_view name);
  ~TableBase() = default;
  TableBase(const TableBase&) = delete;
  const void* current() const { return current_.load(std::memory_order_acquire); }

 private:
  std::atomic<const void*> current_ = nullptr;
  std::mutex mutex_;
  std::vector<std::shared_ptr<const void>> kept_;
};

// One master table. Readers on any thread see the old or the new container, never one that is being built.
// A replaced container stays in memory as long as the registry, so a record that a screen holds never goes away:
// the server replaces a table once in a while, and it is small.
template <class Container>
class Table : public TableBase {
 public:
  Table(std::vector<TableBase*>& all, std::string_view tableName) : TableBase(all, tableName) {}

  // False until the table has been converted once; it reads as empty then.
  explicit operator bool() const { return current() != nullptr; }
  const Container& operator*() const {
    static const Container none;
    const void* now = current();
    return now ? *static_cast<const Container*>(now) : none;
  }
  const Container* operator->() const { return &**this; }

  void publish(Container container) { TableBase::publish(std::make_shared<const Container>(std::move(container))); }

  std::shared_ptr<void> make() const override { return std::make_shared<Container>(); }
  const engine::Type* type() const override { return engine::typeOf<Container>(); }
};

}  // namespace Orvane
