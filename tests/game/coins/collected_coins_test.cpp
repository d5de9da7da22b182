/*
 * Checks how many coins a run is credited with when coins bring a percentage on top or come by
 * time and for defeated enemies. The component under test gets coins or events, time passes, and
 * the result is read from the shared game state asset, not from the component.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/game_events.h"
#include "game/game_state.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "powers/run_with_powers.h"

namespace Vantor {
namespace {

TEST(CollectedCoins, BringABonusForEachUnbrokenChain) {
  const struct { int Percent, Coins, Paid; } cases[] = {{0, 35, 35}, {10, 7, 8}, {10, 35, 38}};
  for (const auto& c : cases) {
    TestGame game;
    const auto* const run = assets->Find<GameState>("session/game_state");
    auto& coins = game.Add<GetRunnerPawnCollectedCoins>();
    coins.CoinsIncreasePercentage = c.Percent;
    for (int i = 0; i < c.Coins; ++i) {
      game.Run(0.5);
      coins.AddToCollectedCoins(1);
    }
    // The coins come half a second apart, which keeps the chain going. After 1.9 s without a coin
    // the bonus is still open, and by 2.1 s it has been paid.
    game.Run(1.9);
    EXPECT_EQ(run->CurrentRunCollectedCoins(), c.Coins);
    game.Run(0.2);
    EXPECT_EQ(run->CurrentRunCollectedCoins(), c.Paid);
  }
}

TEST(CollectedCoins, ComeByTimeAndForGuards) {
  RunWithPowers run;
  const auto* const state = assets->Find<GameState>("session/game_state");
  const auto paid = [&] { return state->CurrentRunCollectedCoins(); };
  auto& coins = run.Runner().Owner().Add<GetRunnerPawnCollectedCoins>();
  run.Runner().OnEnemyKilled.Add(&coins, &GetRunnerPawnCollectedCoins::EnemyKilled);
  coins.AddCoinsPerTimeByGear(3, 5.9f);
  run.World.Step(Seconds{3.5});
  EXPECT_EQ(paid(), 0);
  run.World.Step(Seconds{3.2});
  EXPECT_EQ(paid(), 10);
  // Zeros end the income by time, so only enemies add coins from here on.
  coins.AddCoinsPerTimeByGear(0, 0);
  coins.AddCoinsPerEnemyKilledByGear(2, 7);
  for (int i = 0; i < 5; ++i) GameEventSystem::Report(GameEvents::EnemyKilled);
  run.World.Frames(1);
  coins.SetEnabled(false);
  // Five enemies make two full pairs at 7 coins each, and the fifth brings nothing: 10 + 14 = 24.
  EXPECT_EQ(paid(), 10 + 2 * 7) << "at the latest when the run ends";
}

}  // namespace
}  // namespace Vantor
