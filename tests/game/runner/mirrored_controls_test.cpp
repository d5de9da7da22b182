/*
 * Checks that a reversing controller turns a left swipe into a move to the right, and that the
 * cheat actions carry their names.
 */
#include <gtest/gtest.h>

#include "game/runner/input/reverse_runner_pawn_controller.h"
#include "game/runner/input/runner_cheat_input_actions.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(MirroredControls, LeadToTheOtherSide) {
  RunnerWorld world;
  // The controller goes on top of the runner's own and reads the same input actions and gestures
  // that the script feeds.
  world.runner().PushController(std::make_shared<ReverseRunnerPawnController>(world.inputActions(), world.gestures()));
  world.Play("0.1 swipe left");
  world.Step(Seconds{1});
  EXPECT_GT(world.RunnerOnRoad().x, 1);
}

TEST(CheatKeys, AreThereForWhoeverWantsThem) {
  const TestGame game;
  const RunnerCheatInputActions cheats;
  EXPECT_EQ(cheats.General.KillPlayer.Name(), "Kill Player");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
