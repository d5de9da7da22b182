/*
 * Hangs a body with a RunnerBodyEffectOverrides under a runner and lets the runner jump. The
 * effect switches on a child object, so whether that child is active tells if the body noticed the
 * jump.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "runner/runner_world.h"

namespace Vantor {
namespace {

TEST(BodyEffects, OfABodyFollowTheMovesOfItsRunner) {
  RunnerWorld world;
  assets->AddText("test/body", R"({"type": "Template", "root": {
      "components": [{"type": "RunnerBodyEffectOverrides",
                      "OnJumpDetected": [{"target": "#Spark", "call": "SetActive", "with": true}]}],
      "children": [{"name": "Spark", "active": false}]}})");
  SceneObject& body = Instantiate(*assets->Find<SceneObject>("test/body"), &world.runner().Owner());
  SceneObject& spark = *body.Child("Spark");
  const auto sparks = [&] {
    // Switched off before each jump, or the spark of an earlier one would count.
    spark.SetActive(false);
    world.Do(StandardRunnerAction::Jump);
    world.Step(Seconds{1.5});
    return spark.ActiveItself();
  };
  EXPECT_TRUE(sparks());
  body.SetActive(false);
  EXPECT_FALSE(sparks());
}

}  // namespace
}  // namespace Vantor
