#include "services/local/players_database.h"

#include <sys/stat.h>

#include <algorithm>
#include <ranges>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "services/backend/backend_error.h"

namespace services {

namespace fs = std::filesystem;

PlayersDatabase::PlayersDatabase(fs::path folder, std::uint64_t seed)
    : file_(folder / "players.db"), copy_(folder / "players.copy.db"), seeds_(seed) {}

// True if the file is missing or empty. SQLite would take both for a new database, but beside a copy the content was
// lost.
static bool IsGone(const fs::path& file) {
  std::error_code missing;
  return fs::file_size(file, missing) == 0 || missing;
}

static ino_t IdentityOf(const fs::path& file) {  // 0 if the file is missing
  struct stat found = {};
  return ::stat(file.c_str(), &found) == 0 ? found.st_ino : 0;
}

static constexpr const char* Aside = ".unreadable";

// The log moves with its database: applied to another one it would damage it.
static void SetAside(const fs::path& file, const char* why) {
  std::string aside = file.string() + Aside;
  for (int number = 2; fs::exists(aside); ++number) aside = file.string() + Aside + std::to_string(number);
  for (const char* part : PartsOfFile) {
    std::error_code error;
    fs::rename(file.string() + part, aside + part, error);
    if (error && error != std::errc::no_such_file_or_directory)
      throw DatabaseError(DatabaseError::Other, "cannot set it aside: " + error.message());
  }
  engine::LogError("Cannot use " + file.string() + (fs::exists(aside) ? ", it is kept as " + aside : "") + ": " + why);
}

// Deletes the old log first: a killed game leaves one, and it must not be applied to the new content.
static void Replace(const fs::path& file, const std::string& content) {
  for (const char* part : PartsOfFile | std::views::drop(1)) fs::remove(file.string() + part);
  engine::WriteFile(file, content);
}

// Rows of the table `clock`: the latest time of the service, and the device's time at that moment.
static constexpr std::int64_t Service = 0, Device = 1;

static std::int64_t LatestTime(Database& database, std::int64_t whose) {
  Rows row = database.Ask("SELECT latest FROM clock WHERE id = ?", whose);
  return row.Next() ? row.Int(0) : 0;
}

void PlayersDatabase::OpenFile(const fs::path& file) {
  try {
    database_ = playersFileOpener(file);
    opened_ = IdentityOf(file);
    Transaction first(*database_);  // writes, so that a read-only file is noticed now
    database_->MakeTables({"clock (id INTEGER PRIMARY KEY, latest INTEGER)"});
    database_->Do("INSERT INTO clock (id, latest) VALUES (0, 0) ON CONFLICT (id) DO UPDATE SET latest = clock.latest");
    database_->Do("INSERT INTO clock (id, latest) SELECT 1, latest FROM clock WHERE id = 0 ON CONFLICT DO NOTHING");
    first.Keep();
    procedures_ = std::make_unique<Procedures>(*database_, catalogue_, Procedures::For::ThisDevice, seeds_());
    DatabaseFile fresh(":memory:");
    Procedures(fresh, catalogue_, Procedures::For::ThisDevice);
    if (!database_->HasColumnsOf(fresh)) throw DatabaseError(DatabaseError::Unfamiliar, "it lacks columns");
  } catch (...) {
    Close();
    throw;
  }
}
void PlayersDatabase::Close() {
  procedures_.reset();
  database_.reset();
}

// The time at which the copy was made. None if there is no copy, or a damaged one. Throws if it may be readable later,
// or by another version of the game.
std::optional<std::int64_t> PlayersDatabase::TimeOfCopy() {
  if (IsGone(copy_)) return std::nullopt;
  try {
    OpenFile(copy_);
    const std::int64_t time = LatestTime(*database_, Service);
    Close();
    return time;
  } catch (const DatabaseError& error) {
    if (error.What != DatabaseError::Damaged)
      throw DatabaseError(error.What, copy_.filename().string() + ": " + error.what());
    SetAside(copy_, error.what());
    return std::nullopt;
  }
}

// Replaces the file by its copy only if the file is damaged or older. Other errors may be gone at the next try.
void PlayersDatabase::Open() try {
  engine::MakeFolder(file_.parent_path());
  const engine::FolderLock othersWait(file_.parent_path());
  for (const fs::path& file : {file_, copy_}) engine::RemoveLeftovers(file);
  std::optional<std::int64_t> copyTime;
  std::optional<DatabaseError> copyError;
  try {
    copyTime = TimeOfCopy();  // before the time of the file, since another game may be writing both
  } catch (const DatabaseError& error) {
    copyError = error;
  }
  try {
    if ((copyTime || copyError) && IsGone(file_)) throw DatabaseError(DatabaseError::Damaged, "it is gone");
    OpenFile(file_);
    if (copyError) SetAside(copy_, copyError->what());  // kept, because the next copy will replace it
    if (!copyTime || LatestTime(*database_, Service) >= *copyTime) return;
    throw DatabaseError(DatabaseError::Damaged, "it is older than its copy");
  } catch (const DatabaseError& error) {
    Close();
    if (error.What != DatabaseError::Damaged && !(error.What == DatabaseError::Unfamiliar && copyTime)) throw;
    if (copyError) throw *copyError;
    SetAside(file_, error.what());
  }
  if (copyTime) {
    engine::LogWarning("The copy of " + file_.filename().string() + " takes its place");
    engine::WriteFile(file_, engine::ReadFile(copy_).value());
  }
  OpenFile(file_);
} catch (const engine::FileError& error) {
  throw DatabaseError(DatabaseError::Other, error.what());
}

// Writes the open database into a new file. A deleted file would live on only until the game ends.
void PlayersDatabase::PutBack() try {
  engine::MakeFolder(file_.parent_path());
  const engine::FolderLock othersWait(file_.parent_path());
  if (IdentityOf(file_)) return;  // another game has written it
  const std::string content = database_->Content();
  Replace(file_, content);
} catch (const engine::FileError& error) {
  throw DatabaseError(DatabaseError::Other, error.what());
}

// Another game may have replaced a damaged file. Changes to the old one would be lost, so the new one is opened.
void PlayersDatabase::FollowFile() {
  const ino_t there = IdentityOf(file_);
  if (!database_ || there == opened_) return;
  if (!there) PutBack();
  Close();
  Open();
}

// Also true if the file or its copy was deleted or replaced while the game runs: the open database may be all that is
// left.
bool PlayersDatabase::WantsCopy() const {
  return changed_ || (database_ && (IdentityOf(file_) != opened_ || IsGone(copy_)));
}

// Checks the open file. If it is damaged, throws, and the next request opens the copy. Without a copy, rebuilding the
// indexes may help; a damaged row then stays as it is.
void PlayersDatabase::Repair() try {
  if (database_->IsSound()) return;
  engine::LogError(file_.string() + " was damaged while the game ran");
  if (IsGone(copy_)) {
    database_->Do("REINDEX");
    if (database_->IsSound()) return;
  }
  throw DatabaseError(DatabaseError::Damaged, "it contradicts itself");
} catch (const DatabaseError& error) {
  if (error.What != DatabaseError::Other && error.What != DatabaseError::InUse) Close();
  throw;
}

void PlayersDatabase::Copy() {
  FollowFile();
  if (!database_) return;
  const engine::FolderLock othersWait(file_.parent_path());
  Repair();
  // Adds a second at each copy, so that a file that is older than its copy can be recognised.
  Transaction copying(*database_);
  database_->Do("UPDATE clock SET latest = latest + 1 WHERE id = ?", Service);
  const std::string content = database_->Content();
  copying.Keep();
  Replace(copy_, content);
  changed_ = false;
}

// How far the service's time is ahead of the device's. If the device's clock was turned back by more than an hour, the
// service's time continues from where it was, plus the time that has passed on the device. That part is ignored if it
// exceeds 60 days: then a wrong clock was corrected.
std::optional<std::int64_t> PlayersDatabase::AheadOfDevice() {
  constexpr std::int64_t Corrected = 3600;  // seconds; smaller corrections do not count as turning back
  constexpr std::int64_t LongestAway = 60 * Day;
  try {
    if (!procedures_) Open();
    const std::int64_t latest = LatestTime(*database_, Service);
    if (DeviceTime > latest - Corrected) return std::max<std::int64_t>(0, latest - DeviceTime);
    const std::int64_t passed = DeviceTime - LatestTime(*database_, Device);
    return latest - DeviceTime + (passed > 0 && passed < LongestAway ? passed : 0);
  } catch (const DatabaseError&) {  // the next request reports the error
    return std::nullopt;
  }
}

// The damaged files that were kept may contain data of a deleted account.
void PlayersDatabase::DeleteDamagedFiles() {
  std::error_code error;
  for (const auto& file : fs::directory_iterator(file_.parent_path(), error)) {
    if (file.path().filename().string().find(Aside) == std::string::npos) continue;
    fs::remove_all(file, error);
    if (error) engine::LogError("Cannot delete " + file.path().string() + ": " + error.message());
  }
}

void PlayersDatabase::NoteTime(std::int64_t now) {
  if (now < noted_ + 10) return;
  database_->Do("UPDATE clock SET latest = ? WHERE id = ?", DeviceTime, Device);
  database_->Do("UPDATE clock SET latest = ? WHERE id = ? AND latest < ?", now, Service, now);
  noted_ = now;
}

Json PlayersDatabase::Answer(const std::string& procedure, const Json& arguments, const std::string& token,
                             std::int64_t now) {
  try {
    FollowFile();
    if (!procedures_) Open();
    NoteTime(now);
    procedures_->ServesDevelopers = ServesDevelopers;
    Json answer = procedures_->Answer(procedure, arguments, procedures_->WhoAsks(token, now), now);
    changed_ |= !Procedures::OnlyReads(procedure);
    if (procedure == "deleteAccount") DeleteDamagedFiles();
    return answer;
  } catch (const DatabaseError& error) {
    if (error.What == DatabaseError::Damaged || error.What == DatabaseError::Unfamiliar) Close();
    // The game tries again: the copy, or free space on the disk, may solve it.
    const std::string why = "Progress cannot be kept in " + file_.string() + ": " + error.what();
    if (error.What == DatabaseError::Other) throw NotKept(why);
    throw Unreachable(why);
  }
}

}  // namespace services
