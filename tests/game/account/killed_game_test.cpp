#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "player_world.h"
#include "services/backend/store_system.h"

namespace Vantor {
namespace {

using std::filesystem::path;

// What the player has, in coins: an egg was five, and so is the pet that came out of it. The shop gives 25 for a gem.
std::int64_t Worth(PlayerWorld& world) {
  return world.Purse().Coins() + 25 * std::int64_t{world.Purse().Gems()} +
         5 * static_cast<std::int64_t>(world.Owned("egg_topaz") + world.Backpack().Pets().size());
}

// Earns a coin in every frame, buys eggs for five and hatches them, and buys coins in the shop. Says what it is worth
// in the beginning, and each coin once it is in the purse.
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
    // After some coins, not after some time: on a busy machine that may be too short for a single one.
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
TEST(KilledGame, DISABLED_LosesNothingInAThousandKills) { KillAgainAndAgain(1000); }

}  // namespace
}  // namespace Vantor
