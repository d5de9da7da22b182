#pragma once
#include <array>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/errors/errors.h"

namespace services {

inline constexpr std::int64_t Day = 24 * 3600;  // seconds

struct DatabaseError : engine::Error {
  enum Kind {
    Other,  // such as a full disk
    Damaged,  // the tables are broken
    Unfamiliar,  // a table, a column or the file's header is not as expected: damage, or a bug
    InUse,  // another process is writing; it works later
    Contradicts,  // the statement breaks a constraint of the tables
  };
  DatabaseError(Kind kind, const std::string& text) : Error(text), What(kind) {}
  Kind What;
};

// The result of a query, row by row:
//   for (Rows rows = database.Ask("SELECT code, amount FROM wallet WHERE user = ?", user); rows.Next();) …
class Rows {
 public:
  struct Source {
    virtual ~Source() = default;
    virtual bool Next() = 0;
    virtual std::int64_t Int(int column) const = 0;
    virtual std::string Text(int column) const = 0;
  };
  explicit Rows(std::unique_ptr<Source> source) : source_(std::move(source)) {}
  bool Next() { return source_->Next(); }
  std::int64_t Int(int column) const;
  std::string Text(int column) const { return source_->Text(column); }

 private:
  std::unique_ptr<Source> source_;
};

// The service's database. Belongs to one thread at a time. All databases get the same SQL; each translates what it
// writes differently.
class Database {
 public:
  using Value = std::variant<std::int64_t, std::string_view>;
  virtual ~Database() = default;

  template <class... A>
  Rows Ask(std::string_view question, const A&... values) {
    return Rows(Query(question, std::array<Value, sizeof...(A)>{ValueOf(values)...}));
  }
  template <class... A>
  int Do(std::string_view order, const A&... values) {  // returns the number of changed rows
    return Execute(order, std::array<Value, sizeof...(A)>{ValueOf(values)...});
  }
  // For a statement that ends with RETURNING and the number of the new row.
  template <class... A>
  std::int64_t Insert(std::string_view order, const A&... values) {
    Rows row = Ask(order, values...);
    row.Next();
    return row.Int(0);
  }
  // Create what is missing; each text is like "stats (user TEXT, …)" or "stats_of_user ON stats (user)".
  void MakeTables(std::initializer_list<std::string_view> tables) { Make("TABLE", tables); }
  void MakeIndexes(std::initializer_list<std::string_view> indexes) { Make("INDEX", indexes); }
  void DeleteRowsOf(const std::string& user, std::initializer_list<std::string_view> tables);

  virtual bool IsSound() { return true; }  // may take long: reads the whole file
  virtual std::string Content() { return {}; }  // the content as a file; empty if the database is backed up elsewhere
  virtual bool HasTable(std::string_view name) = 0;  // also true for an index
  virtual bool HasColumnsOf(Database&) { return true; }  // whether this database has all columns of the other one

  // Locks the player's data until the transaction ends. False if the account is gone.
  virtual bool LockPlayer(const std::string& user) = 0;

 protected:
  virtual std::unique_ptr<Rows::Source> Query(std::string_view question, std::span<const Value> values) = 0;
  virtual int Execute(std::string_view order, std::span<const Value> values) = 0;

 private:
  friend class Transaction;
  virtual void Begin() = 0;
  void Make(const std::string& kind, std::initializer_list<std::string_view> wanted);
  static Value ValueOf(std::int64_t value) { return value; }
  static Value ValueOf(std::string_view value) { return value; }
};

// Rolls everything back unless Keep() is called.
class Transaction {
 public:
  explicit Transaction(Database& database) : database_(database) { database_.Begin(); }
  Transaction(const Transaction&) = delete;
  ~Transaction();
  void Keep();

 private:
  Database& database_;
  bool kept_ = false;
};

}  // namespace services
