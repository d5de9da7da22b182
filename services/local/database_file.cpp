#include "services/local/database_file.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <thread>
#include <utility>

#include "engine/storage/files.h"

namespace services {

// SQLite reports the same error for a file without write permission and for one whose header forbids writing.
static bool HeaderForbidsWriting(int code, sqlite3* database) {
  if (code != SQLITE_READONLY || !database) return false;
  const std::string file = sqlite3_db_filename(database, "main");
  return std::ranges::none_of(
      PartsOfFile, [&file](const char* part) { return ::access((file + part).c_str(), W_OK) != 0 && errno != ENOENT; });
}

static DatabaseError::Kind KindOf(int code, sqlite3* database) {
  switch (code & 0xff) {
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB: return DatabaseError::Damaged;
    case SQLITE_BUSY: return DatabaseError::InUse;
    case SQLITE_CONSTRAINT: return DatabaseError::Contradicts;
    case SQLITE_ERROR: return DatabaseError::Unfamiliar;
    default: return HeaderForbidsWriting(code, database) ? DatabaseError::Unfamiliar : DatabaseError::Other;
  }
}

static void CheckResult(int code, sqlite3* database) {
  if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return;
  throw DatabaseError(KindOf(code, database), database ? sqlite3_errmsg(database) : sqlite3_errstr(code));
}

namespace {

class RowsOfFile final : public Rows::Source {
 public:
  RowsOfFile(sqlite3* database, sqlite3_stmt* statement) : database_(database), statement_(statement) {}
  ~RowsOfFile() override { sqlite3_reset(statement_); }
  bool Next() override {
    const int code = sqlite3_step(statement_);
    CheckResult(code, database_);
    return code == SQLITE_ROW;
  }
  std::int64_t Int(int column) const override { return sqlite3_column_int64(statement_, column); }
  std::string Text(int column) const override {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
    return text ? std::string(text, sqlite3_column_bytes(statement_, column)) : std::string();
  }

 private:
  sqlite3* database_;
  sqlite3_stmt* statement_;
};

}  // namespace

void DatabaseFile::Close::operator()(sqlite3* file) const { sqlite3_close(file); }
void DatabaseFile::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

DatabaseFile::DatabaseFile(const std::filesystem::path& file) {
  sqlite3* opened = nullptr;
  const int code =
      sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
  file_.reset(opened);
  CheckResult(code, opened);
  sqlite3_extended_result_codes(opened, 1);
  sqlite3_busy_timeout(opened, 5000);  // milliseconds; a second game may use the same folder
  // The file may come from elsewhere: nothing in it may run code.
  for (const auto& [option, value] : {std::pair{SQLITE_DBCONFIG_DEFENSIVE, 1},
                                      {SQLITE_DBCONFIG_ENABLE_TRIGGER, 0},
                                      {SQLITE_DBCONFIG_ENABLE_VIEW, 0},
                                      {SQLITE_DBCONFIG_TRUSTED_SCHEMA, 0}})
    sqlite3_db_config(opened, option, value, nullptr);
}

sqlite3_stmt* DatabaseFile::Prepare(std::string_view question, std::span<const Value> values) {
  auto found = statements_.find(question);
  if (found == statements_.end()) {
    sqlite3_stmt* made = nullptr;
    CheckResult(sqlite3_prepare_v3(file_.get(), question.data(), static_cast<int>(question.size()),
                                   SQLITE_PREPARE_PERSISTENT, &made, nullptr),
                file_.get());
    found = statements_.emplace(std::string(question), made).first;
  }
  sqlite3_stmt* const statement = found->second.get();
  sqlite3_reset(statement);
  for (int place = 1; const Value& value : values) {
    if (const auto* const number = std::get_if<std::int64_t>(&value)) {
      CheckResult(sqlite3_bind_int64(statement, place++, *number), nullptr);
    } else {
      const auto text = std::get<std::string_view>(value);
      CheckResult(sqlite3_bind_text(statement, place++, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT),
                  nullptr);
    }
  }
  return statement;
}

std::unique_ptr<Rows::Source> DatabaseFile::Query(std::string_view question, std::span<const Value> values) {
  return std::make_unique<RowsOfFile>(file_.get(), Prepare(question, values));
}
int DatabaseFile::Execute(std::string_view order, std::span<const Value> values) {
  RowsOfFile(file_.get(), Prepare(order, values)).Next();
  return sqlite3_changes(file_.get());
}

void DatabaseFile::Begin() { Do("BEGIN IMMEDIATE"); }
bool DatabaseFile::LockPlayer(const std::string& user) { return Ask("SELECT 1 FROM users WHERE id = ?", user).Next(); }
bool DatabaseFile::HasTable(std::string_view name) {
  return Ask("SELECT 1 FROM sqlite_master WHERE name = ?", name).Next();
}
bool DatabaseFile::HasColumnsOf(Database& file) {
  for (Rows all = file.Ask("SELECT t.name, c.name, c.pk FROM sqlite_master t, pragma_table_info(t.name) c");
       all.Next();)
    if (!Ask("SELECT 1 FROM pragma_table_info(?) WHERE name = ? AND pk = ?", all.Text(0), all.Text(1), all.Int(2))
             .Next())
      return false;
  return true;
}

bool DatabaseFile::IsSound() {
  Rows answer = Ask("PRAGMA integrity_check(1)");
  return answer.Next() && answer.Text(0) == "ok";
}

void DatabaseFile::ReserveRoom() {
  int step = 256 << 10;  // the file grows in such steps
  sqlite3_int64 first = step;
  sqlite3_file_control(file_.get(), "main", SQLITE_FCNTL_CHUNK_SIZE, &step);
  // Only for a new file: in any other, another game may be writing just there.
  if (Rows pages = Ask("PRAGMA page_count"); pages.Next() && pages.Int(0) <= 1)
    sqlite3_file_control(file_.get(), "main", SQLITE_FCNTL_SIZE_HINT, &first);
  constexpr off_t LongestLog = 5 << 20;  // SQLite starts it over after 1,000 pages of 4 KB
  const int log = ::open(sqlite3_filename_wal(sqlite3_db_filename(file_.get(), "main")), O_WRONLY | O_CLOEXEC);
  if (log < 0) return;
  ::fallocate(log, 0, 0, LongestLog);
  ::close(log);
}

std::string DatabaseFile::Content() {
  sqlite3_int64 size = 0;
  const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes(sqlite3_serialize(file_.get(), "main", &size, 0),
                                                                      &sqlite3_free);
  if (!bytes) throw DatabaseError(DatabaseError::Other, "no memory for a copy");
  return std::string(reinterpret_cast<const char*>(bytes.get()), size);
}

// ---- the players' file ----

// SQLite waits for other writers by itself, except while it changes the journal mode.
static void LogBesideTheFile(Database& database) {
  for (int triesLeft = 100;; --triesLeft) {
    try {
      database.Do("PRAGMA journal_mode = WAL");
      return;
    } catch (const DatabaseError& error) {
      if (error.What != DatabaseError::InUse || triesLeft == 0) throw;
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
  }
}

static constexpr std::int64_t Version = 1;  // of the tables; see Upgrade
// Later versions will write their number into both halves, as 0x00020002. Any other value comes from damage.
static bool IsLater(std::int64_t version) {
  const std::int64_t half = version & 0xffff;
  return half > Version && version >> 16 == half;
}

// Tables of a later version stay untouched, since that version of the game may be installed again.
static void Upgrade(DatabaseFile& database) {
  Rows row = database.Ask("PRAGMA user_version");
  const std::int64_t version = row.Next() ? row.Int(0) : 0;
  if (IsLater(version))
    throw DatabaseError(DatabaseError::Other,
                        "a newer version of the game has written it, and only that one can go on with it.");
  if (version == Version) return;
  const bool hasOwned = database.Ask("SELECT 1 FROM pragma_table_info('items') WHERE name = 'owned'").Next();
  if (!hasOwned && database.HasTable("items"))  // files from before there were versions
    database.Do("ALTER TABLE items ADD COLUMN owned INTEGER NOT NULL DEFAULT 0");
  database.Do("PRAGMA user_version = " + std::to_string(Version));
}

std::unique_ptr<Database> OpenPlayersFile(const std::filesystem::path& file) {
  engine::MakeFolder(file.parent_path());
  for (const char* part : PartsOfFile) {
    std::error_code none;  // copied folders may hold read-only files
    std::filesystem::permissions(file.string() + part,
                                 std::filesystem::perms::owner_read | std::filesystem::perms::owner_write,
                                 std::filesystem::perm_options::add, none);
  }
  auto database = std::make_unique<DatabaseFile>(file);
  LogBesideTheFile(*database);
  // After a crash of the game nothing is lost that was answered. A power cut may cost the last changes, but not the
  // file.
  database->Do("PRAGMA synchronous = NORMAL");
  database->Do("PRAGMA secure_delete = ON");  // deleted accounts leave no traces in the file
  if (!database->IsSound()) throw DatabaseError(DatabaseError::Damaged, "it contradicts itself");
  if (database->Ask("SELECT 1 FROM sqlite_master WHERE type = 'view'").Next())  // a view could hide a table
    throw DatabaseError(DatabaseError::Damaged, "it contains a view, which this game never makes");
  Transaction upgrade(*database);
  Upgrade(*database);
  upgrade.Keep();
  std::error_code unknown;
  constexpr std::uintmax_t Plenty = 16 << 20;  // with less, the reserve could be what fills the disk
  if (std::filesystem::space(file, unknown).available >= Plenty) database->ReserveRoom();
  return database;
}

}  // namespace services
