#include "services/local/store.h"

#include <thread>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "services/backend/backend_error.h"

namespace services {

namespace fs = std::filesystem;

static constexpr int IsDamaged = 11, IsForeign = 8;  // the database's own words: corrupt, read-only

// SQLite waits by itself wherever another game is writing, but not here.
static void LogBesideTheFile(Database& database) {
  for (int triesLeft = 100;; --triesLeft) {
    try {
      database.Do("PRAGMA journal_mode = WAL");
      return;
    } catch (const DatabaseError& error) {
      if (!error.InUse() || triesLeft == 0) throw;
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
  }
}

// A killed process loses nothing that was answered; a power cut may cost the last moment, but never the file.
static constexpr std::int64_t Version = 1;  // of the tables; see Upgrade

// Tables that a newer version of the game has made are not touched: it may be installed again.
static void Upgrade(Database& database) {
  Rows row = database.Ask("PRAGMA user_version");
  const std::int64_t version = row.Next() ? row.Int(0) : 0;
  if (version > Version)
    throw DatabaseError(IsForeign, "a newer version of the game has written it, and only that one can go on with it.");
  if (version == Version) return;
  if (database.Ask("SELECT 1 FROM sqlite_master WHERE name = 'items'").Next())  // 0: before there were versions
    database.Do("ALTER TABLE items ADD COLUMN owned INTEGER NOT NULL DEFAULT 0");
  database.Do("PRAGMA user_version = " + std::to_string(Version));
}

static Database OpenDatabase(const fs::path& file) {
  engine::MakeFolder(file.parent_path());
  std::error_code none;  // whoever copies a folder may bring files that nobody may write
  fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, fs::perm_options::add, none);
  Database database(file);
  LogBesideTheFile(database);
  database.Do("PRAGMA synchronous = NORMAL");
  if (!database.IsSound()) throw DatabaseError(IsDamaged, "it contradicts itself");
  if (database.Ask("SELECT 1 FROM sqlite_master WHERE type = 'view'").Next())  // they could stand for our tables
    throw DatabaseError(IsDamaged, "somebody else has made it");
  Transaction first(database);  // writes: who finds out only later loses what he has earned till then
  Upgrade(database);
  database.Do("CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, latest INTEGER)");
  database.Do("INSERT INTO clock (id, latest) VALUES (0, 0) ON CONFLICT (id) DO UPDATE SET latest = latest");
  first.Keep();
  return database;
}

Store::Opened::Opened(const fs::path& file, const Catalogue& catalogue)
    : Data(OpenDatabase(file)),
      Who(Data),
      Owned(Data, catalogue),
      Gifts(catalogue),
      Reached(Data, Gifts, Owned),
      Sold(Data, Gifts, Owned),
      Hatching(Data, catalogue, Gifts, Owned) {}

Store::Store(fs::path folder) : file_(folder / "players.db"), copy_(folder / "players.copy.db") {}

// To the database a file that is missing or empty is a sound one. Beside a copy it has lost its content.
static bool IsGone(const fs::path& file) {
  std::error_code missing;
  return fs::file_size(file, missing) == 0 || missing;
}

void Store::Open() {
  try {
    if (IsGone(file_) && !IsGone(copy_)) throw DatabaseError(IsDamaged, "it is gone");
    opened_ = std::make_unique<Opened>(file_, catalogue_);
  } catch (const DatabaseError& error) {
    if (!error.Damaged()) throw;
    engine::LogError("Cannot use " + file_.string() + ": " + error.what());
    Repair();
  }
}

void Store::Repair() {
  opened_.reset();
  // The log beside the file belongs to it: with another file it would do harm.
  for (const char* part : {"", "-wal", "-shm"}) {
    std::error_code none;
    fs::rename(file_.string() + part, file_.string() + ".unreadable" + part, none);
  }
  if (const auto copy = engine::ReadFile(copy_)) {
    engine::LogWarning("The copy of " + file_.filename().string() + " takes its place");
    engine::WriteFile(file_, *copy);
    try {
      opened_ = std::make_unique<Opened>(file_, catalogue_);
      return;
    } catch (const DatabaseError& error) {
      engine::LogError("Cannot use " + copy_.string() + " either: " + error.what());
      opened_.reset();
      fs::remove(file_);
    }
  }
  opened_ = std::make_unique<Opened>(file_, catalogue_);
}

// Also when somebody deletes the folder while the game runs: it is all that is left then.
bool Store::WantsCopy() const { return changed_ || (opened_ && IsGone(copy_)); }

void Store::Copy() {
  if (!opened_ || !opened_->Data.IsSound()) return;
  engine::WriteFile(copy_, opened_->Data.Content());
  changed_ = false;
}

std::optional<std::int64_t> Store::LatestTime() {
  try {
    if (!opened_) Open();
    Rows row = opened_->Data.Ask("SELECT latest FROM clock");
    return row.Next() ? row.Int(0) : 0;
  } catch (const DatabaseError&) {  // whoever asks for more is told
    return std::nullopt;
  }
}

// What was told counts, too: with a clock that is turned back the next game goes on from there.
void Store::NoteTime(std::int64_t now) {
  if (now < noted_ + 10) return;
  opened_->Data.Do("UPDATE clock SET latest = max(latest, ?)", now);
  noted_ = now;
}

Json Store::Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now) {
  try {
    if (!opened_) Open();
    return Carry(procedure, arguments, token, now);
  } catch (const DatabaseError& error) {
    if (error.Damaged()) Repair();
    // Whoever asks again may have more luck: with the copy, or with more room on the disk.
    throw Unreachable("Progress cannot be kept in " + file_.string() + ": " + error.what());
  } catch (const Json::exception& error) {
    throw BackendError(400, procedure + ": " + error.what());
  } catch (const engine::FormatError& error) {
    throw BackendError(400, procedure + ": " + error.what());
  }
}

Json Store::Carry(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now) {
  auto& [data, who, owned, gifts, reached, sold, nest] = *opened_;
  owned.SetTime(now);
  NoteTime(now);
  const auto text = [&](const char* name) { return arguments.at(name).get<std::string>(); };

  // What only reads.
  if (procedure == "catalogue") {
    who.WhoAsks(token, now);
    return catalogue_.Cards();
  }
  if (procedure == "placements") {
    who.WhoAsks(token, now);
    return catalogue_.Placements();
  }
  if (procedure == "flags") {
    who.WhoAsksLive(token, now);
    Json flags = Json::object();
    for (const Json& name : arguments.at("names"))
      if (const auto flag = catalogue_.Flags().find(name.get<std::string>()); flag != catalogue_.Flags().end())
        flags[flag.key()] = *flag;
    return flags;
  }
  if (procedure == "lostAccount") return {{"found", !who.FindLost(text("secret")).empty()}};
  if (procedure == "account") return who.Describe(who.WhoAsks(token, now));
  if (procedure == "items") return owned.Items(who.WhoAsks(token, now));
  if (procedure == "wallet") return {{"wallet", owned.Wallet(who.WhoAsks(token, now))}};
  if (procedure == "achievements") return reached.All(who.WhoAsks(token, now), now);
  if (procedure == "nest") return nest.All(who.WhoAsks(token, now), now);
  if (procedure == "store") return sold.All(who.WhoAsks(token, now), now);
  if (procedure == "stats") return owned.Stats(who.WhoAsks(token, now));

  if (procedure == "liveEvents") return reached.LiveEvents(who.WhoAsksLive(token, now), now);
  if (procedure == "liveProperties") {  // no flag depends on them here
    who.WhoAsksLive(token, now);
    return Json::object();
  }

  Transaction transaction(data);
  Json answer = Json::object();
  if (procedure == "signIn") {
    bool isNew = false;
    const std::string user = who.SignIn(text("identity"), text("secret"), now, isNew);
    if (isNew) owned.GiveStart(user);
    answer = who.NewSession(user, now);
  } else if (procedure == "adoptLostAccount") {
    if (const std::string user = who.FindLost(text("secret")); !user.empty()) who.Link(user, "device", text("secret"));
  } else if (procedure == "renew") {
    answer = who.Renew(text("refresh"), now);
  } else {
    const std::string user = who.WhoAsks(token, now);
    if (procedure == "change") {
      answer = owned.Apply(user, arguments);
    } else if (procedure == "buy") {
      answer = sold.Buy(user, arguments, now);
    } else if (ServesDevelopers && sold.DoForDevelopers(procedure, user, arguments)) {
      answer = sold.All(user, now);
    } else if (ServesDevelopers && procedure == "forgetProgress") {
      reached.Forget(user, text("category"));
    } else if (procedure == "updateAchievements") {
      answer = reached.Update(user, arguments, now);
    } else if (procedure == "claimAchievements") {
      answer = reached.Claim(user, arguments, now);
    } else if (procedure == "claimFormerAchievements") {
      answer = reached.ClaimFormer(user, arguments, now);
    } else if (procedure == "updateStats") {
      answer = owned.UpdateStats(user, arguments);
    } else if (procedure == "liveSignIn") {
      if (text("identity") != user) throw BackendError(403, "Live operations know each player by his own id alone");
      answer = who.NewLiveSession(user, now);
    } else if (procedure == "link") {
      who.Link(user, text("identity"), text("secret"));
    } else if (procedure == "unlink") {
      who.Unlink(user, text("identity"), text("secret"));
    } else if (procedure == "deleteAccount") {
      who.Delete(user);
      owned.TakeAll(user);
      reached.TakeAll(user);
      sold.TakeAll(user);
      nest.TakeAll(user);
    } else if (answer = nest.Do(procedure, user, arguments, now); answer.is_null()) {
      throw BackendError(404, "The service knows no \"" + procedure + "\"");
    }
  }
  transaction.Keep();
  changed_ = true;
  return answer;
}

}  // namespace services
