/*
 * Checks that a trigger volume reports the collider that enters it and the one that leaves, each
 * once.
 */
#include "framework/objects/touch_trigger.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "engine/physics/rigid_body.h"

namespace Ostrel::Nembra::GameCore {
namespace {

TEST(TouchTrigger, TellsWhichColliderEntersAndLeaves) {
  TestGame game;
  auto& volume = game.Add<BoxCollider>("Volume");
  volume.SetTrigger(true);
  auto& trigger = volume.Owner().Add<TouchTrigger>();
  auto& runner = game.Add<SphereCollider>("Runner");
  runner.Owner().Add<RigidBody>();
  // The runner starts well outside, so that moving it to the origin counts as entering.
  runner.Owner().SetPosition({5, 0, 0});
  std::string told;
  trigger.TriggerEnter.Add([&](Collider* other) { told += "+" + other->Name(); });
  trigger.TriggerExit.Add([&](Collider* other) { told += "-" + other->Name(); });
  game.Run(0.1);
  runner.Owner().SetPosition(Zero);
  game.Run(0.1);
  EXPECT_EQ(told, "+Runner");
  // Switching the runner off inside the volume must count as leaving, although it has not moved.
  runner.Owner().SetActive(false);
  game.Run(0.1);
  EXPECT_EQ(told, "+Runner-Runner");
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
