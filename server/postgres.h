#pragma once
#include <map>

#include "services/local/database.h"

struct pg_conn;
struct pg_result;

namespace services {

// A connection to a PostgreSQL server, or to a database with the same protocol and SQL.
class Postgres final : public Database {
 public:
  // An address for libpq, such as "postgresql://vantor@host/vantor". Passwords come from ~/.pgpass or PGPASSWORD.
  explicit Postgres(const std::string& address);

  bool HasTable(std::string_view name) override;
  bool LockPlayer(const std::string& user) override;

 protected:
  std::unique_ptr<Rows::Source> Query(std::string_view question, std::span<const Value> values) override;
  int Execute(std::string_view order, std::span<const Value> values) override;

 private:
  struct Close {
    void operator()(pg_conn* connection) const;
    void operator()(pg_result* result) const;
  };
  using Result = std::unique_ptr<pg_result, Close>;
  class RowsOfResult;

  void Begin() override { Do("BEGIN"); }
  Result Send(std::string_view question, std::span<const Value> values);
  Result Check(pg_result* result);

  std::unique_ptr<pg_conn, Close> connection_;
  std::map<std::string, std::string, std::less<>> prepared_;  // names of prepared statements, by their SQL
};

}  // namespace services
