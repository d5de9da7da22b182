#include "databases.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/storage/files.h"
#include "server/postgres.h"
#include "services/backend/secret.h"
#include "services/local/database_file.h"

namespace services {

static std::string SchemaOf(const std::filesystem::path& folder) {
  return "of_" + Fingerprint(folder.string()).substr(0, 20);
}

// A file in the folder keeps the schema's name, so that a restarted game finds its data.
static std::unique_ptr<Database> OpenPostgres(const std::filesystem::path& folder) {
  const std::string schema = SchemaOf(folder);
  if (engine::WriteNewFile(folder / "players.db", "is elsewhere")) {
    Postgres all("");  // address and login come from the environment
    all.Do("DROP SCHEMA IF EXISTS " + schema + " CASCADE");
    all.Do("CREATE SCHEMA " + schema);
  }
  return std::make_unique<Postgres>("options='-csearch_path=" + schema + "'");
}

static void CrashPostgres() {
  EXPECT_EQ(std::system(
                "pg_ctlcluster \"$PGVERSION\" regress stop -m immediate && pg_ctlcluster \"$PGVERSION\" regress start"),
            0);
}

const DatabaseKind AFile = {
    "File", [](const std::filesystem::path& folder) { return OpenPlayersFile(folder / "players.db"); }, true,
    [](const std::filesystem::path& folder) { return (folder / "players.db").string(); }, [] {}};
const DatabaseKind APostgres = {
    "Postgres", &OpenPostgres, false,
    [](const std::filesystem::path& folder) { return "postgresql:///?options=-csearch_path%3D" + SchemaOf(folder); },
    &CrashPostgres};

// This program also runs the tests of the local service, with this database in place of its own.
static const bool isInPlace = [] {
  playersFileOpener = [](const std::filesystem::path& file) { return OpenPostgres(file.parent_path()); };
  return true;
}();

}  // namespace services
