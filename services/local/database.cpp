#include "services/local/database.h"

#include <sqlite3.h>

#include <algorithm>
#include <utility>

namespace services {

static void Check(int code, sqlite3* database) {
  if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return;
  throw DatabaseError(code, database ? sqlite3_errmsg(database) : sqlite3_errstr(code));
}

bool DatabaseError::Damaged() const { return (Code & 0xff) == SQLITE_CORRUPT || (Code & 0xff) == SQLITE_NOTADB; }
bool DatabaseError::InUse() const { return (Code & 0xff) == SQLITE_BUSY; }

Rows::Rows(Rows&& other) noexcept : database_(other.database_), statement_(std::exchange(other.statement_, nullptr)) {}
Rows::~Rows() {
  if (statement_) sqlite3_reset(statement_);
}
bool Rows::Next() {
  const int code = sqlite3_step(statement_);
  Check(code, database_);
  return code == SQLITE_ROW;
}
// No number of the game's own is larger. One out of a damaged file must not make a whole answer unreadable.
std::int64_t Rows::Int(int column) const {
  constexpr std::int64_t most = 1'000'000'000'000'000;
  return std::clamp<std::int64_t>(sqlite3_column_int64(statement_, column), -most, most);
}
std::string Rows::Text(int column) const {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
  return text ? std::string(text, sqlite3_column_bytes(statement_, column)) : std::string();
}

void Database::Close::operator()(sqlite3* file) const { sqlite3_close(file); }
void Database::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Database::Database(const std::filesystem::path& file) {
  sqlite3* opened = nullptr;
  const int code =
      sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
  file_.reset(opened);
  Check(code, opened);
  sqlite3_extended_result_codes(opened, 1);
  sqlite3_busy_timeout(opened, 5000);  // a second game on the same folder
  // Whoever hands over a file hands over what a player owns, and nothing that runs.
  for (const auto& [option, value] : {std::pair{SQLITE_DBCONFIG_DEFENSIVE, 1},
                                      {SQLITE_DBCONFIG_ENABLE_TRIGGER, 0},
                                      {SQLITE_DBCONFIG_ENABLE_VIEW, 0},
                                      {SQLITE_DBCONFIG_TRUSTED_SCHEMA, 0}})
    sqlite3_db_config(opened, option, value, nullptr);
}

sqlite3_stmt* Database::Prepare(std::string_view question) {
  auto found = statements_.find(question);
  if (found == statements_.end()) {
    sqlite3_stmt* statement = nullptr;
    Check(sqlite3_prepare_v3(file_.get(), question.data(), static_cast<int>(question.size()), SQLITE_PREPARE_PERSISTENT,
                             &statement, nullptr),
          file_.get());
    found = statements_.emplace(std::string(question), statement).first;
  }
  sqlite3_reset(found->second.get());
  return found->second.get();
}

void Database::Bind(sqlite3_stmt* statement, int place, std::int64_t value) {
  Check(sqlite3_bind_int64(statement, place, value), nullptr);
}
void Database::Bind(sqlite3_stmt* statement, int place, std::string_view value) {
  Check(sqlite3_bind_text(statement, place, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT), nullptr);
}

int Database::Changed() const { return sqlite3_changes(file_.get()); }
std::int64_t Database::LastId() const { return sqlite3_last_insert_rowid(file_.get()); }

bool Database::IsSound() {
  Rows answer = Ask("PRAGMA quick_check(1)");
  return answer.Next() && answer.Text(0) == "ok";
}

std::string Database::Content() {
  sqlite3_int64 size = 0;
  const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes(sqlite3_serialize(file_.get(), "main", &size, 0),
                                                                      &sqlite3_free);
  if (!bytes) throw DatabaseError(SQLITE_NOMEM, "no memory for a copy");
  return std::string(reinterpret_cast<const char*>(bytes.get()), size);
}

Transaction::~Transaction() {
  if (kept_) return;
  try {
    database_.Do("ROLLBACK");
  } catch (const DatabaseError&) {
    // SQLite has done it by itself when the error was a grave one.
  }
}
void Transaction::Keep() {
  database_.Do("COMMIT");
  kept_ = true;
}

}  // namespace services
