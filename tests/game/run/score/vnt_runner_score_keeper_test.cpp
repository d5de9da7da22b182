/*
 * Checks how a multiplier is looked up in brackets, and how the score keeper adds up
 * contributions. Both tests use the game's own settings assets, so the expected numbers follow
 * from those. The second test goes on with one keeper, and each score it expects builds on the one
 * before.
 */
#include "game/run/score/vnt_runner_score_keeper.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/values/global_game_values.h"
#include "game/game_events.h"

namespace Vantor {
namespace {

// The highest threshold reached decides: 4 jumps give 0.1, 5 give 0.25, and 5000 still give the
// last bracket's 0.5. Below the first threshold, or without brackets, the result is 0.
TEST(ScoreBrackets, TheLastCountsBeyondItsThreshold) {
  const TestGame game;
  const auto& settings = *assets->Find<ScoreMultipliersSettings>("score/multipliers");
  EXPECT_FLOAT_EQ(settings.JumpOverObstacle.GetBracketMultiplier(4), 0.1f);
  EXPECT_FLOAT_EQ(settings.JumpOverObstacle.GetBracketMultiplier(5), 0.25f);
  EXPECT_FLOAT_EQ(settings.JumpOverObstacle.GetBracketMultiplier(5000), 0.5f);
  EXPECT_FLOAT_EQ(settings.Speed.GetBracketMultiplier(0.28f), 0);
  EXPECT_FLOAT_EQ(settings.Speed.GetBracketMultiplier(0.3f), 0.25f);
  EXPECT_FLOAT_EQ(ScoreMultiplierBrackets{}.GetBracketMultiplier(3), 0);
}

TEST(VNTRunnerScoreKeeper, AddsUpPartsOfPoints) {
  const TestGame game;
  GameEvents::Register();
  VNTRunnerScoreKeeper score(*assets->Find<ScoreKeeperSettings>("runner/score"),
                             *assets->Find<ScoreMultipliersSettings>("score/multipliers"));
  // Raises what distance earns, but not the general multiplier, which stays at 1.
  GlobalGameValues::Create<float>("ScoreMultiplierDistance", 1.5f);
  EXPECT_FLOAT_EQ(score.GetMultiplier(), 1);
  EXPECT_EQ(score.GetScoreContribution(MetricType::Distance, 1), 1);
  // One metre is worth 1.5 and shows as 1, but the halves are kept between updates: ten metres
  // make 15, not 10.
  for (int metre = 0; metre < 10; ++metre) score.UpdateScore(MetricType::Distance, 1);
  EXPECT_EQ(score.CurrentScore, 15);
  // A negative amount takes nothing away, so the 5 points lead from 15 to 20.
  score.UpdateScore(MetricType::Distance, -3);
  score.UpdateScore(MetricType::Points, 5);
  EXPECT_EQ(score.CurrentScore, 20);
  GlobalGameValues::Get<float>("ScoreMultiplierDistance").SetBaseValue(1e12f);  // no power can make it negative
  // Each metre is now worth far more than an int can hold; the score stops at the largest int and
  // stays there instead of wrapping round.
  for (int metre = 0; metre < 3; ++metre) score.UpdateScore(MetricType::Distance, 1);
  EXPECT_EQ(score.CurrentScore, std::numeric_limits<int>::max());
  score.Reset();
  EXPECT_EQ(score.CurrentScore, 0);
}

}  // namespace
}  // namespace Vantor
