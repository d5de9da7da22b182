#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "player_world.h"
#include "services/backend/store_system.h"

namespace Vantor {
namespace {

using std::filesystem::path;

// Everything that the player owns, in coins. Eggs cost five, hatched or not, and the shop gives 25 coins for a gem.
std::int64_t Worth(PlayerWorld& world) {
  return world.Purse().Coins() + 25 * std::int64_t{world.Purse().Gems()} +
         5 * static_cast<std::int64_t>(world.Owned("egg_topaz") + world.Backpack().Pets().size());
}

// Runs in the child process. Each frame earns a coin and buys coins, buys an egg for five, or hatches eggs. Writes the
// folder, the worth at the start, and each new worth to the pipe.
void PlayUntilKilled(const path& saved, int tell) {
  struct World final : PlayerWorld {
    void TestBody() override {}
  } world;
  const auto say = [=](std::int64_t number) {
    if (::write(tell, &number, sizeof number) != sizeof number) ::_exit(1);
  };
  const std::string folder = world.Game.DataFolder().string();
  say(static_cast<std::int64_t>(folder.size()));
  if (::write(tell, folder.data(), folder.size()) < 0) ::_exit(1);
  if (std::filesystem::exists(saved)) {
    world.Game.RestartWith(saved);
    world.Begin();
  } else {
    world.Give({{"gems", 100'000}});
  }
  world.Game.Frames(3);
  std::int64_t worth = Worth(world);
  for (say(worth);; say(++worth)) {
    world.Purse().AddCoins(1);
    if (worth % 4 == 0) Services().Resolve<StoreSystem>().Buy("gold_bag");
    if (worth % 3 > 0) {
      world.Purse().Pay({.Currencies = {{"coins", -5}}, .GrantItems = {{"egg_topaz", 1}}});
    } else {
      world.Backpack().HatchEggs(world.Backpack().Eggs());
    }
    world.Game.Frames(1);
  }
}

void KillAgainAndAgain(int kills) {
  const path saved = std::filesystem::temp_directory_path() / ("vantor-killed-" + std::to_string(::getpid()));
  std::mt19937 random(std::random_device{}());
  std::int64_t sure = 100 + 25 * 100'020, counted = 0;
  for (int i = 0; i <= kills; ++i) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = ::fork();
    if (child == 0) PlayUntilKilled(saved, pipe[1]);
    ::close(pipe[1]);
    const auto hear = [&](std::int64_t& number) { return ::read(pipe[0], &number, sizeof number) == sizeof number; };
    std::int64_t length = 0, worth = 0;
    ASSERT_TRUE(hear(length));
    std::string folder(static_cast<std::size_t>(length), ' ');
    ASSERT_EQ(::read(pipe[0], folder.data(), folder.size()), length);
    ASSERT_TRUE(hear(worth));
    EXPECT_TRUE(worth == sure || worth == sure + 1) << worth << " instead of " << sure;
    sure = worth;
    // Waits for a number of coins instead of a time, in which a busy machine may not earn a single one.
    for (auto coins = random() % 20; coins > 0 && hear(worth); --coins, ++counted) sure = worth;
    ::usleep(random() % 20'000);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    for (; hear(worth); ++counted) sure = worth;
    ::close(pipe[0]);
    std::filesystem::remove_all(saved);
    std::filesystem::rename(folder, saved);
  }
  std::filesystem::remove_all(saved);
  EXPECT_GT(counted, kills);
}

TEST(KilledGame, LosesNothingAndBooksNothingTwice) { KillAgainAndAgain(6); }
// Twenty players, since pets beyond 300 of a kind share one entry of the bag, and Worth() counts entries.
TEST(KilledGame, DISABLED_LosesNothingInAThousandKills) {
  for (int players = 0; players < 20; ++players) KillAgainAndAgain(50);
}

}  // namespace
}  // namespace Vantor
