#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/errors/errors.h"

namespace services {

inline constexpr std::int64_t Day = 24 * 3600;  // the database counts time in seconds

struct DatabaseError : engine::Error {
  enum Kind {
    Other,  // such as a full disk
    Damaged,  // the tables, not the question
    Unfamiliar,  // tables, or a file's header, that this version does not expect: damage, or a fault of ours
    InUse,  // by somebody else: later it works
    Contradicts,  // what is in the tables, or cannot stand there
  };
  DatabaseError(Kind kind, const std::string& text) : Error(text), What(kind) {}
  Kind What;
};

// The rows that a question gives, one after another:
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

// Where the service keeps everything. Belongs to one thread at a time. All databases get the same statements: what
// only one of them understands stays in its own file.
class Database {
 public:
  using Value = std::variant<std::int64_t, std::string_view>;
  virtual ~Database() = default;

  template <class... A>
  Rows Ask(std::string_view question, const A&... values) {
    return Rows(Query(question, std::array<Value, sizeof...(A)>{ValueOf(values)...}));
  }
  template <class... A>
  int Do(std::string_view order, const A&... values) {  // gives the number of rows that it changed
    return Execute(order, std::array<Value, sizeof...(A)>{ValueOf(values)...});
  }
  // For an order that ends with RETURNING the number of the new row.
  template <class... A>
  std::int64_t Insert(std::string_view order, const A&... values) {
    Rows row = Ask(order, values...);
    row.Next();
    return row.Int(0);
  }
  virtual bool IsSound() { return true; }  // may read all of it
  virtual std::string Content() { return {}; }  // as a file would hold it; empty where others take care of copies
  virtual bool HasTable(std::string_view name) = 0;
  virtual bool HasColumnsOf(Database&) { return true; }  // all that the other one has

  // Until the end of the transaction nobody else changes anything of this player. False when he is no longer there.
  virtual bool Hold(const std::string& user) = 0;

 protected:
  virtual std::unique_ptr<Rows::Source> Query(std::string_view question, std::span<const Value> values) = 0;
  virtual int Execute(std::string_view order, std::span<const Value> values) = 0;

 private:
  friend class Transaction;
  virtual void Begin() = 0;
  static Value ValueOf(std::int64_t value) { return value; }
  static Value ValueOf(std::string_view value) { return value; }
};

// All that happens until Keep() is done as one, or not at all.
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
