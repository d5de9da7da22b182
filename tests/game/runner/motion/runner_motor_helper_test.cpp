/*
 * Checks the motor's helper functions for holes and for swimmers. The first test asks how far a
 * hole reaches, in worlds turned to several headings. The others let the helper take over a
 * swimmer's movement and look at the lane it ends in or at the controller it is given.
 */
#include "game/runner/motion/runner_motor_helper.h"

#include <gtest/gtest.h>

#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/auto_movement_action_handler.h"
#include "game/track/parts/gap_part_template.h"
#include "game/track/runner/runner_pawn_action_controller.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(RunnerMotorHelper, FindsWhereHolesEnd) {
  for (const Vec3 heading : {Forward, -Forward, Right}) {
    RunnerWorld world({.Ground = false, .Heading = heading});
    // The box is 2 high and centred 1 below top, so its upper face lies at top.
    const auto put = [&](float from, float to, float top, bool trigger = false) -> BoxCollider& {
      BoxCollider& box = world.PutBox({0, top - 1, (from + to) / 2}, {9, 2, to - from}, Layer::Default, trigger);
      box.Owner().Add<Obstacle>();
      return box;
    };
    const Collider& hole = put(10, 22, 0, true);
    put(22, 40, 0);
    // The start is a world position 11 metres along the heading, inside the hole, while the result
    // is a distance along that heading.
    const auto end = [&](bool level) {
      return RunnerMotorHelper::GetGapChainMaxForward(heading * 11.f, &hole, heading, level);
    };
    EXPECT_NEAR(end(true), 22, 1e-4f);
    put(22, 40, 0.5f);  // a step up
    EXPECT_NEAR(end(false), 22, 1e-4f);
    // With level ground asked for, the raised edge does not end the hole, and the answer falls
    // back to 80 metres past the start.
    EXPECT_NEAR(end(true), 11 + 80, 1e-4f);
  }
}

TEST(RunnerMotorHelper, ASwimmerIsMovedToTheLaneThatIsFree) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  // Covers the right lane from z 2 to 10, beside the runner, which leaves the left lane free.
  world.PutBox({3, 1, 6}, {2, 2, 8});
  RunnerMotorHelper::ForceSwimmingAutoMovement(world.runner(), world.motor());
  world.Step(Seconds{0.3});
  EXPECT_NEAR(world.RunnerOnRoad().x, -3, 0.01f);
  EXPECT_TRUE(RunnerMotorHelper::PawnColliderIntersectsBounds({world.runner().Center(), Vec3(0.1f)}));
  EXPECT_FALSE(RunnerMotorHelper::PawnColliderIntersectsBounds({{3, 1, 6}, Vec3(1)}));
}

TEST(RunnerMotorHelper, ASwimmerOnHisWayOutIsNotMovedAgain) {
  for (const auto& [under_way, moved] :
       {std::pair{StandardRunnerAction::Ascend, 0}, {StandardRunnerAction::Slide, 1}}) {
    RunnerWorld world;
    world.Step(Seconds{0.5});
    RunnerPawnActionController::PushTo(world.runner(), under_way);
    // Taken after PushTo, so a difference later can only come from the fallback.
    const auto* const before = world.runner().Controller();
    RunnerMotorHelper::FallbackSwimmingAutoMovement(
        world.runner(), world.motor(), world.PutBox({0, 1, 40}, One).Owner().Add<AutoMovementActionHandler>());
    EXPECT_EQ(world.runner().Controller() != before, moved);
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
