#pragma once
#include <filesystem>
#include <map>

#include "services/local/database.h"

struct sqlite3;
struct sqlite3_stmt;

namespace services {

// How the names of its parts go on: the file itself, and the log beside it.
inline constexpr const char* PartsOfFile[] = {"", "-wal", "-shm"};

// One file of SQLite.
class DatabaseFile final : public Database {
 public:
  explicit DatabaseFile(const std::filesystem::path& file);

  bool HasTable(std::string_view name) override;
  bool HasColumnsOf(Database& file) override;
  bool Hold(const std::string& user) override;  // whoever writes has the whole file for himself
  bool IsSound() override;
  std::string Content() override;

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
  std::map<std::string, std::unique_ptr<sqlite3_stmt, Close>, std::less<>> statements_;  // go before the file
};

// The players' file, ready for use: tables of earlier versions are brought up to this one. Several may have it open.
std::unique_ptr<Database> OpenPlayersFile(const std::filesystem::path& file);
// Tests put another kind of database in its place.
inline constinit auto playersFileOpener = &OpenPlayersFile;

}  // namespace services
