/*
 * Tests that the store keeps players' belongings through kills, damaged files and a second process
 * or thread at the same database, and that it refuses wrong or expired tokens. Most tests book
 * numbered deeds through a Player, open the folder again with a new one, and compare what is owned
 * with what After computes for that many deeds. So Do and After must be changed together.
 */
#include "services/local/store.h"

#include <gtest/gtest.h>
#include <poll.h>
#include <signal.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <future>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/storage/files.h"
#include "said.h"
#include "services/backend/backend_error.h"

namespace services {

// The file with all that players own, and what may happen to it.
struct PlayersFile : testing::Test {
  PlayersFile() {
    // mkdtemp writes the folder's real name over the X's, so it needs a string it may change.
    std::string name = "/tmp/vantor-players-XXXXXX";
    Folder = ::mkdtemp(name.data());
  }
  ~PlayersFile() override {
    engine::SetLogHandler(nullptr);
    std::filesystem::remove_all(Folder);
  }

  // Signs in with the same secret each time, so that every Player on one folder is the same
  // player, and a new one if the folder holds none.
  struct Player {
    explicit Player(const std::filesystem::path& folder) : Service(folder) {
      Token = Service.Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", Now)["auth"];
    }
    Json Ask(const std::string& procedure, const Json& arguments = Json::object()) {
      return Service.Answer(procedure, arguments, Token, Now);
    }
    // Four deeds in turn: earns coins and an egg, spends, hatches an egg, merges one pet into another. Each is one
    // change and notes its number on a piece of gear, so that what is owned tells exactly which of them were booked.
    void Do(int number) {
      const Json nothing = Json::object();
      // The request's name comes from the number alone, so a deed sent twice is recognized and
      // booked once. The gear's level is set in the same change as the goods, so neither can be
      // kept without the other.
      Json change = {{"request", std::to_string(number)},
                     {"currencies", nothing},
                     {"grant", nothing},
                     {"consume", nothing},
                     {"consumeInstances", nothing},
                     {"updates", {{Gear(), {{"strings", nothing}, {"numbers", {{"level", number}}}}}}}};
      // Four deeds together leave 3 coins more (5 - 2), no egg (1 - 1) and one pet more (2 - 1),
      // which is what After counts per round.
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
      // Takes the first item listed. A Player opened later looks it up anew, so the gear must
      // still be listed first after eggs and pets were granted.
      if (GearId.empty()) GearId = Ask("items")[0]["instance"];
      return GearId;
    }
    struct Belongings {
      int Coins = 0, Eggs = 0, Pets = 0, Noted = 0;
      bool operator==(const Belongings&) const = default;
    };
    // Eggs lie in a stack, so their count is added; each pet is an item of its own. Gear without a
    // level means that no deed was booked yet.
    Belongings Owned() {
      Belongings owned{.Coins = Ask("wallet")["wallet"]["coins"]};
      for (const Json& item : Ask("items")) {
        if (item["id"] == "egg_topaz") owned.Eggs += item["count"].get<int>();
        if (item["id"] == "pet_mossmoth") ++owned.Pets;
        if (item["instance"] == Gear()) owned.Noted = item["numbers"].value("level", 0);
      }
      return owned;
    }
    // A new player starts with 100 coins. After 7 deeds, one round and a rest of 3, there are 100
    // + 3 + 5 - 2 = 106 coins, no egg, 1 + 2 = 3 pets, and 7 is noted.
    static Belongings After(int deeds) {  // that a new player has done
      const int rounds = deeds / 4, rest = deeds % 4;
      return {.Coins = 100 + 3 * rounds + (rest >= 1 ? 5 : 0) - (rest >= 2 ? 2 : 0),
              .Eggs = rest == 1 || rest == 2 ? 1 : 0,
              .Pets = rounds + (rest == 3 ? 2 : 0),
              .Noted = deeds};
    }

    // A fixed time for all calls, so that sessions age only where a test passes a later one.
    static constexpr std::int64_t Now = 1'766'000'000;
    Store Service;
    std::string Token, GearId;
  };

  std::filesystem::path Folder;
};

// Goes on for ever, and says each number once it was answered.
static void PlayUntilKilled(const std::filesystem::path& folder, int from, int answers) {
  // The child opens the store itself, since an SQLite connection must not be carried across a
  // fork.
  PlayersFile::Player player(folder);
  for (int number = from;; ++number) {
    player.Do(number);
    // Written only after Do has returned, so a number in the pipe stands for a confirmed deed.
    // _exit ends the child without running the test program's cleanup.
    if (::write(answers, &number, sizeof number) != sizeof number) ::_exit(1);
    // Lets some kills fall into the making of a copy, too.
    if (number % 50 == 0) player.Service.Copy();
  }
}

TEST_F(PlayersFile, KeepsWhatWasConfirmedWheneverTheGameIsKilled) {
  int sure = 0;
  // Other moments for the kills in each run.
  std::srand(::getpid());
  for (int kills = 0; kills < 40; ++kills) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = ::fork();
    // The child never comes back from this call, so it can't go on with the test itself.
    if (child == 0) PlayUntilKilled(Folder, sure + 1, pipe[1]);
    ::close(pipe[1]);
    // Every other time in the middle of the work, else at any moment of the start.
    pollfd answered{.fd = pipe[0], .events = POLLIN};
    // Waits up to 10 s for the first number; the kill then follows within about 10 ms. In the
    // other rounds it comes about that soon after the fork, perhaps before the store is open.
    if (kills % 2 == 0) ::poll(&answered, 1, 10'000);
    ::usleep(std::rand() % 10'000);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    // Keeps the last number sent. The child is dead and the parent has closed its own writing end,
    // so read returns 0 at the end instead of blocking.
    for (int number = 0; ::read(pipe[0], &number, sizeof number) == sizeof number;) sure = number;
    ::close(pipe[0]);

    // Closed at the end of each round, so the parent has no connection open at the next fork.
    Player player(Folder);
    const int done = player.Owned().Noted;
    // The child may die after booking a deed but before reporting it: if 12 was the last number
    // read, 12 or 13 may be noted.
    EXPECT_TRUE(sure == 0 || done == sure || done == sure + 1) << done << " instead of " << sure;
    player.Do(++sure);  // sent again: whether it was booked or not, it is now, and once
    ASSERT_EQ(player.Owned(), Player::After(sure)) << "after " << sure << " deeds";
  }
  // Each of the 40 rounds adds one deed here, and each of the 20 that wait for an answer at least
  // one more, which makes 60.
  EXPECT_GT(sure, 59);  // else it was never killed at work
}

TEST_F(PlayersFile, IsReplacedByItsCopyWhenItIsDamaged) {
  {
    Player player(Folder);
    player.Do(1);
    // The copy is made after the deed, so whatever is restored from it must equal After(1).
    player.Service.Copy();
  }
  const auto file = Folder / "players.db";
  const std::string whole = *engine::ReadFile(file);
  const auto log = LogWatch::Start();
  // Text, rubbish of the right length, half a file, and a file with its header intact but 20'000
  // bytes overwritten from 5000 on. The last needs a database of at least 25'000 bytes, else
  // substr throws.
  for (const std::string& damaged : {std::string("not a database at all, but quite long"),
                                     std::string(whole.size(), 'x'), whole.substr(0, whole.size() / 2),
                                     whole.substr(0, 5000) + std::string(20'000, '\xff') + whole.substr(25'000)}) {
    engine::WriteFile(file, damaged);
    EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
    // The damaged file is kept beside the new one, and each round replaces the one kept before.
    EXPECT_EQ(engine::ReadFile(file.string() + ".unreadable"), damaged);
    EXPECT_FALSE(log->Last().empty());
  }
  // A power cut may leave a file of no length, or none: to SQLite both are sound.
  for (const char* part : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + part);
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  for (const char* part : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + part);
  engine::WriteFile(file, "");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(1));
  engine::WriteFile(file, "damaged");
  engine::WriteFile(Folder / "players.copy.db", "damaged, too");
  EXPECT_EQ(Player(Folder).Owned(), Player::After(0));  // a new player, better than none
}

TEST_F(PlayersFile, WaitsForAnotherGameThatIsMakingIt) {
  Database other(Folder / "players.db");
  // Takes SQLite's write lock at once, before anything is written.
  other.Do("BEGIN IMMEDIATE");
  // Needs a thread of its own, as opening has to wait for the COMMIT below. Without launch::async
  // it might not start until get(), when the lock is gone.
  auto player = std::async(std::launch::async, [&] { return Player(Folder).Owned(); });
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  other.Do("COMMIT");
  // get() also throws whatever opening threw in the other thread, so giving up early would fail
  // the test.
  EXPECT_EQ(player.get(), Player::After(0));
}

TEST_F(PlayersFile, KnowsWhoAsks) {
  Player player(Folder);
  // Sends the token both as the caller's and as the refresh argument, so one helper serves for
  // both kinds. It returns 0 if the request was accepted.
  const auto status = [&](const std::string& procedure, const std::string& token, std::int64_t now = Player::Now) {
    try {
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
  // A refresh token does not pass for an auth token, and in the next line a player's token does
  // not open flags.
  EXPECT_EQ(status("wallet", refresh), 401);
  EXPECT_EQ(status("flags", auth), 401);
  EXPECT_EQ(status("wallet", auth, Player::Now + 2 * 86400), 401);
  // Asked with the token from Player's constructor, yet it ends the other session as well, though
  // that has not expired.
  player.Ask("deleteAccount");
  EXPECT_EQ(status("wallet", auth), 401);
  // The same secret signs in again after the deletion. Its refresh token is accepted after 59 days
  // and refused at exactly 60.
  const std::string next = signIn()["refresh"];
  EXPECT_EQ(status("renew", next, Player::Now + 59 * 86400), 0);
  EXPECT_EQ(status("renew", next, Player::Now + 60 * 86400), 401);
}

}  // namespace services
