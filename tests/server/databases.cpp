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

// The folder keeps a note, so that a game that starts again there finds what it had.
static std::unique_ptr<Database> OpenPostgres(const std::filesystem::path& folder) {
  const std::string schema = SchemaOf(folder);
  if (engine::WriteNewFile(folder / "players.db", "is elsewhere")) {
    Postgres all("");  // the environment says where it is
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

// The tests of the service on a device run here, too, but with the other database.
static const bool isInPlace = [] {
  playersFileOpener = [](const std::filesystem::path& file) { return OpenPostgres(file.parent_path()); };
  return true;
}();

}  // namespace services
