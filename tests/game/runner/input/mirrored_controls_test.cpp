/*
 * Checks that a reversing controller, pushed on top of the runner's own, turns a swipe to the left
 * into a move to the right.
 */
#include <gtest/gtest.h>

#include "game/runner/input/reverse_runner_pawn_controller.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(MirroredControls, LeadToTheOtherSide) {
  RunnerWorld world;
  world.runner().PushController(std::make_shared<ReverseRunnerPawnController>(world.inputActions(), world.gestures()));
  world.Play("0.1 swipe left");
  world.Step(Seconds{1});
  EXPECT_GT(world.RunnerOnRoad().x, 1);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
