#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/errors/errors.h"

struct sqlite3;
struct sqlite3_stmt;

namespace services {

inline constexpr std::int64_t Day = 24 * 3600;  // the database counts time in seconds

struct DatabaseError : engine::Error {
  DatabaseError(int code, const std::string& text) : Error(text), Code(code) {}
  bool Damaged() const;  // the file, not the question
  bool InUse() const;  // by another game
  int Code;
};

// The rows that a question gives, one after another:
//   for (Rows rows = database.Ask("SELECT code, amount FROM wallet WHERE user = ?", user); rows.Next();) …
class Rows {
 public:
  Rows(sqlite3* database, sqlite3_stmt* statement) : database_(database), statement_(statement) {}
  Rows(Rows&& other) noexcept;
  ~Rows();
  bool Next();
  std::int64_t Int(int column) const;
  std::string Text(int column) const;

 private:
  sqlite3* database_;
  sqlite3_stmt* statement_;
};

// One file of SQLite. Belongs to one thread.
class Database {
 public:
  explicit Database(const std::filesystem::path& file);
  Database(Database&&) = default;

  template <class... A>
  Rows Ask(std::string_view question, const A&... values) {
    sqlite3_stmt* const statement = Prepare(question);
    [[maybe_unused]] int place = 0;
    (Bind(statement, ++place, values), ...);
    return Rows(file_.get(), statement);
  }
  template <class... A>
  int Do(std::string_view order, const A&... values) {  // gives the number of rows that it changed
    Ask(order, values...).Next();
    return Changed();
  }
  std::int64_t LastId() const;  // of the row inserted last

  bool IsSound();  // reads all of it
  std::string Content();  // as a file would hold it

 private:
  struct Close {
    void operator()(sqlite3* file) const;
    void operator()(sqlite3_stmt* statement) const;
  };
  sqlite3_stmt* Prepare(std::string_view question);
  int Changed() const;
  static void Bind(sqlite3_stmt* statement, int place, std::int64_t value);
  static void Bind(sqlite3_stmt* statement, int place, std::string_view value);

  std::unique_ptr<sqlite3, Close> file_;
  std::map<std::string, std::unique_ptr<sqlite3_stmt, Close>, std::less<>> statements_;  // go before the file
};

// All that happens until Keep() is done as one, or not at all.
class Transaction {
 public:
  explicit Transaction(Database& database) : database_(database) { database_.Do("BEGIN IMMEDIATE"); }
  Transaction(const Transaction&) = delete;
  ~Transaction();
  void Keep();

 private:
  Database& database_;
  bool kept_ = false;
};

}  // namespace services
