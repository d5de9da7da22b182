/*
 * Checks on whole runs that what a place has changed, the light or the camera's view, is back to
 * normal once the runner is past it. Both tests bring about the changed state themselves and
 * confirm it, then set the object that begins or ends the place down near the runner and run the
 * game for five seconds before they look again.
 */
#include "engine/rendering/renderer.h"
#include "game/runner/camera/runner_camera_controller.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "game/sky/lighting_properties_manager.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

// The runner gets up some metres ahead of his fall, and so may pass the end of a place without touching its trigger.
TEST_F(WholeRun, LosesTheLightOfAPlaceWhenTheRunnerGetsUpBehindItsEnd) {
  StayIn("cindergorge");
  Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  ASSERT_TRUE(Comes([] { return !Service<ISceneLoader>().IsLoading(); }));
  ASSERT_TRUE(OfferToGetUpComes());
  auto& light = *Sky::LightingPropertiesManager::Instance();
  const auto blue = [] { return engine::renderer->Globals.Colour("_DirectionalLight").B; };  // the forge is red
  light.ForceStopAllTransitions();
  light.MakeLightingTransition(assets->Find<Sky::LightingPropertiesTable>("sky/great_forge"), 0);
  Game.Frames(1);
  // Without this check the last expectation could pass although the forge's light had never been
  // on.
  ASSERT_LT(blue(), 0.8f);

  // Measured while the runner still lies where he fell, so that getting up farther ahead leaves
  // the end behind him.
  const Vec3 end = Runner().Position() + Runner().Owner().Forward() * 1.5f;
  Instantiate(*assets->Find<SceneObject>("track/sights/light_great_forge_ends")).SetPosition(end);
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(5);
  EXPECT_EQ(blue(), 1);
}

TEST_F(WholeRun, HasItsUsualViewAgainAfterTheRunnerHasFlownIntoTheGreatForge) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  const engine::VirtualCamera& camera = RunnerGameLifetime::Active()->RunnerVirtualCamera()->Camera();
  // A copy taken before the flight, while camera is a reference and shows each later change.
  const float usual = camera.FieldOfView;
  RunnerCameraController::ActiveInstance()->TransitionToDifferentCamera("Flight", true);
  Runner().ForceJump(5);
  Game.Run(0.5);
  ASSERT_GT(camera.FieldOfView, usual + 5);
  const Vec3 place = Runner().Position() + Runner().Owner().Forward() * 2.f;
  Instantiate(*assets->Find<SceneObject>("track/sights/light_great_forge_begins")).SetPosition({place.x, 0, place.z});
  Game.Run(5);
  EXPECT_NEAR(camera.FieldOfView, usual, 0.1f);
}

}  // namespace
}  // namespace Vantor
