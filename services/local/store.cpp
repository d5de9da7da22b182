#include "services/local/store.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "services/backend/backend_error.h"

namespace services {

namespace fs = std::filesystem;

Store::Store(fs::path folder) : file_(folder / "players.db"), copy_(folder / "players.copy.db") {}

// To the database a file that is missing or empty is a sound one. Beside a copy it has lost its content.
static bool IsGone(const fs::path& file) {
  std::error_code missing;
  return fs::file_size(file, missing) == 0 || missing;
}

void Store::OpenFile() {
  try {
    database_ = openPlayersFile(file_);
    Transaction first(*database_);  // writes: who finds out only later loses what he has earned till then
    database_->Do("CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, latest INTEGER)");
    database_->Do("INSERT INTO clock (id, latest) VALUES (0, 0) ON CONFLICT (id) DO UPDATE SET latest = clock.latest");
    first.Keep();
    procedures_ = std::make_unique<Procedures>(*database_, catalogue_, Procedures::For::ThisDevice);
  } catch (...) {
    Close();
    throw;
  }
}
void Store::Close() {
  procedures_.reset();
  database_.reset();
}

void Store::Open() {
  try {
    if (IsGone(file_) && !IsGone(copy_)) throw DatabaseError(DatabaseError::Damaged, "it is gone");
    OpenFile();
  } catch (const DatabaseError& error) {
    if (error.What != DatabaseError::Damaged) throw;
    engine::LogError("Cannot use " + file_.string() + ": " + error.what());
    Repair();
  }
}

void Store::Repair() {
  Close();
  // The log beside the file belongs to it: with another file it would do harm.
  for (const char* part : {"", "-wal", "-shm"}) {
    std::error_code none;
    fs::rename(file_.string() + part, file_.string() + ".unreadable" + part, none);
  }
  if (const auto copy = engine::ReadFile(copy_)) {
    engine::LogWarning("The copy of " + file_.filename().string() + " takes its place");
    engine::WriteFile(file_, *copy);
    try {
      return OpenFile();
    } catch (const DatabaseError& error) {
      engine::LogError("Cannot use " + copy_.string() + " either: " + error.what());
      fs::remove(file_);
    }
  }
  OpenFile();
}

// Also when somebody deletes the folder while the game runs: it is all that is left then.
bool Store::WantsCopy() const { return changed_ || (database_ && IsGone(copy_)); }

void Store::Copy() {
  if (!database_ || !database_->IsSound()) return;
  engine::WriteFile(copy_, database_->Content());
  changed_ = false;
}

std::optional<std::int64_t> Store::LatestTime() {
  try {
    if (!procedures_) Open();
    Rows row = database_->Ask("SELECT latest FROM clock");
    return row.Next() ? row.Int(0) : 0;
  } catch (const DatabaseError&) {  // whoever asks for more is told
    return std::nullopt;
  }
}

// What was told counts, too: with a clock that is turned back the next game goes on from there.
void Store::NoteTime(std::int64_t now) {
  if (now < noted_ + 10) return;
  database_->Do("UPDATE clock SET latest = ? WHERE latest < ?", now, now);
  noted_ = now;
}

Json Store::Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now) {
  try {
    if (!procedures_) Open();
    NoteTime(now);
    procedures_->ServesDevelopers = ServesDevelopers;
    Json answer = procedures_->Answer(procedure, arguments, token, now);
    changed_ |= !Procedures::OnlyReads(procedure);
    return answer;
  } catch (const DatabaseError& error) {
    if (error.What == DatabaseError::Damaged) Repair();
    // Whoever asks again may have more luck: with the copy, or with more room on the disk.
    throw Unreachable("Progress cannot be kept in " + file_.string() + ": " + error.what());
  }
}

}  // namespace services
