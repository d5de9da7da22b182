#include "services/local/database.h"

#include <algorithm>

namespace services {

// Values of the game are far smaller. Larger ones come from a damaged file, and would make the whole answer unreadable.
std::int64_t Rows::Int(int column) const {
  constexpr std::int64_t Most = 1'000'000'000'000'000;
  return std::clamp(source_->Int(column), -Most, Most);
}

// Asks first: even for an index that exists, PostgreSQL would wait for other work on the table, and writers behind it.
void Database::Make(const std::string& kind, std::initializer_list<std::string_view> wanted) {
  for (const std::string_view one : wanted)
    if (!HasTable(one.substr(0, one.find(' ')))) Do("CREATE " + kind + " IF NOT EXISTS " + std::string(one));
}
void Database::DeleteRowsOf(const std::string& user, std::initializer_list<std::string_view> tables) {
  for (const std::string_view table : tables) Do("DELETE FROM " + std::string(table) + " WHERE user = ?", user);
}

Transaction::~Transaction() {
  if (kept_) return;
  try {
    database_.Do("ROLLBACK");
  } catch (const DatabaseError&) {
    // After grave errors the database has rolled back already.
  }
}
void Transaction::Keep() {
  database_.Do("COMMIT");
  kept_ = true;
}

}  // namespace services
