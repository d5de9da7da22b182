/*
 * Runs the camera effects against a small scene and looks at what reaches the camera. One object
 * carries the Camera and its CameraDirector, another the VirtualCamera with a RunCamera. The
 * director picks up cameras as frames are stepped, so tests step the game between changing the
 * scene and checking it. RunCamera logs zoom calls through Say; the shake and culling tests read
 * numbers instead.
 */
#include "framework/effects/camera_fx.h"

#include <gtest/gtest.h>

#include "engine/cameras/camera_director.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/camera.h"
#include "framework/cinematics/layer_culling_distances.h"
#include "said.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

struct RunCamera final : BaseCamera {
  void OnCreate() override { SetBaseFieldOfView(62); }
  void SetFollowTarget(SceneObject*) override {}
  void SetLookTarget(SceneObject*) override {}
  // Say puts a space after each entry, so a call with 50 and 0.3 logs "50 in 0.3 ".
  void AdjustFOV(float fov, float seconds) override { Say(Format("{0} in {1}", fov, seconds)); }
  std::vector<ICinematicParticipant*> AdditionalParticipants() const override { return {}; }
  void CinematicStateChanged(const CinematicContext&) override {}
  void StartCinematicBindingControl(CinematicBindingTarget&) override {}
  void StopCinematicBindingControl(CinematicBindingTarget&) override {}
};

struct CameraEffects : testing::Test {
  CameraEffects() {
    Register<RunCamera>("RunCamera");
    said.clear();
    lens.SetTag("MainCamera");
    rig.Add<RunCamera>();
    assets->AddText("near", R"({"guid": "00000000-0000-0000-0000-000000000001", "type": "LayerCullingDistances",
      "LayerRenderDistances": [80, 0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0, 5]})");
    assets->AddText("rig",
                    R"({"guid": "00000000-0000-0000-0000-000000000002", "type": "Template", "root": {"name": "Rig",
      "components": [{"type": "VirtualCamera", "Priority": 20}, {"type": "CullLayerDistances", "CullingDistances": "near"}]}})");
  }
  // Has to stay first: the members below are created out of it, in order, before the constructor's
  // body runs.
  TestGame game;
  SceneObject& lens = game.Create("Camera");
  Camera& camera = lens.Add<Camera>();
  CameraDirector& director = lens.Add<CameraDirector>();
  SceneObject& rig = game.Create("Run");
  VirtualCamera& run = rig.Add<VirtualCamera>();
};

TEST_F(CameraEffects, ZoomTheLiveCameraAndBack) {
  game.Add<CameraZoom>("Early").Play();  // before any camera is live
  game.Step(0.01);
  auto& zoom = game.Add<CameraZoom>("Zoom");
  zoom.Play();
  zoom.Stop();
  // The early zoom leaves no entry. Stop goes back to 62, the base field of view that RunCamera
  // set in OnCreate.
  EXPECT_EQ(Said(), "50 in 0.3 62 in 0.3 ");
}

TEST_F(CameraEffects, FindTheCameraOfTheNextRun) {
  game.Step(0.01);
  auto& zoom = game.Add<CameraZoom>("Zoom");
  // The zoom exists before this camera goes, so it must look for the live one when it plays.
  Destroy(&rig);
  game.Step(0.01);
  SceneObject& next = game.Create("Next run");
  next.Add<VirtualCamera>();
  next.Add<RunCamera>();
  game.Step(0.01);
  zoom.Play();
  EXPECT_EQ(Said(), "50 in 0.3 ");
}

TEST_F(CameraEffects, ShakeUntilTheyAreStopped) {
  auto& jolt = game.Add<InstantImpulseSource>("Jolt");
  auto& quake = game.Add<LoopingImpulseSource>("Quake");
  // Takes the strongest of six samples over 0.12 s, since one sample of a shake can be zero by
  // chance.
  const auto shaken = [&] {
    float most = 0;
    for (int i = 0; i < 6; ++i) {
      game.Step(0.02);
      most = std::max(most, Length(impulses->At({0, 0, 0}, 1)));
    }
    return most > 0;
  };
  jolt.Play();
  jolt.Play();
  EXPECT_TRUE(shaken());
  // One Stop has to end both impulses.
  jolt.Stop();
  EXPECT_FALSE(shaken());
  quake.Play();
  game.Run(10);
  EXPECT_TRUE(shaken());
  quake.Stop();
  EXPECT_FALSE(shaken());
  game.Run(1);
  EXPECT_FALSE(shaken());
}

TEST_F(CameraEffects, SetHowFarLayersAreDrawnOncePerTakeover) {
  game.Step(0.01);
  SceneObject& close = Instantiate(*assets->Find<SceneObject>("rig"));
  game.Step(0.01);
  EXPECT_EQ(camera.LayerDistances[0], 80);
  EXPECT_EQ(camera.LayerDistances[31], 5);
  // A value written by hand survives the next frame, which shows that the distances are applied at
  // the takeover and not again each frame.
  camera.LayerDistances[0] = 7;
  game.Step(0.01);
  EXPECT_EQ(camera.LayerDistances[0], 7);
  // This component has no distances assigned. When the run camera takes over again, layer 31 must
  // drop from 5 to 0.
  rig.Add<CullLayerDistances>();
  close.SetActive(false);
  game.Step(0.01);
  EXPECT_EQ(camera.LayerDistances[31], 0);
}

}  // namespace
