#include "server/world/Store.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>

#include "server/world/Schema.h"

namespace {

// The file holds the key of the server's certificate, so nobody but its owner may read it.
const std::string& madePrivate(const std::string& file) {
  const int handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (handle < 0) throw std::runtime_error("cannot open the state file " + file);
  fchmod(handle, 0600);
  close(handle);
  return file;
}

}  // namespace

Query::Query(Store& from, const char* sql) : store(from), key(sql) {
  auto& idle = store.idle[sql];
  if (idle.empty()) {
    statement = std::make_unique<SQLite::Statement>(store.database, sql);
  } else {
    statement = std::move(idle.back());
    idle.pop_back();
  }
}

Query::~Query() {
  statement->tryReset();
  statement->clearBindings();
  store.idle[key].push_back(std::move(statement));
}

Store::Store(const std::string& file)
    : database(madePrivate(file), SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE) {
  // With a write-ahead log a commit is safe as soon as the system has taken it, whatever happens to this
  // program.
  database.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;");
  const int version = database.execAndGet("PRAGMA user_version").getInt();
  if (version == 0) {
    database.exec(schema);
  } else if (version != schemaVersion) {
    throw std::runtime_error(file +
                             " was made by another version of this server; without it a new world begins");
  }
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
  if (!open) return;
  try {
    store.run("ROLLBACK");
  } catch (const SQLite::Exception&) {
    // Some failures have already rolled it back.
  }
}

void Transaction::commit() {
  store.run("COMMIT");
  open = false;
}
