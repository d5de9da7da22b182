/*
 * Reports kills and jumps to a ChainScoreMultiplierUpdater and checks its total as time runs out,
 * under both ways in which a chain can expire. A test calls Begin first, since that registers the
 * events, fills the settings and hands the updater the event for damage. Feats then go through
 * Tell, and After moves the clock on and reads the total.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/run/score/chain_score_multiplier_updater.h"
#include "game/runner/hurt/dodged_obstacle.h"

namespace Vantor {
namespace {

// Guards add 0.2 for 5 s, obstacles 0.3 for 3 s.
struct ScoreChain : testing::Test {
  void Begin(ChainExpirationBehaviour expiration) {
    GameEvents::Register();
    settings->EnemyChainingSettings = {.Multiplier = 0.2f, .Duration = 5};
    settings->DefaultObstacleSettings = {.Multiplier = 0.3f, .Duration = 3};
    // Less than the 0.8 that a guard and two hurdles add up to, so that the limit can be seen at
    // work.
    settings->MaxTotalMultiplier = 0.6f;
    settings->ExpirationBehaviour = expiration;
    chain.Setup(*settings, damageTaken);
  }
  void BeatGuard() {
    Tell([] { GameEventSystem::Report(GameEvents::EnemyKilled, 1, 1); });
  }
  void JumpOverHurdle() {
    Tell([] {
      GameEventSystem::Report(
          GameEvents::JumpOverObstacle,
          ObstacleAvoidedGameEventData(GameEvents::JumpOverObstacle, assets->Find<PartTemplate>("track/parts/hurdle")));
    });
  }
  // Ends the event frame at once, so that the feat counts from this moment and not from some later
  // frame.
  template <class F>
  void Tell(F report) {
    report();
    GameEventSystem::Inst().EndFrame();
  }
  float After(double seconds) {
    game.Run(seconds);
    return chain.TotalChainMultiplier();
  }

  TestGame game;
  Owned<ChainScoreMultiplierSettings> settings = Make<ChainScoreMultiplierSettings>();
  ChainScoreMultiplierUpdater& chain = game.Add<ChainScoreMultiplierUpdater>();
  Event<const Damage&> damageTaken;
};

// At 2.9 s both feats count. At 3.1 s the hurdle's 3 s are over and 0.2 is left, and at 5.1 s the
// guard's 5 s are over too.
TEST_F(ScoreChain, CountsEachFeatForItsOwnTime) {
  Begin(ChainExpirationBehaviour::Individually);
  BeatGuard();
  JumpOverHurdle();
  EXPECT_FLOAT_EQ(After(2.9), 0.5f);
  EXPECT_FLOAT_EQ(After(0.2), 0.2f);
  EXPECT_EQ(After(2), 0);
}

TEST_F(ScoreChain, OrCountsAllUntilTheLongestIsOver) {
  Begin(ChainExpirationBehaviour::FullChain);
  BeatGuard();
  EXPECT_FLOAT_EQ(After(1), 0.2f);
  JumpOverHurdle();
  // Now at 4.9 s. The hurdle's own time ended at 4 s, but the guard keeps the chain up until 5 s.
  // The next hurdle carries it on to 7.9 s.
  EXPECT_FLOAT_EQ(After(3.9), 0.5f);
  JumpOverHurdle();
  EXPECT_FLOAT_EQ(After(2.9), 0.6f);  // the chain's upper limit
  EXPECT_EQ(After(0.2), 0);
}

TEST_F(ScoreChain, BreaksWithAHit) {
  Begin(ChainExpirationBehaviour::FullChain);
  BeatGuard();
  damageTaken(Damage(1));
  // Read without a frame in between: the hit breaks the chain within the call.
  EXPECT_EQ(chain.TotalChainMultiplier(), 0);
}

}  // namespace
}  // namespace Vantor
