/*
 * Checks what a GameState announces, what it forgets when it is cleared and what it keeps for the
 * next run. Most tests use a fresh object; the one about forks reads the shared asset, since that
 * is where the built road counts them.
 */
#include "game/game_state.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

TEST(GameState, TellsOfCoinsUntilItIsCleared) {
  const TestGame game;
  const auto state = Make<GameState>();
  std::string told;
  GameEventSystem::ListenFor(GameEventSystem::GetEventId("CollectCoins"), [&](const IGameEventData* data) {
    const auto& coins = dynamic_cast<const GenericGameEventData&>(*data);
    told += std::to_string(static_cast<int>(coins.ValueChange())) + "/" +
            std::to_string(static_cast<int>(coins.Total())) + " ";
  });
  state->OnStateWasReset.Add([&] { told += "reset "; });
  // Each call reports the change and the new total, even the second 15, which changes nothing.
  for (const int coins : {10, 15, 15}) state->SetCurrentRunCollectedCoins(coins);
  GameEventSystem::Inst().EndFrame();
  state->ClearGameStateData();
  // Delivers whatever clearing might have reported: the coins go back to 0 without an event of
  // their own.
  GameEventSystem::Inst().EndFrame();
  EXPECT_EQ(told, "10/10 5/15 0/15 reset ");
  EXPECT_EQ(state->CurrentRunCollectedCoins(), 0);
}

TEST(GameState, KeepsTheLastCauseOfDeathForTheNextRun) {
  const TestGame game;
  const auto state = Make<GameState>();
  state->LastCauseOfDeath = "Gap";
  state->ClearGameStateData();
  EXPECT_EQ(state->LastCauseOfDeath, "Gap");
}

TEST(GameState, AShortRunIsABadOne) {
  const TestGame game;
  const auto state = Make<GameState>();
  state->SetLastRunDuration(29.9f);
  EXPECT_TRUE(state->LastRunWasBad());
  // Exactly 30 is no longer bad, and a good run does not take back the bad one already counted.
  state->SetLastRunDuration(30);
  EXPECT_FALSE(state->LastRunWasBad());
  EXPECT_EQ(state->BadRunsInThisPlaySession(), 1);
}

TEST(GameState, CountsTheForksInSight) {
  BuiltRoad road;
  const auto state = assets->Find<GameState>("session/game_state");
  int most = 0;
  for (RoadPlayer player(road.World.runner()); road.World.runner().TotalDistanceRan() < 1000; road.Frame()) {
    player.Think();
    most = std::max<int>(most, state->JunctionCounter);
  }
  EXPECT_GT(most, 0);
  // Once the road is gone, one more frame has to bring the counter back to 0.
  road.Road.reset();
  road.World.Frames(1);
  EXPECT_EQ(state->JunctionCounter, 0);
}

}  // namespace
}  // namespace Vantor
