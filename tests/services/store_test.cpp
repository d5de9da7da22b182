#include <gtest/gtest.h>
#include <signal.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "said.h"
#include "services/backend/backend_error.h"
#include "services/local/store.h"

namespace services {

// The file with all that players own, and what may happen to it.
struct PlayersFile : testing::Test {
  PlayersFile() {
    std::string name = "/tmp/vantor-players-XXXXXX";
    Folder = ::mkdtemp(name.data());
  }
  ~PlayersFile() override {
    engine::SetLogHandler(nullptr);
    std::filesystem::remove_all(Folder);
  }

  struct Player {
    explicit Player(const std::filesystem::path& folder) : Service(folder) {
      Token = Service.Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", Now)["auth"];
    }
    Json Ask(const std::string& procedure, const Json& arguments = Json::object()) {
      return Service.Answer(procedure, arguments, Token, Now);
    }
    // Earns a coin and an egg, and notes the number on a piece of gear.
    void Earn(int number) {
      Json change = {{"request", std::to_string(number)},
                     {"currencies", {{"coins", 1}}},
                     {"grant", {{"egg_topaz", 1}}},
                     {"consume", Json::object()},
                     {"consumeInstances", Json::object()},
                     {"updates", {{Gear(), {{"strings", Json::object()}, {"numbers", {{"level", number}}}}}}}};
      Ask("change", change);
    }
    std::string Gear() {
      if (GearId.empty()) GearId = Ask("items")[0]["instance"];
      return GearId;
    }
    std::vector<int> Earned() {  // by coins, by eggs, by what is noted
      std::vector<int> earned = {Ask("wallet")["coins"].get<int>() - 100, 0, 0};
      for (const Json& item : Ask("items")) {
        if (item["id"] == "egg_topaz") earned[1] = item["count"];
        if (item["instance"] == Gear()) earned[2] = item["numbers"]["level"];
      }
      return earned;
    }

    static constexpr std::int64_t Now = 1'766'000'000;
    Store Service;
    std::string Token, GearId;
  };

  std::filesystem::path Folder;
};

// Earns for ever, and says each number once it was answered.
static void EarnUntilKilled(const std::filesystem::path& folder, int from, int answers) {
  PlayersFile::Player player(folder);
  for (int number = from;; ++number) {
    player.Earn(number);
    if (::write(answers, &number, sizeof number) != sizeof number) ::_exit(1);
    if (number % 50 == 0) player.Service.Copy();
  }
}

TEST_F(PlayersFile, KeepsWhatWasConfirmedWheneverTheGameIsKilled) {
  Player(Folder).Earn(1);
  int sure = 1;
  std::srand(::getpid());
  for (int kills = 0; kills < 40; ++kills) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = ::fork();
    if (child == 0) EarnUntilKilled(Folder, sure + 1, pipe[1]);
    ::close(pipe[1]);
    ::usleep(std::rand() % 30'000);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    for (int number = 0; ::read(pipe[0], &number, sizeof number) == sizeof number;) sure = number;
    ::close(pipe[0]);

    Player player(Folder);
    const int earned = player.Earned()[0];
    EXPECT_TRUE(earned == sure || earned == sure + 1) << earned << " instead of " << sure;
    player.Earn(sure + 1);  // sent again: whether it was booked or not, it is now, and once
    ++sure;
    ASSERT_EQ(player.Earned(), (std::vector{sure, sure, sure}));
  }
  EXPECT_GT(sure, 40);
}

TEST_F(PlayersFile, IsReplacedByItsCopyWhenItIsDamaged) {
  {
    Player player(Folder);
    player.Earn(1);
    player.Service.Copy();
  }
  const auto file = Folder / "players.db";
  const std::string whole = *engine::ReadFile(file);
  const auto log = LogWatch::Start();
  for (const std::string& damaged : {std::string("not a database at all, but quite long"), std::string(whole.size(), 'x'),
                                     whole.substr(0, whole.size() / 2),
                                     whole.substr(0, 5000) + std::string(20'000, '\xff') + whole.substr(25'000)}) {
    engine::WriteFile(file, damaged);
    EXPECT_EQ(Player(Folder).Earned(), (std::vector{1, 1, 1}));
    EXPECT_EQ(engine::ReadFile(file.string() + ".unreadable"), damaged);
    EXPECT_FALSE(log->Last().empty());
  }
  engine::WriteFile(file, "damaged");
  engine::WriteFile(Folder / "players.copy.db", "damaged, too");
  EXPECT_EQ(Player(Folder).Earned(), (std::vector{0, 0, 1}));  // a new player, better than none
}

TEST_F(PlayersFile, KnowsWhoAsks) {
  Player player(Folder);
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
  EXPECT_EQ(status("wallet", refresh), 401);
  EXPECT_EQ(status("flags", auth), 401);
  EXPECT_EQ(status("wallet", auth, Player::Now + 2 * 86400), 401);
  player.Ask("deleteAccount");
  EXPECT_EQ(status("wallet", auth), 401);
  const std::string next = signIn()["refresh"];
  EXPECT_EQ(status("renew", next, Player::Now + 59 * 86400), 0);
  EXPECT_EQ(status("renew", next, Player::Now + 60 * 86400), 401);
}

}  // namespace services
