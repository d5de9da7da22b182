/*
 * Checks what the runner learns about obstacles ahead, and how one ability both shields and
 * revives it. Each test builds its own RunnerWorld, adds the component to the runner's owner, lets
 * time pass and reads the result. The detector writes into a configuration object that the test
 * holds, so the findings are read there.
 */
#include <gtest/gtest.h>

#include "game/runner/lookout/front_enemies_detector.h"
#include "game/runner/revive/runner_pawn_invincibility_ability.h"
#include "game/track/obstacles/obstacle.h"
#include "runner/runner_world.h"

namespace Vantor {
namespace {

TEST(Lookout, SeesTheNearestObstacleInItsOwnLane) {
  RunnerWorld world;
  const auto zone = MakeOwned<FrontEnemiesDetectorConfiguration>();
  world.runner().Owner().Add<FrontEnemiesDetector>([&](FrontEnemiesDetector& detector) { detector.Watch(*zone); });
  const auto put = [&](float aside, float along) {
    world.PutBox({aside, 0.5f, along}, One, Layer::Obstacle).Owner().Add<Obstacle>();
  };
  put(3, 8);
  world.Frames(1);
  EXPECT_FALSE(zone->ObstacleInFront);
  // The farther box goes in first, so the order of creation cannot pass for nearness.
  put(0, 12);
  put(0, 9);
  world.Frames(1);
  EXPECT_TRUE(zone->ObstacleInFront);
  EXPECT_NEAR(zone->DistanceToNearestObstacle, 9, 0.6f);
  world.runner().TeleportToPosition({0, 0, 20});
  world.Frames(1);
  EXPECT_FALSE(zone->ObstacleInFront);
}

TEST(InvincibilityAbility, ProtectsInTurnsAndHelpsUpAsOftenAsItMay) {
  using Ability = RunnerPawnInvincibilityAbility;
  RunnerWorld world;
  auto& ability = world.runner().Owner().Add<Ability>();
  ability.AddInvincibilityByGear(10, 3);
  // The running total is 0.4, 0.6, 3.4, 3.6, 13.4 and 13.7 seconds: protection begins about half a
  // second in, holds for 3 and pauses for 10.
  for (const auto& [seconds, safe] : {std::pair{0.4f, false}, {0.2f, true}, {2.8f, true}, {0.2f, false}, {9.8f, false},
                                      {0.3f, true}}) {
    world.Step(Seconds{seconds});
    EXPECT_EQ(world.runner().HasInvincibilityOfType(InvincibilityType::NoDamage), safe);
  }

  const Damage poison(1, {}, "PoisonHeartLoss"), guard(1, {}, "Enemy");
  ability.SetupReviveAbility(Ability::ReviveType::Hazard, 1);
  EXPECT_FALSE(ability.CanRevive(guard));
  ability.DecreaseReviveCount(guard);
  EXPECT_FALSE(ability.ReadyToRevive());
  ability.SetupReviveAbility(Ability::ReviveType::All, 1);
  // Poison takes the Hazard revive, which the refused guard did not use up, and so leaves the All
  // revive for the guard.
  for (const Damage& damage : {poison, guard}) {
    EXPECT_TRUE(ability.CanRevive(damage));
    ability.DecreaseReviveCount(damage);
  }
  EXPECT_TRUE(ability.ReadyToRevive());
  EXPECT_FALSE(ability.CanRevive(poison));
}

}  // namespace
}  // namespace Vantor
