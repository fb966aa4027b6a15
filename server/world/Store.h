#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Store;

// The text of a query. Only a constant becomes one, so that no text from outside ever gets into a query.
class Sql {
 public:
  consteval Sql(const char* constant) : text(constant) {}

  const char* text;
};

// The rows of one query. Its values are passed beside the text, one for each parameter.
//   for (Query row(store, "SELECT name FROM players WHERE level > ?", 5); row.next();) use(row.text(0));
class Query {
 public:
  template <class... Values>
  Query(Store& store, Sql sql, const Values&... values) : Query(store, sql, Count{sizeof...(values)}) {
    [[maybe_unused]] int index = 0;
    (bind(++index, values), ...);
  }
  ~Query();
  Query(const Query&) = delete;
  Query& operator=(const Query&) = delete;

  bool next() { return statement_->executeStep(); }
  std::int64_t number(int column) const { return statement_->getColumn(column).getInt64(); }
  std::string text(int column) const { return statement_->getColumn(column).getString(); }
  bool flag(int column) const { return number(column) != 0; }
  bool isNull(int column) const { return statement_->isColumnNull(column); }

 private:
  struct Count {
    int values;
  };
  Query(Store& store, Sql sql, Count count);

  void bind(int index, std::int64_t value) { statement_->bind(index, value); }
  void bind(int index, int value) { statement_->bind(index, value); }
  void bind(int index, bool value) { statement_->bind(index, value ? 1 : 0); }
  void bind(int index, const std::string& value) { statement_->bind(index, value); }
  void bind(int index, const char* value) { statement_->bind(index, value); }
  void bind(int index, std::nullptr_t) { statement_->bind(index); }

  Store& store_;
  Sql sql_;
  std::unique_ptr<SQLite::Statement> statement_;
};

// The SQLite file that holds the world. Prepared statements are kept and reused for the same SQL text. Only
// one thread at a time may use the store: see World::lock.
class Store {
 public:
  explicit Store(const std::string& file);

  // Runs a change and returns the number of rows that it changed.
  template <class... Values>
  int run(Sql sql, const Values&... values) {
    Query query(*this, sql, values...);
    while (query.next()) {
    }
    return database_.getChanges();
  }

  // The first column of the first row, or `otherwise` when there is no row.
  template <class... Values>
  std::int64_t number(std::int64_t otherwise, Sql sql, const Values&... values) {
    Query query(*this, sql, values...);
    return query.next() ? query.number(0) : otherwise;
  }

  std::int64_t lastId() const { return database_.getLastInsertRowid(); }

  // The query plan of every statement used so far, for the test that no call reads a whole table.
  std::vector<std::string> plans();

  std::string setting(const std::string& name);
  void setSetting(const std::string& name, const std::string& value);

 private:
  friend class Query;

  // Locks the file, so that no second server can use it.
  class Hold {
   public:
    explicit Hold(const std::string& file);
    ~Hold();
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;

   private:
    int handle_ = -1;
  };

  Hold hold_;
  SQLite::Database database_;
  // By the text of the query.
  std::map<std::string_view, std::vector<std::unique_ptr<SQLite::Statement>>> idle_;
};

// Everything written while a Transaction exists is stored together by commit(), or not at all.
class Transaction {
 public:
  explicit Transaction(Store& store) : store_(store) { store_.run("BEGIN IMMEDIATE"); }
  ~Transaction();
  Transaction(const Transaction&) = delete;
  Transaction& operator=(const Transaction&) = delete;

  void commit();

 private:
  Store& store_;
  bool open_ = true;
};
