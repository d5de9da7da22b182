/*
 * Damages, locks, replaces and deletes the database of a running or stopped game and checks that
 * no confirmed change gets lost. A Player opens the database and signs in with the same secret
 * each time, so a new one stands for a restart of the game. Do(n) books change number n, Owned
 * reads the belongings back through the service, and After(n) computes what they have to be; tests
 * that compare the two must make the changes in order from 1. Service.Copy writes the second file
 * from which a damaged database is restored.
 */
#include "services/local/players_database.h"

#include <gtest/gtest.h>
#include <poll.h>
#include <signal.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <future>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/storage/files.h"
#include "said.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

// The database with all players' belongings, which the tests damage in many ways.
struct PlayersFile : testing::Test {
  PlayersFile() {
    std::string name = "/tmp/vantor-players-XXXXXX";
    Folder = ::mkdtemp(name.data());
  }
  ~PlayersFile() override {
    engine::SetLogHandler(nullptr);
    std::filesystem::remove_all(Folder);
  }
  bool IsKept(const std::string& content) const {
    return std::ranges::any_of(std::filesystem::directory_iterator(Folder),
                               [&](const auto& file) { return engine::ReadFile(file) == content; });
  }

  struct Player {
    explicit Player(const std::filesystem::path& folder) : Service(folder) {
      Token = Service.Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", Now)["auth"];
    }
    Json Ask(const std::string& procedure, const Json& arguments = Json::object()) {
      return Service.Answer(procedure, arguments, Token, Now);
    }
    // Four changes in turn: earn coins and an egg, spend, hatch an egg, merge two pets. Each also stores its number on
    // a piece of gear, so that the belongings show exactly which changes were booked.
    void Do(int number) {
      const Json nothing = Json::object();
      // The number also identifies the request: a change sent again under the same number is
      // booked once, on which the tests that kill the game rely.
      Json change = {{"request", std::to_string(number)},
                     {"currencies", nothing},
                     {"grant", nothing},
                     {"consume", nothing},
                     {"consumeInstances", nothing},
                     {"updates", {{Gear(), {{"strings", nothing}, {"numbers", {{"level", number}}}}}}}};
      switch (number % 4) {
        case 1:
          change["currencies"] = {{"coins", 5}};
          change["grant"] = {{"egg_topaz", 1}};
          break;
        case 2: change["currencies"] = {{"coins", -2}}; break;
        case 3:
          change["consume"] = {{"egg_topaz", 1}};
          change["grant"] = {{"pet_mossmoth", 2}};
          break;
        case 0: change["consume"] = {{"pet_mossmoth", 1}};
      }
      Ask("change", change);
    }
    std::string Gear() {
      // Asked once per Player and then remembered. It relies on a piece of gear being the first
      // item, also after a restart, since the number is read back from that piece.
      if (GearId.empty()) GearId = Ask("items")[0]["instance"];
      return GearId;
    }
    struct Belongings {
      int Coins = 0, Eggs = 0, Pets = 0, Noted = 0;
      bool operator==(const Belongings&) const = default;
    };
    Belongings Owned() {
      Belongings owned{.Coins = Ask("wallet")["wallet"]["coins"]};
      for (const Json& item : Ask("items")) {
        if (item["id"] == "egg_topaz") owned.Eggs += item["count"].get<int>();
        if (item["id"] == "pet_mossmoth") ++owned.Pets;
        if (item["instance"] == Gear()) owned.Noted = item["numbers"].value("level", 0);
      }
      return owned;
    }
    static Belongings After(int deeds) {  // belongings of a new player after so many changes
      // Four changes together leave 5 - 2 = 3 coins and 2 - 1 = 1 pet, and the egg is gone again.
      // After 7 changes there is 1 round and a rest of 3: 100 + 3 + 5 - 2 = 106 coins, no egg, 1 +
      // 2 = 3 pets.
      const int rounds = deeds / 4, rest = deeds % 4;
      return {.Coins = 100 + 3 * rounds + (rest >= 1 ? 5 : 0) - (rest >= 2 ? 2 : 0),
              .Eggs = rest == 1 || rest == 2 ? 1 : 0,
              .Pets = rounds + (rest == 3 ? 2 : 0),
              .Noted = deeds};
    }

    static constexpr std::int64_t Now = 1'766'000'000;
    PlayersDatabase Service;
    std::string Token, GearId;
  };

  std::filesystem::path Folder;
};

// Six steps in turn: find an egg and gems, lay the egg, start it, open it at once, buy coins, open a chest. The number
// of steps done follows from the belongings.
struct Shopper : PlayersFile::Player {
  using Player::Player;
  void Do(int number) {
    const auto ask = [&](const std::string& procedure, Json arguments) {
      arguments["request"] = std::to_string(number);
      for (const char* part : {"currencies", "grant", "consume", "consumeInstances", "updates"})
        if (!arguments.contains(part)) arguments[part] = Json::object();
      Ask(procedure, arguments);
    };
    // When a step is sent again that was already booked, the egg may be gone from its place. The
    // made-up name then goes with the old request number, and the number alone has to show that
    // the step is done.
    const auto egg = [&] { return Ask("nest")["slots"][0].value("instance", "hatched before"); };
    switch (number % 6) {
      // The 74 gems pay for the rest of the round: 4 to open the egg, 10 for the bag and 60 for
      // the chest.
      case 1: return ask("change", {{"currencies", {{"gems", 74}}}, {"grant", {{"egg_emerald", 1}}}});
      case 2: return ask("custom_rpc_id_unlockables_create", {{"unlockable_id", "egg_emerald"}});
      case 3: return ask("startUnlockable", {{"instance", egg()}});
      case 4: return ask("finishUnlockable", {{"instance", egg()}});
      case 5: return ask("buy", {{"ware", "gold_bag"}});
      case 0: return ask("buy", {{"ware", "keystone_chest"}});
    }
  }
  struct Belongings {
    int Coins = 100, Gems = 20, Eggs = 0, Laid = 0, Pets = 0, Gear = 3, Perks = 0;
    bool operator==(const Belongings&) const = default;
  };
  Belongings Owned() {
    const Json wallet = Ask("wallet")["wallet"];
    Belongings owned{.Coins = wallet["coins"], .Gems = wallet["gems"], .Gear = 0};
    for (const Json& item : Ask("items")) {
      if (item["category"] == "loot") owned.Eggs += item["count"].get<int>();
      if (item["category"] == "ActivePet") ++owned.Pets;
      if (item["category"] == "gear") ++owned.Gear;
      if (item["category"] == "perk") owned.Perks += item["count"].get<int>();
    }
    // Each chest adds 3 pieces to the 3 of the beginning. With 12 pieces, 3 chests were opened; if
    // the player has 2 perks, the third chest gave gems instead, and 10 are taken off. Thus After
    // need not know which perks came.
    owned.Gems -= 10 * (owned.Gear / 3 - 1 - owned.Perks);  // 10 gems replace each perk that the player has
    owned.Perks = 0;
    const Json nest = Ask("nest");
    for (const Json& slot : nest["slots"]) owned.Laid += !slot.empty();
    return owned;
  }
  static Belongings After(int deeds) {
    Belongings owned;
    for (int number = 1; number <= deeds; ++number) {
      // Step 3 has no case, since starting the egg changes none of the counts. A full round leaves
      // 250 coins, a pet and 3 pieces of gear, and the gems are back at their 20.
      switch (number % 6) {
        case 1: owned.Gems += 74, ++owned.Eggs; break;
        case 2: --owned.Eggs, ++owned.Laid; break;
        case 4: owned.Gems -= 4, --owned.Laid, ++owned.Pets; break;
        case 5: owned.Gems -= 10, owned.Coins += 250; break;
        case 0: owned.Gems -= 60, owned.Gear += 3; break;
      }
    }
    return owned;
  }
};
void PrintTo(const Shopper::Belongings& owned, std::ostream* to) {
  *to << owned.Coins << " coins, " << owned.Gems << " gems, " << owned.Eggs << " eggs, " << owned.Laid << " laid, "
      << owned.Pets << " pets, " << owned.Gear << " gear";
}

// Runs in the child process: makes changes without end and writes the number of each confirmed one to the pipe.
template <class TPlayer>
static void PlayUntilKilled(const std::filesystem::path& folder, int from, int answers) {
  TPlayer player(folder);
  for (int number = from;; ++number) {
    player.Do(number);
    // Written after Do has returned, so a number in the pipe stands for a confirmed change. It is
    // short enough to be written whole or not at all, also when the process is killed.
    if (::write(answers, &number, sizeof number) != sizeof number) ::_exit(1);
    if (number % 50 == 0) player.Service.Copy();
  }
}

// Returns the number of changes that were booked in the end.
template <class TPlayer>
static int KillAgainAndAgain(const std::filesystem::path& folder) {
  int sure = 0;
  std::srand(::getpid());
  for (int kills = 0; kills < 40; ++kills) {
    int pipe[2];
    EXPECT_EQ(::pipe(pipe), 0);
    // No Player is open in the parent here, and none may be: an SQLite connection must not be
    // carried through a fork.
    const pid_t child = ::fork();
    if (child == 0) PlayUntilKilled<TPlayer>(folder, sure + 1, pipe[1]);
    ::close(pipe[1]);
    // Kills every second process right after a confirmed change, the others at any moment of their start.
    pollfd answered{.fd = pipe[0], .events = POLLIN};
    if (kills % 2 == 0) ::poll(&answered, 1, 10'000);
    ::usleep(std::rand() % 10'000);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    // The pipe keeps what the child wrote before its death. The loop ends because no process holds
    // the writing end any longer, and leaves sure as it was if nothing arrived.
    for (int number = 0; ::read(pipe[0], &number, sizeof number) == sizeof number;) sure = number;
    ::close(pipe[0]);

    TPlayer player(folder);
    player.Do(++sure);  // sent once more, and booked once whether it had arrived or not
    EXPECT_EQ(player.Owned(), TPlayer::After(sure)) << "after " << sure << " deeds";
    if (testing::Test::HasFailure()) break;
  }
  return sure;
}

TEST_F(PlayersFile, KeepsConfirmedChangesWheneverTheGameIsKilled) {
  // Each of the 40 rounds adds the change that is sent once more, and the 20 that wait for an
  // answer add at least one confirmed: 40 + 20 = 60.
  EXPECT_GT(KillAgainAndAgain<Player>(Folder), 59);  // fewer confirmed changes mean that no process was killed at work
}
TEST_F(PlayersFile, HoldsThePriceOrTheWareWheneverTheGameIsKilled) {
  EXPECT_GT(KillAgainAndAgain<Shopper>(Folder), 59);
}

TEST_F(PlayersFile, OfAnEarlierVersionIsTakenOverAndOfALaterOneLeftAlone) {
  const auto change = [&](const char* order) { DatabaseFile(Folder / "players.db").Do(order); };
  Player(Folder).Do(1);
  change("ALTER TABLE items DROP COLUMN owned");
  change("PRAGMA user_version = 0");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  for (const int damaged : {0, 3, 65, 0x10001, 0x1000001}) {  // single bits flipped; no newer game has these
    change(("PRAGMA user_version = " + std::to_string(damaged)).c_str());
    EXPECT_EQ(Player(Folder).Owned(), Player::After(1)) << damaged;
  }
  change("PRAGMA user_version = 0x00630063");
  // Even the refusal must leave the file as it is, byte for byte, for the later game still needs
  // it.
  const auto before = engine::ReadFile(Folder / "players.db");
  try {
    Player player(Folder);
    ADD_FAILURE();
  } catch (const Unreachable& error) {
    EXPECT_NE(std::string(error.what()).find("newer version"), std::string::npos) << error.what();
  }
  EXPECT_EQ(engine::ReadFile(Folder / "players.db"), before);
}

TEST_F(PlayersFile, SaysSoAtOnceWhenItCannotBeWritten) {
  { Player player(Folder); }
  std::filesystem::create_directory(Folder / "players.db-wal");  // a folder cannot be replaced
  try {
    Player player(Folder);
    ADD_FAILURE();
  } catch (const Unreachable& error) {
    EXPECT_NE(std::string(error.what()).find("players.db"), std::string::npos) << error.what();
  }
  std::filesystem::remove(Folder / "players.db-wal");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(0));
}

// So the next changes are still stored if the disk fills up while the game runs.
TEST_F(PlayersFile, HasItsRoomBeforeTheFirstChange) {
  Player player(Folder);
  const auto sizes = [this] {
    return std::pair(std::filesystem::file_size(Folder / "players.db"),
                     std::filesystem::file_size(Folder / "players.db-wal"));
  };
  // Measured while the game is open, since SQLite usually deletes the log when the last connection
  // closes. The 400 changes below leave 100 pets behind, and both files must have had the space
  // for them from the start.
  const auto before = sizes();
  for (int number = 1; number <= 400; ++number) player.Do(number);
  EXPECT_EQ(sizes(), before);
}

TEST_F(PlayersFile, OneUnreadableCellCostsItsOwnPropertiesOnly) {
  Player(Folder).Do(1);
  // Cuts the strings off in the middle and puts a text where a number belongs, in all items. The
  // level stands in the same cell as the wrong number and must remain readable, or Noted would be
  // 0.
  DatabaseFile(Folder / "players.db")
      .Do("UPDATE items SET strings = '{\"a', numbers = REPLACE(numbers, '{', '{\"worn\": \"x\", ')");
  Player player(Folder);
  EXPECT_EQ(player.Owned(), Player::After(1));
  for (const Json& item : player.Ask("items")) EXPECT_NO_THROW(ItemFrom(item)) << item;
  player.Do(2);
  EXPECT_EQ(player.Owned(), Player::After(2));
}

TEST_F(PlayersFile, WithImpossiblePlacesInTheNestIsReadAllTheSame) {
  for (const int step : {1, 2, 7, 8}) Shopper(Folder).Do(step);
  DatabaseFile(Folder / "players.db").Do("UPDATE nest SET place = -1 WHERE place = 0");
  // The order matters: place 0 has to be free before the second egg moves there, and the next line
  // finds the user through that egg.
  DatabaseFile(Folder / "players.db").Do("UPDATE nest SET place = 0 WHERE place = 1");
  DatabaseFile(Folder / "players.db").Do("INSERT INTO nest_slots SELECT user, 4000000000000 FROM nest WHERE place = 0");
  // One egg lies at a place below 0 and is not shown; the enormous number of places must not be
  // taken at its word either.
  EXPECT_EQ(Shopper(Folder).Owned().Laid, 1);
  for (const int step : {13, 14}) Shopper(Folder).Do(step);
  EXPECT_EQ(Shopper(Folder).Owned().Laid, 2);
}

TEST_F(PlayersFile, KeepsItemsThatOnlyALaterCatalogueKnows) {
  const auto rename = [this](const char* from, const char* to) {
    DatabaseFile(Folder / "players.db").Do("UPDATE items SET id = ? WHERE id = ?", to, from);
  };
  Player(Folder).Do(1);
  rename("egg_topaz", "egg_of_columbus");
  {
    Player player(Folder);
    EXPECT_EQ(player.Owned().Eggs, 0);
    // A change in between must leave the unknown egg in the table, else it could not turn up again
    // after the second renaming.
    player.Do(2);
  }
  rename("egg_of_columbus", "egg_topaz");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(2));
}

TEST_F(PlayersFile, RunsNothingThatSomebodyElseHasPutIntoIt) {
  {
    Player player(Folder);
    player.Service.Copy();
  }
  DatabaseFile(Folder / "players.db").Do("CREATE TRIGGER forever AFTER UPDATE ON items BEGIN DELETE FROM items; END");
  {
    Player player(Folder);
    player.Do(1);
    EXPECT_EQ(player.Owned(), Player::After(1));
    player.Service.Copy();
  }
  DatabaseFile(Folder / "players.db").Do("DROP TABLE wallet");
  // The view answers the same question as the table did, but with 9 coins; the player must have
  // 105.
  DatabaseFile(Folder / "players.db").Do("CREATE VIEW wallet AS SELECT 1 AS user, 'coins' AS code, 9 AS amount");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));  // restored from the copy
}

TEST_F(PlayersFile, IsReplacedByItsCopyWhenItIsDamaged) {
  {
    Player player(Folder);
    player.Do(1);
    player.Service.Copy();
  }
  const auto file = Folder / "players.db";
  const std::string whole = *engine::ReadFile(file);
  const auto log = LogWatch::Start();
  for (const std::string& damaged : {std::string("not a database at all, but quite long"),
                                     std::string(whole.size(), 'x'), whole.substr(0, whole.size() / 2),
                                     whole.substr(0, 5000) + std::string(20'000, '\xff') + whole.substr(25'000)}) {
    engine::WriteFile(file, damaged);
    EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
    EXPECT_TRUE(IsKept(damaged));
    EXPECT_FALSE(log->Last().empty());
  }
  // One changed letter in a table or its index, which SQLite notices only when it reads that row.
  const std::string proof = Fingerprint("mine");
  // Visits each place where the fingerprint of the secret is stored and changes one bit there,
  // each time in a fresh copy of the whole file. A lookup that misses must not make a new player,
  // whose belongings would be After(0).
  for (std::size_t at = whole.find(proof); at != std::string::npos; at = whole.find(proof, at + 1)) {
    std::string damaged = whole;
    damaged[at] ^= 1;
    engine::WriteFile(file, damaged);
    EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  }
  // After a power cut a file may be empty or missing. SQLite accepts both as new databases.
  for (const char* part : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + part);
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  for (const char* part : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + part);
  engine::WriteFile(file, "");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  engine::WriteFile(file, "damaged");
  engine::WriteFile(Folder / "players.copy.db", "damaged, too");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(0));  // without a copy the player begins anew
  EXPECT_TRUE(IsKept("damaged"));
  EXPECT_TRUE(IsKept("damaged, too"));
}

// Damage by a single byte that SQLite itself does not notice.
TEST_F(PlayersFile, OrItsCopyMayHaveAHeaderOrTablesThatNobodyExpects) {
  {
    Player player(Folder);
    player.Do(1);
    player.Service.Copy();
  }
  const auto file = Folder / "players.db", copy = Folder / "players.copy.db";
  const std::string whole = *engine::ReadFile(copy);
  struct Case {
    const char* What;
    std::size_t At;
    char Byte;
  };
  // The first two lie in the header of the SQLite file, with values that no known format uses. The
  // other two change the SQL text by which the file describes its own tables; for the last one the
  // search begins at the table clock, so that no other table's key is hit.
  for (const Case& each : {Case{"may not be written", 18, 9}, Case{"format of the tables", 47, 9},
                           Case{"a column", whole.find("numbers TEXT"), 'x'},
                           Case{"a key", whole.find("PRIMARY KEY", whole.find("TABLE clock")), 'x'}}) {
    SCOPED_TRACE(each.What);
    std::string damaged = whole;
    damaged.at(each.At) = each.Byte;
    engine::WriteFile(file, damaged);
    engine::WriteFile(copy, whole);
    EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
    // The call returns true only if there was such a file, and also clears it away for the next
    // check.
    EXPECT_TRUE(std::filesystem::remove(file.string() + ".unreadable"));

    engine::WriteFile(file, whole);
    engine::WriteFile(copy, damaged);
    {
      Player player(Folder);
      EXPECT_EQ(player.Owned(), Player::After(1));
      player.Service.Copy();
    }
    EXPECT_TRUE(std::filesystem::remove(copy.string() + ".unreadable"));

    engine::WriteFile(file, damaged);
    std::filesystem::remove(copy);
    EXPECT_THROW(Player player(Folder), Unreachable);  // the game itself may be at fault, so the database is kept
    EXPECT_FALSE(std::filesystem::exists(file.string() + ".unreadable"));
  }
}

TEST_F(PlayersFile, DamagedWhileTheGameRunsCostsNothingThatIsPlayedLater) {
  const auto file = Folder / "players.db";
  const auto content = [&] {
    // Moves the log into the database file first, otherwise the positions found in it could be
    // those of older content.
    DatabaseFile(file).Do("PRAGMA wal_checkpoint(TRUNCATE)");
    return *engine::ReadFile(file);
  };
  const auto damage = [&](std::size_t at, const std::string& bytes) {
    // Opened for reading as well, because writing alone would empty the file. The stream closes at
    // the end of the statement, so the bytes are in the file before the next one runs.
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(at) << bytes;
    DatabaseFile(file).Do("UPDATE clock SET latest = latest + 1");  // makes the game read its data again
  };
  const auto log = LogWatch::Start();
  for (const bool inIndex : {false, true}) {
    Player player(Folder);
    player.Do(player.Owned().Noted + 1);
    player.Service.Copy();
    const int number = player.Owned().Noted;
    const std::string proof = Fingerprint("mine");
    damage(inIndex ? content().rfind(proof) : content().find(proof), "x");
    // A copy of the damaged database would destroy the one means of repair, so Copy has to notice
    // the damage and throw.
    EXPECT_THROW(player.Service.Copy(), DatabaseError);
    EXPECT_FALSE(log->Last().empty());
    EXPECT_EQ(player.Owned(), Player::After(number));  // restored from the copy
  }
  EXPECT_EQ(Player(Folder).Owned(), Player::After(2));
  {
    Player player(Folder);
    player.Do(3);
    player.Service.Copy();
    // Clearing the low 12 bits gives the start of the 4096 bytes that contain the name, for
    // example 8192 for 9000; then this whole page is overwritten.
    damage(content().find("pet_mossmoth") & ~4095, std::string(4096, 'x'));
    EXPECT_THROW(player.Service.Copy(), DatabaseError);
    EXPECT_EQ(player.Owned(), Player::After(3));  // restored from the copy
    player.Do(4);
  }
  EXPECT_EQ(Player(Folder).Owned(), Player::After(4));
}

TEST_F(PlayersFile, ThatAnotherGameHasReplacedIsWrittenNoMore) {
  const auto file = Folder / "players.db";
  Player first(Folder);
  first.Do(1);
  first.Service.Copy();
  const auto log = LogWatch::Start();
  DatabaseFile(file).Do("PRAGMA wal_checkpoint(TRUNCATE)");  // else the write-ahead log would repair the damage
  std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(4096 * 3) << std::string(4096, 'x');
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  EXPECT_TRUE(first.Service.WantsCopy()) << "an idle game would put the old file back, should this one be deleted";
  // Has to go into the file that the other game has put in place. Written to the old one, which
  // this game had open, it would be missing below.
  first.Do(2);
  EXPECT_EQ(Player(Folder).Owned(), Player::After(2));
}

TEST_F(PlayersFile, DeletedWhileTwoGamesRunCostsNothing) {
  Player first(Folder), second(Folder);
  int number = 0;
  for (const auto& gone : {Folder / "players.db", Folder}) {
    first.Do(++number);
    first.Service.Copy();
    second.Do(++number);  // not in the copy yet
    // On POSIX systems a deleted file lives on for those who have it open. Just there the latest
    // change still exists, for the copy ends with the one before; with the folder the copy goes as
    // well.
    std::filesystem::remove_all(gone);
    EXPECT_TRUE(first.Service.WantsCopy());
    first.Service.Copy();
    second.Do(++number);
    first.Do(++number);
    EXPECT_EQ(Player(Folder).Owned(), Player::After(number));
  }
}

TEST_F(PlayersFile, HoldsNothingOfAnAccountThatWasDeleted) {
  const auto file = Folder / "players.db";
  std::string user;
  {
    Player player(Folder);
    user = player.Ask("account")["user"];
    player.Service.Copy();
  }
  const std::string whole = *engine::ReadFile(file);
  for (const char* left : {"players.db.1.new", "players.copy.db.2.new"}) engine::WriteFile(Folder / left, whole);
  for (int times = 0; times < 2; ++times) {
    engine::WriteFile(file, whole.substr(0, whole.size() / 2));
    Player player(Folder);
  }
  {
    Player player(Folder);
    player.Ask("deleteAccount");
    player.Service.Copy();
  }
  // Searches the raw bytes, so rows that are deleted but still stand in unused pages of a file are
  // found as well.
  for (const auto& each : std::filesystem::directory_iterator(Folder)) {
    const std::string content = *engine::ReadFile(each);
    EXPECT_EQ(content.find(user), std::string::npos) << each;
    EXPECT_EQ(content.find(Fingerprint("mine")), std::string::npos) << each;
  }
}

TEST_F(PlayersFile, WaitsForACopyThatCannotBeUsedYet) {
  {
    Player player(Folder);
    player.Do(1);
    player.Service.Copy();
  }
  const auto file = Folder / "players.db", copy = Folder / "players.copy.db";
  // Neither attempt may begin a new player, since the copy may become readable later. Copy must
  // not write over it either, otherwise the restoring at the end would find nothing.
  const auto tryInVain = [&] {
    engine::WriteFile(file, "damaged");
    PlayersDatabase service(Folder);
    for (int tries = 0; tries < 2; ++tries)
      EXPECT_THROW(service.Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", Player::Now),
                   Unreachable);
    service.Copy();
    EXPECT_EQ(engine::ReadFile(file), "damaged");
  };
  DatabaseFile(copy).Do("PRAGMA user_version = 0x00630063");  // written by a newer game
  tryInVain();
  DatabaseFile(copy).Do("PRAGMA user_version = 1");
  std::filesystem::create_directory(copy.string() + "-wal");  // a folder cannot be replaced
  tryInVain();
  std::filesystem::remove(copy.string() + "-wal");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  // While the database is sound, a copy of a newer game is neither read nor replaced.
  DatabaseFile(copy).Do("PRAGMA user_version = 0x00630063");
  const std::string newer = *engine::ReadFile(copy);
  Player player(Folder);
  player.Do(2);
  player.Service.Copy();
  EXPECT_TRUE(IsKept(newer));
}

TEST_F(PlayersFile, IsReplacedByItsCopyWhenItHasLostItsLog) {
  { Player player(Folder); }
  const pid_t child = ::fork();
  if (child == 0) {
    // Opened by the child itself, after the parent's Player is gone. Without a proper end the log
    // is not moved into the database file, so the file alone lacks changes.
    Player player(Folder);
    for (int number = 1; number <= 40; ++number) player.Do(number);
    player.Service.Copy();
    ::_exit(0);  // as if killed
  }
  ::waitpid(child, nullptr, 0);
  const auto file = Folder / "players.db", log = Folder / "players.db-wal";
  const std::string withoutLog = *engine::ReadFile(file), wholeLog = *engine::ReadFile(log);
  // A tenth of the log, one full of zeros and an empty one. SQLite reads a log up to its first
  // invalid entry and reports no error, so the game has to find out by itself that changes are
  // missing.
  for (const std::string& left :
       {wholeLog.substr(0, wholeLog.size() / 10), std::string(wholeLog.size(), '\0'), std::string()}) {
    engine::WriteFile(file, withoutLog);
    engine::WriteFile(log, left);
    Player player(Folder);
    EXPECT_EQ(player.Owned(), Player::After(40));
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".unreadable"));
  }
}

TEST_F(PlayersFile, OfARunningGameIsNeverReplacedByAnOlderCopy) {
  Player first(Folder);
  for (int number = 1; number <= 12; ++number) {
    first.Do(number);
    if (number % 3 == 0) first.Service.Copy();
    // Starts while the first game runs and may find an older copy: at 11 the newest is that of 9.
    // It has to read the database all the same.
    Player second(Folder);
    EXPECT_EQ(second.Owned(), Player::After(number));
    if (number % 4 == 0) second.Service.Copy();
  }
  EXPECT_FALSE(std::filesystem::exists(Folder / "players.db.unreadable"));
}

TEST_F(PlayersFile, TimeGoesOnWhateverTheDeviceSays) {
  // In days: the device's clock at each start, and the time that the service derives from it.
  struct Case {
    const char* What;
    std::vector<int> Device, Service;
  };
  // The service's time never goes back. Behind for some days: at -2 it stays at 0, two days ahead
  // of the device, and goes on to 1 and 2 with it; at 3 the lead has ended, so the result is 3 and
  // not 5.
  for (const Case& each :
       std::vector<Case>{{"right", {0, 1, 3}, {0, 1, 3}},
                         {"far ahead, put right", {0, 3650, 0, 1, 3}, {0, 3650, 3650, 3651, 3653}},
                         {"behind for some days", {0, -2, -1, 0, 3}, {0, 0, 1, 2, 3}},
                         {"battery dead, put right", {0, -20000, 0, 1}, {0, 0, 0, 1}},
                         {"battery dead, a little late, right", {0, -20000, -1, 0, 1}, {0, 0, 0, 0, 1}},
                         {"back and forth", {1, 0, 1, 0, 1}, {1, 1, 1, 1, 1}}}) {
    const auto folder = Folder / each.What;
    std::vector<int> told;
    for (const int day : each.Device) {
      PlayersDatabase service(folder);
      service.DeviceTime = Player::Now + day * Day;
      // Each start knows the past only from the folder. The lead over the device's clock comes
      // from there, and signing in with the derived time lets the next start go on from it.
      const std::int64_t now = service.DeviceTime + service.AheadOfDevice().value();
      service.Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", now);
      service.Copy();
      told.push_back(static_cast<int>((now - Player::Now) / Day));
    }
    EXPECT_EQ(told, each.Service) << each.What;
  }
}

TEST_F(PlayersFile, WaitsForAnotherGameThatIsMakingIt) {
  DatabaseFile other(Folder / "players.db");
  other.Do("BEGIN IMMEDIATE");
  // Runs in a thread of its own at once; deferred, it would start at get, when the lock is already
  // gone.
  auto player = std::async(std::launch::async, [&] { return Player(Folder).Owned(); });
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  other.Do("COMMIT");
  EXPECT_EQ(player.get(), Player::After(0));
}

TEST_F(PlayersFile, AcceptsOnlyValidTokens) {
  Player player(Folder);
  const auto status = [&](const std::string& procedure, const std::string& token, std::int64_t now = Player::Now) {
    try {
      // The token goes in twice, as the argument that renew needs and as the sign of who asks, so
      // one function serves both kinds of token.
      player.Service.Answer(procedure, {{"refresh", token}, {"names", Json::array()}}, token, now);
      return 0;
    } catch (const BackendError& refused) {
      return static_cast<int>(refused.Status);
    }
  };
  const auto signIn = [&] {
    return player.Service.Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", Player::Now);
  };
  const Json session = signIn();
  const std::string auth = session["auth"], refresh = session["refresh"];
  EXPECT_EQ(status("wallet", auth), 0);
  EXPECT_EQ(status("wallet", ""), 401);
  EXPECT_EQ(status("wallet", auth + "0"), 401);
  EXPECT_EQ(status("wallet", refresh), 401);
  EXPECT_EQ(status("flags", auth), 401);
  EXPECT_EQ(status("wallet", auth, Player::Now + 2 * 86400), 401);
  player.Ask("deleteAccount");
  EXPECT_EQ(status("wallet", auth), 401);
  const std::string next = signIn()["refresh"];
  EXPECT_EQ(status("renew", next, Player::Now + 59 * 86400), 0);
  // The end itself no longer counts: a refresh token is good after 59 days and refused after
  // exactly 60.
  EXPECT_EQ(status("renew", next, Player::Now + 60 * 86400), 401);
}

}  // namespace services
