#include "services/local/store.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <ranges>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "services/backend/backend_error.h"

namespace services {

namespace fs = std::filesystem;

Store::Store(fs::path folder, std::uint64_t luck)
    : file_(folder / "players.db"), copy_(folder / "players.copy.db"), luck_(luck) {}

// To the database a file that is missing or empty is a sound one. Beside a copy it has lost its content.
static bool IsGone(const fs::path& file) {
  std::error_code missing;
  return fs::file_size(file, missing) == 0 || missing;
}

static ino_t IdentityOf(const fs::path& file) {  // 0: there is none
  struct stat found = {};
  return ::stat(file.c_str(), &found) == 0 ? found.st_ino : 0;
}

static constexpr const char* Aside = ".unreadable";

// The log beside a file belongs to it: with another file it would do harm.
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

// A killed game leaves its log behind.
static void Replace(const fs::path& file, const std::string& content) {
  for (const char* part : PartsOfFile | std::views::drop(1)) fs::remove(file.string() + part);
  engine::WriteFile(file, content);
}

namespace {

// Of several games that start at once, one looks after the files; the others find them in order.
class OneAtATime {
 public:
  explicit OneAtATime(const fs::path& folder) : folder_(::open(folder.c_str(), O_RDONLY | O_CLOEXEC)) {
    ::flock(folder_, LOCK_EX);
  }
  OneAtATime(const OneAtATime&) = delete;
  ~OneAtATime() { ::close(folder_); }

 private:
  int folder_;
};

// The rows of the table `clock`: the latest time that the service told, and what the device's clock said then.
constexpr std::int64_t Service = 0, Device = 1;

}  // namespace

static std::int64_t LatestTime(Database& database, std::int64_t whose) {
  Rows row = database.Ask("SELECT latest FROM clock WHERE id = ?", whose);
  return row.Next() ? row.Int(0) : 0;
}

void Store::OpenFile(const fs::path& file) {
  try {
    database_ = playersFileOpener(file);
    opened_ = IdentityOf(file);
    Transaction first(*database_);  // writes: who finds out only later loses what he has earned till then
    database_->Do("CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, latest INTEGER)");
    database_->Do("INSERT INTO clock (id, latest) VALUES (0, 0) ON CONFLICT (id) DO UPDATE SET latest = clock.latest");
    database_->Do("INSERT INTO clock (id, latest) SELECT 1, latest FROM clock WHERE id = 0 ON CONFLICT DO NOTHING");
    first.Keep();
    procedures_ = std::make_unique<Procedures>(*database_, catalogue_, Procedures::For::ThisDevice, luck_());
    DatabaseFile fresh(":memory:");
    Procedures(fresh, catalogue_, Procedures::For::ThisDevice);
    if (!database_->HasColumnsOf(fresh)) throw DatabaseError(DatabaseError::Unfamiliar, "it lacks columns");
  } catch (...) {
    Close();
    throw;
  }
}
void Store::Close() {
  procedures_.reset();
  database_.reset();
}

// None when there is no copy of use. An error when there may be one later, or for another version.
std::optional<std::int64_t> Store::TimeOfCopy() {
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

// Moves nothing before it is known what takes its place. Any error but damage may be over at the next try.
void Store::Open() try {
  engine::MakeFolder(file_.parent_path());
  const OneAtATime othersWait(file_.parent_path());
  for (const fs::path& file : {file_, copy_}) engine::RemoveLeftovers(file);
  std::optional<std::int64_t> copyTime;
  std::optional<DatabaseError> copyError;
  try {
    copyTime = TimeOfCopy();  // before the file's: another game may be writing both
  } catch (const DatabaseError& error) {
    copyError = error;
  }
  try {
    if ((copyTime || copyError) && IsGone(file_)) throw DatabaseError(DatabaseError::Damaged, "it is gone");
    OpenFile(file_);
    if (copyError) SetAside(copy_, copyError->what());  // the next copy would replace it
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

// Once the file is deleted, each game would go on with one of its own, which ends with the game.
void Store::PutBack() try {
  engine::MakeFolder(file_.parent_path());
  const OneAtATime othersWait(file_.parent_path());
  if (IdentityOf(file_)) return;  // another game has done it
  const std::string content = database_->Content();
  Replace(file_, content);
} catch (const engine::FileError& error) {
  throw DatabaseError(DatabaseError::Other, error.what());
}

// Another game may have found the file damaged and put another one there: what is written to the old one is lost.
void Store::FollowFile() {
  const ino_t there = IdentityOf(file_);
  if (!database_ || there == opened_) return;
  if (!there) PutBack();
  Close();
  Open();
}

// Also when somebody has deleted or replaced files while the game runs: what it has open may be all that is left, and
// must not be put back once it is old.
bool Store::WantsCopy() const { return changed_ || (database_ && (IdentityOf(file_) != opened_ || IsGone(copy_))); }

// Whoever played on in a damaged file would lose all of it at the next start. The next request takes the copy. Without
// one new indexes may help: then a wrong letter in a row counts, which is why the copy is better.
void Store::Repair() try {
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

void Store::Copy() {
  FollowFile();
  if (!database_) return;
  const OneAtATime othersWait(file_.parent_path());
  Repair();
  // Time goes on with each copy: a file with an earlier one has lost something that the copy holds.
  Transaction copying(*database_);
  database_->Do("UPDATE clock SET latest = latest + 1 WHERE id = ?", Service);
  const std::string content = database_->Content();
  copying.Keep();
  Replace(copy_, content);
  changed_ = false;
}

// Time goes on from the latest that was told, by what has passed on the device since then: a clock that is turned back
// gains nothing, and nothing waits for it. Once the device is as late as the service, it is right again. Nobody was
// away for months by a clock that is wrong: it was put right meanwhile.
std::optional<std::int64_t> Store::AheadOfDevice() {
  constexpr std::int64_t Corrected = 3600;  // clocks that are put right by less do not count as turned back
  constexpr std::int64_t LongestAway = 60 * Day;
  try {
    if (!procedures_) Open();
    const std::int64_t latest = LatestTime(*database_, Service);
    if (DeviceTime > latest - Corrected) return std::max<std::int64_t>(0, latest - DeviceTime);
    const std::int64_t passed = DeviceTime - LatestTime(*database_, Device);
    return latest - DeviceTime + (passed > 0 && passed < LongestAway ? passed : 0);
  } catch (const DatabaseError&) {  // whoever asks for more is told
    return std::nullopt;
  }
}

// It may hold what belonged to an account that is gone.
void Store::DeleteWhatWasSetAside() {
  std::error_code error;
  for (const auto& file : fs::directory_iterator(file_.parent_path(), error)) {
    if (file.path().filename().string().find(Aside) == std::string::npos) continue;
    fs::remove_all(file, error);
    if (error) engine::LogError("Cannot delete " + file.path().string() + ": " + error.message());
  }
}

void Store::NoteTime(std::int64_t now) {
  if (now < noted_ + 10) return;
  database_->Do("UPDATE clock SET latest = ? WHERE id = ?", DeviceTime, Device);
  database_->Do("UPDATE clock SET latest = ? WHERE id = ? AND latest < ?", now, Service, now);
  noted_ = now;
}

Json Store::Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now) {
  try {
    FollowFile();
    if (!procedures_) Open();
    NoteTime(now);
    procedures_->ServesDevelopers = ServesDevelopers;
    Json answer = procedures_->Answer(procedure, arguments, token, now);
    changed_ |= !Procedures::OnlyReads(procedure);
    if (procedure == "deleteAccount") DeleteWhatWasSetAside();
    return answer;
  } catch (const DatabaseError& error) {
    if (error.What == DatabaseError::Damaged || error.What == DatabaseError::Unfamiliar) Close();
    // Whoever asks again may have more luck: with the copy, or with more room on the disk.
    throw Unreachable("Progress cannot be kept in " + file_.string() + ": " + error.what());
  }
}

}  // namespace services
