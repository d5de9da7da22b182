/*
 * Reports events as a run would and checks the totals that RunSummaryData draws from them. The
 * fixture registers the events and the source of heights before a summary subscribes. The tests
 * end the event system's frame after reporting and before they read the totals.
 */
#include "game/run/run_summary_data.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/runner/events/elevation_event_provider.h"

namespace Vantor {
namespace {

struct RunSummary : testing::Test {
  RunSummary() {
    CoreEvents::Register();
    GameEvents::Register();
    ServiceLocator::Initialize();
    Services().Register(&providers);
    providers.RegisterEventProvider(heights);
  }
  // Runs before the members are destroyed, so the locator lets go of providers while it still
  // exists.
  ~RunSummary() override { ServiceLocator::Cleanup(); }

  TestGame game;
  EventProviderLocator providers;
  std::shared_ptr<ElevationEventProvider> heights = std::make_shared<ElevationEventProvider>();
};

TEST_F(RunSummary, KnowsTheLatestTotals) {
  RunSummaryData summary;
  summary.SubscribeToEvents();
  // The second number is the total so far, and its fraction is cut off: 120.9 becomes 120. Coins
  // likewise end at the last total, 3, not at the sum 6.
  GameEventSystem::Report(GameEvents::RunDistanceChanged, 0.4f, 120.9f);
  GameEventSystem::Report(CoreEvents::GainScore, 10, 4321);
  for (const float coins : {1, 2, 3}) GameEventSystem::Report(GameEvents::CollectCoins, 1, coins);
  // Kills are counted by report: the total says 8 each time, yet the summary must say 3.
  for (int fellAtOnce = 0; fellAtOnce < 3; ++fellAtOnce) GameEventSystem::Report(GameEvents::EnemyKilled, 1, 8);
  GameEventSystem::Report(GameEvents::PlayerActivatedPet);
  PetEggEarned egg;
  egg.EggItemID = "egg_rare";
  GameEventSystem::Report(GameEvents::PetEggCollected, egg);
  GameEventSystem::Inst().EndFrame();
  summary.UnsubscribeToEvents();
  // Comes after unsubscribing, so the coins must stay at 3.
  GameEventSystem::Report(GameEvents::CollectCoins, 1, 4);
  GameEventSystem::Inst().EndFrame();

  EXPECT_EQ(summary.DistanceRan, 120);
  EXPECT_EQ(summary.Score, 4321);
  EXPECT_EQ(summary.Coins, 3);
  EXPECT_EQ(summary.EnemiesKilled, 3);
  EXPECT_EQ(summary.PetActivates, 1);
  EXPECT_EQ(summary.PetEggs, std::vector<std::string>{"egg_rare"});
}

TEST_F(RunSummary, AddsUpTheRisesAndFallsOfTheRoad) {
  heights->ElevationChanged(50);  // left from the former run
  RunSummaryData summary;
  summary.SubscribeToEvents();
  // The steps are +2, -1, +2 and -8, which makes 4 climbed and -9 descended; descent is kept
  // negative. The drop from the old 50 to the first 0 counts as nothing.
  for (const float height : {0, 2, 1, 3, -5}) heights->ElevationChanged(height);
  GameEventSystem::Inst().EndFrame();
  EXPECT_EQ(summary.HighestElevation, 3);
  EXPECT_EQ(summary.LowestElevation, -5);
  EXPECT_EQ(summary.TotalElevationClimbed, 4);
  EXPECT_EQ(summary.TotalElevationDescended, -9);
}

}  // namespace
}  // namespace Vantor
