#pragma once
#include <filesystem>
#include <map>

#include "services/local/database.h"

struct sqlite3;
struct sqlite3_stmt;

namespace services {

// Suffixes of the files that belong together: the database, its log, and the index of the log.
inline constexpr const char* PartsOfFile[] = {"", "-wal", "-shm"};

// An SQLite file.
class DatabaseFile final : public Database {
 public:
  explicit DatabaseFile(const std::filesystem::path& file);

  bool HasTable(std::string_view name) override;
  bool HasColumnsOf(Database& file) override;
  bool LockPlayer(const std::string& user) override;  // no lock needed: a transaction locks the whole file
  bool IsSound() override;
  std::string Content() override;
  // Takes room for the file and its log in advance, so that changes are still kept when the disk fills up later.
  void ReserveRoom();

 protected:
  std::unique_ptr<Rows::Source> Query(std::string_view question, std::span<const Value> values) override;
  int Execute(std::string_view order, std::span<const Value> values) override;

 private:
  void Begin() override;
  sqlite3_stmt* Prepare(std::string_view question, std::span<const Value> values);

  struct Close {
    void operator()(sqlite3* file) const;
    void operator()(sqlite3_stmt* statement) const;
  };
  std::unique_ptr<sqlite3, Close> file_;
  std::map<std::string, std::unique_ptr<sqlite3_stmt, Close>, std::less<>> statements_;  // by text; destroyed first
};

// Opens the players' file, and upgrades tables of earlier versions. Several games may have it open.
std::unique_ptr<Database> OpenPlayersFile(const std::filesystem::path& file);
// Tests replace this by another database.
inline constinit auto playersFileOpener = &OpenPlayersFile;

}  // namespace services
