#include "services/local/database.h"

#include <algorithm>

namespace services {

// No number of the game's own is larger. One out of a damaged file must not make a whole answer unreadable.
std::int64_t Rows::Int(int column) const {
  constexpr std::int64_t Most = 1'000'000'000'000'000;
  return std::clamp(source_->Int(column), -Most, Most);
}

Transaction::~Transaction() {
  if (kept_) return;
  try {
    database_.Do("ROLLBACK");
  } catch (const DatabaseError&) {
    // The database has done it by itself when the error was a grave one.
  }
}
void Transaction::Keep() {
  database_.Do("COMMIT");
  kept_ = true;
}

}  // namespace services
