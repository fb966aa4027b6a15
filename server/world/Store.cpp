#include "server/world/Store.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "server/world/Upgrades.h"

namespace {

// Milliseconds to wait for another program that uses the file. The game itself waits three seconds for a
// reply.
constexpr int longestWait = 1000;

}  // namespace

// Only the owner may read the file, because it holds the key of the server's certificate. This handle stays
// open as long as the store: closing any handle of the file would end SQLite's own locks on it.
Store::Hold::Hold(const std::string& file) {
  if (file == ":memory:") return;  // a world without a file, for tests
  handle_ = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (handle_ < 0) throw std::runtime_error("cannot open the state file " + file);
  fchmod(handle_, 0600);
  // A server that was just told to stop may need a moment.
  for (int waited = 0; flock(handle_, LOCK_EX | LOCK_NB) != 0; waited += 50) {
    if (waited >= longestWait) {
      close(handle_);
      throw std::runtime_error("another server is running on " + file);
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  }
}

Store::Hold::~Hold() {
  if (handle_ >= 0) close(handle_);
}

Query::Query(Store& store, Sql sql, Count count) : store_(store), sql_(sql) {
  auto& idle = store_.idle_[sql_.text];
  if (idle.empty()) {
    statement_ = std::make_unique<SQLite::Statement>(store_.database_, sql_.text);
  } else {
    statement_ = std::move(idle.back());
    idle.pop_back();
  }
  // SQLite itself would take NULL for a missing value.
  if (const int needed = statement_->getBindParameterCount(); needed != count.values)
    throw std::logic_error("a query needs " + std::to_string(needed) + " values, not " +
                           std::to_string(count.values) + ": " + sql_.text);
}

Query::~Query() {
  statement_->tryReset();
  statement_->clearBindings();
  store_.idle_[sql_.text].push_back(std::move(statement_));
}

Store::Store(const std::string& file) : hold_(file), database_(file, SQLite::OPEN_READWRITE, longestWait) {
  bringUpToDate(database_, file);
  database_.exec("PRAGMA foreign_keys = ON");
}

std::vector<std::string> Store::plans() {
  std::vector<std::string> plans;
  for (const auto& [text, statements] : idle_) {
    if (text == "BEGIN IMMEDIATE" || text == "COMMIT" || text == "ROLLBACK") continue;
    SQLite::Statement plan(database_, "EXPLAIN QUERY PLAN " + std::string(text));
    while (plan.executeStep()) plans.push_back(plan.getColumn(3).getString() + " in " + std::string(text));
  }
  return plans;
}

std::string Store::setting(const std::string& name) {
  Query query(*this, "SELECT value FROM settings WHERE name = ?", name);
  return query.next() ? query.text(0) : "";
}

void Store::setSetting(const std::string& name, const std::string& value) {
  run("INSERT INTO settings(name, value) VALUES(?, ?) ON CONFLICT(name) DO UPDATE SET value = excluded.value",
      name, value);
}

Transaction::~Transaction() {
  if (!open_) return;
  try {
    store_.run("ROLLBACK");
  } catch (const SQLite::Exception&) {
    // Some failures have already rolled the transaction back.
  }
}

void Transaction::commit() {
  store_.run("COMMIT");
  open_ = false;
}
