#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "engine/storage/files.h"
#include "game/analytics/analytics_event.h"
#include "player_world.h"
#include "run/flow/whole_run.h"
#include "services/backend/store_system.h"

namespace Vantor {
namespace {

using std::filesystem::path;

// Everything that the player owns, in coins. Eggs cost five, hatched or not, and the shop gives 25 coins for a gem.
std::int64_t Worth(PlayerWorld& world) {
  return world.Purse().Coins() + 25 * std::int64_t{world.Purse().Gems()} +
         5 * static_cast<std::int64_t>(world.Owned("egg_topaz") + world.Backpack().Pets().size());
}

// A game in a process of its own, which tells numbers until it is killed. Its data are then those of the next one.
class GameToKill {
 public:
  class Teller {
   public:
    explicit Teller(int pipe) : pipe_(pipe) {}
    void operator()(std::int64_t number) const { Write(&number, sizeof number); }
    void Write(const void* from, std::size_t size) const {
      if (::write(pipe_, from, size) != static_cast<ssize_t>(size)) ::_exit(1);
    }

   private:
    int pipe_;
  };

  // `play` first tells where its data are, by BeginWith, and never returns.
  GameToKill(const path& saved, void (*play)(const path& saved, const Teller& tell)) : saved_(saved) {
    int pipe[2];
    if (::pipe(pipe) != 0) throw engine::InvalidOperation("There is no pipe.");
    process_ = ::fork();
    if (process_ == 0) play(saved, Teller(pipe[1]));
    ::close(pipe[1]);
    pipe_ = pipe[0];
    std::int64_t length = 0;
    if (!Hear(length)) throw engine::InvalidOperation("The game did not begin.");
    folder_.resize(static_cast<std::size_t>(length));
    if (::read(pipe_, folder_.data(), folder_.size()) != length) throw engine::InvalidOperation("It has no folder.");
  }
  ~GameToKill() {
    ::close(pipe_);
    std::filesystem::remove_all(saved_);
    std::filesystem::rename(folder_, saved_);
  }
  static bool BeginWith(const path& saved, engine::TestGame& game, const Teller& tell) {  // false for the first game
    const std::string folder = game.DataFolder().string();
    tell(static_cast<std::int64_t>(folder.size()));
    tell.Write(folder.data(), folder.size());
    if (!std::filesystem::exists(saved)) return false;
    game.RestartWith(saved);
    return true;
  }

  bool Hear(std::int64_t& number) const { return ::read(pipe_, &number, sizeof number) == sizeof number; }
  void Kill() const {
    ::kill(process_, SIGKILL);
    ::waitpid(process_, nullptr, 0);
  }

 private:
  path saved_;
  std::string folder_;
  int pipe_ = -1;
  pid_t process_ = 0;
};

struct KilledGame : testing::Test {
  ~KilledGame() override { std::filesystem::remove_all(saved); }
  void KillAgainAndAgain(int kills);

  const path saved = std::filesystem::temp_directory_path() / ("vantor-killed-" + std::to_string(::getpid()));
  std::mt19937 random{std::random_device{}()};
};

// Each frame earns a coin and buys coins, buys an egg for five, or hatches eggs. Tells the worth at the start, and each
// new worth.
void PlayUntilKilled(const path& saved, const GameToKill::Teller& tell) {
  struct World final : PlayerWorld {
    void TestBody() override {}
  } world;
  if (GameToKill::BeginWith(saved, world.Game, tell)) {
    world.Begin();
  } else {
    world.Give({{"gems", 100'000}});
  }
  world.Game.Frames(3);
  std::int64_t worth = Worth(world);
  for (tell(worth);; tell(++worth)) {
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

void KilledGame::KillAgainAndAgain(int kills) {
  std::filesystem::remove_all(saved);
  std::int64_t sure = 100 + 25 * 100'020, counted = 0;
  for (int i = 0; i <= kills; ++i) {
    const GameToKill game(saved, &PlayUntilKilled);
    std::int64_t worth = 0;
    ASSERT_TRUE(game.Hear(worth));
    EXPECT_TRUE(worth == sure || worth == sure + 1) << worth << " instead of " << sure;
    sure = worth;
    // Waits for a number of coins instead of a time, in which a busy machine may not earn a single one.
    for (auto coins = random() % 20; coins > 0 && game.Hear(worth); --coins, ++counted) sure = worth;
    ::usleep(random() % 20'000);
    game.Kill();
    for (; game.Hear(worth); ++counted) sure = worth;
  }
  EXPECT_GT(counted, kills);
}

// Runs again and again, and earns a coin in each frame. Tells the coins at the start, and then in each frame the coins
// that are safe on the disk, and all.
void RunUntilKilled(const path& saved, const GameToKill::Teller& tell) {
  struct World final : WholeRun {
    void TestBody() override {}
  } world;
  GameToKill::BeginWith(saved, world.Game, tell);
  world.SetUp();
  const VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  for (bool isFirst = true;; isFirst = false) {
    if (!world.HubComes()) ::_exit(1);
    if (isFirst) tell(purse.Coins());
    if (!world.RunComes()) ::_exit(1);
    const int before = purse.Coins();
    for (int frame = 0; frame < 500 && RunnerGameLifetime::Active()->IsRunning(); ++frame) {
      const std::string kept = engine::ReadFile(world.Game.DataFolder() / "unfinished_run.json").value_or("");
      const std::size_t coins = kept.find("\"coins\":");
      const bool isKept = coins != kept.npos && kept.find(Analytics::RunIDController::CurrentRunID()) != kept.npos;
      tell(before + (isKept ? std::stoi(kept.substr(coins + 8)) : 0));
      RunnerGameLifetime::Active()->AddCoins(1);
      tell(before + RunnerGameLifetime::Active()->CoinsCollectedThisRun());
      world.Game.Frames(1);
    }
    if (RunnerGameLifetime::Active()->IsRunning()) RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    for (int frame = 0; frame < 200; ++frame) {
      world.Game.Frames(1);
      for (int i = 0; i < 2; ++i) tell(purse.Coins());
    }
    if (!world.ResultComes()) ::_exit(1);
    world.Press(*WholeRun::View<UI::EndGameView>(), "MenuButton");
  }
}

TEST_F(KilledGame, KeepsTheCoinsOfARunUntilSecondsBefore) {
  constexpr std::int64_t InOneFrame = 20;  // coins that the last frame may have brought
  std::int64_t safe = 100, all = 100;
  for (int i = 0; i < 5; ++i) {
    const GameToKill game(saved, &RunUntilKilled);
    std::int64_t coins = 0;
    ASSERT_TRUE(game.Hear(coins));
    EXPECT_GE(coins, safe);
    EXPECT_LE(coins, all + InOneFrame);
    safe = all = coins;
    for (auto frames = random() % 1000; frames > 0 && game.Hear(safe) && game.Hear(all); --frames) continue;
    game.Kill();
    while (game.Hear(safe) && game.Hear(all)) continue;
  }
  EXPECT_GT(all, 200);
}

TEST_F(KilledGame, LosesNothingAndBooksNothingTwice) { KillAgainAndAgain(6); }
// Twenty players, since pets beyond 300 of a kind share one entry of the bag, and Worth() counts entries.
TEST_F(KilledGame, DISABLED_LosesNothingInAThousandKills) {
  for (int players = 0; players < 20; ++players) KillAgainAndAgain(50);
}

}  // namespace
}  // namespace Vantor
