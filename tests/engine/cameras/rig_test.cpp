/*
 * Places virtual cameras in a small scene, steps the game and checks where the real camera ends
 * up. The director beside the real camera picks the virtual camera of the highest priority and
 * blends towards it, so the tests read the pose of the lens after a step, not that of the virtual
 * cameras. The fixture sets a linear blend of one second, which makes the halfway values easy to
 * tell. Stages and listeners are added to a virtual camera and show in the lens in the same way.
 */
#include <gtest/gtest.h>

#include "engine/cameras/camera_rig.h"
#include "engine/cameras/camera_stages.h"
#include "engine/cameras/impulses.h"
#include "engine/cameras/target_group.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/camera.h"
#include "engine/scenes/scenes.h"

namespace engine {
namespace {

struct ARig : testing::Test {
  ARig() {
    lens.Add<Camera>();
    director = &lens.Add<CameraDirector>();
    director->DefaultBlend = {.Style = BlendStyle::Linear, .Seconds = 1, .Custom = {}};
  }
  VirtualCamera& Point(const std::string& name, Vec3 place, int priority) {
    SceneObject& o = game.Create(name);
    o.SetPosition(place);
    return o.Add<VirtualCamera>([&](VirtualCamera& c) { c.Priority = priority; });
  }
  // Declared before lens, which is created from it.
  TestGame game;
  SceneObject& lens = game.Create("Camera");
  CameraDirector* director;
};

TEST_F(ARig, ShowsTheHighestPriorityAndBlendsToTheNext) {
  VirtualCamera& low = Point("Low", {0, 0, 0}, 1);
  low.FieldOfView = 40;
  game.Step(0.1);
  EXPECT_EQ(director->Live(), &low);
  EXPECT_EQ(lens.Find<Camera>()->FieldOfView, 40);
  VirtualCamera& high = Point("High", {0, 10, 0}, 2);
  // Half of the blend: 5 lies between the heights 0 and 10, and a field of view of 50 between 40
  // and the 60 that the second camera has unset.
  game.Step(0.5);
  EXPECT_NEAR(lens.Position().y, 5, 1e-4);
  EXPECT_NEAR(lens.Find<Camera>()->FieldOfView, 50, 1e-4);
  EXPECT_TRUE(director->IsLive(low) && director->IsLive(high));
  high.Owner().SetActive(false);  // cameras change in the middle of a blend, without a jump
  game.Step(0.01);
  // The way back starts from the mixed pose at 5, not from 10, and 0.01 seconds move it only a
  // little.
  EXPECT_NEAR(lens.Position().y, 5, 0.2);
  // 1.5 seconds, longer than the blend, after which the camera left behind is no longer live.
  game.Frames(3, 0.5);
  EXPECT_NEAR(lens.Position().y, 0, 1e-4);
  EXPECT_FALSE(director->IsLive(high));
  director->DefaultBlend.Style = BlendStyle::Cut;
  high.Owner().SetActive(true);
  game.Step(0.01);
  EXPECT_NEAR(lens.Position().y, 10, 1e-4);
}

TEST_F(ARig, KeepsARunnerWhoPassesTheCameraInViewWhileItBlends) {
  SceneObject& runner = game.Create("Runner");
  runner.SetPosition({0, 0, -1});
  VirtualCamera& aside = Point("Aside", {-1.5f, 1, 0}, 1);
  aside.LookAt = &runner;
  // Makes the first camera live before the second appears, so that there is something to blend
  // from.
  game.Step(0.1);
  director->KeepsInView = &runner;
  VirtualCamera& behind = Point("Behind", {0, 3, -8}, 2);  // looks along the road
  // Ten steps of 0.05 seconds cover the first half of the blend, while the runner goes from behind
  // the first camera to well ahead of it.
  for (float z = -1; z < 4; z += 0.5f) {
    runner.SetPosition({0, 0, z});
    behind.Owner().SetPosition({0, 3, z - 8});
    game.Step(0.05);
    EXPECT_LT(Angle(lens.Forward(), runner.Position() - lens.Position()), 15) << z;
  }
}

TEST_F(ARig, DoesNotFlyFromASceneThatIsGone) {
  assets->AddText("scenes/cave", R"({"type": "Scene", "roots": [{"name": "Deep", "position": [0, -50, 0],
    "components": [{"type": "VirtualCamera", "Priority": 5}]}]})");
  Point("Hill", {0, 9, 0}, 1);
  scenes->LoadAdditively("cave");
  // 2.5 seconds leave room for the scene to load and for the whole blend down to -50.
  game.Frames(5, 0.5);
  ASSERT_NEAR(lens.Position().y, -50, 1e-4);
  scenes->Unload("cave");
  game.Frames(3);
  // Hill is the only camera left, and the lens must stand at its height instead of still rising
  // from -50.
  EXPECT_NEAR(lens.Position().y, 9, 1e-4);
}

TEST_F(ARig, FramesTheRunnerAndCatchesUpSoftly) {
  SceneObject& runner = game.Create("Runner");
  VirtualCamera& camera = Point("Run", {0, 0, 0}, 1);
  camera.Owner().SetRotation(Euler({12, 0, 0}));
  camera.Follow = &runner;
  auto body = std::make_unique<FramingBody>();
  body->TrackedOffset = {0, 2.95f, 0};
  body->Distance = 7.463f;
  body->Damping = {0.5f, 0, 0};
  camera.Stages.push_back(std::move(body));
  game.Step(0.1);
  // Tilted down by 12 degrees, the camera stands 7.463 * sin 12 = 1.55 above the tracked point at
  // 2.95 and 7.463 * cos 12 = 7.3 behind it.
  EXPECT_TRUE(Distance(lens.Position(), {0, 4.5f, -7.3f}) < 0.01f);
  runner.SetPosition({1, 0, 100});
  game.Step(0.1);
  // Without damping along z the camera follows at once: 100 - 7.3 = 92.7. Sideways, 0.6 fits a
  // damping time after which a hundredth of the gap is left: 1 - 0.01^(0.1 / 0.5) = 0.6.
  EXPECT_NEAR(lens.Position().z, 92.7f, 0.01);
  EXPECT_NEAR(lens.Position().x, 0.6f, 0.05);
  game.Step(0);  // a pause, in which nothing moves
  EXPECT_NEAR(lens.Position().x, 0.6f, 0.05);
  game.Frames(60);
  EXPECT_NEAR(lens.Position().x, 1, 0.001);
}

TEST_F(ARig, MovesBackUntilAWholeGroupIsInThePicture) {
  SceneObject &left = game.Create("Left"), &right = game.Create("Right"), &middle = game.Create("Middle");
  left.SetPosition({-4, 0, 50});
  right.SetPosition({4, 0, 50});
  // The weights 1 and 3 put the middle at (-4 * 1 + 4 * 3) / 4 = 2. The radius of 1 widens the
  // group to x from -5 to 5.
  middle.Add<TargetGroup>().Members = {{&left, 1, 1}, {&right, 3, 1}};
  VirtualCamera& camera = Point("Map", {0, 0, 0}, 1);
  camera.Follow = &middle;
  auto body = std::make_unique<FramingBody>();
  body->FitGroup = 0.9f;
  camera.Stages.push_back(std::move(body));
  game.Step(0.1);
  EXPECT_NEAR(middle.Position().x, 2, 1e-4);
  const View view = lens.Find<Camera>()->View();
  // Seen from the middle at x = 2, the left edge is 7 away and the right one 3, so the left one
  // decides the distance. Filling 0.9 of the picture puts it near 0.05.
  EXPECT_GT(view.ViewportPoint({-5, 0, 50}).x, 0);
  EXPECT_LT(view.ViewportPoint({-5, 0, 50}).x, 0.1f);
  EXPECT_LT(view.ViewportPoint({5, 0, 50}).x, 1);
}

TEST_F(ARig, APictureMovedAsideIsTouchedWhereItIsSeen) {
  lens.Find<Camera>()->Middle = {0.3f, 0.5f};
  const View view = lens.Find<Camera>()->View();
  EXPECT_NEAR(view.ViewportPoint({0, 0, 10}).x, 0.3f, 1e-4);
  const Vec3 place(2, 1, 10);
  // The way back from picture to world must reckon with the moved middle too, or a touch would
  // land beside what is seen.
  EXPECT_NEAR(Distance(view.WorldPoint(view.ViewportPoint(place)), place), 0, 1e-3);
}

TEST_F(ARig, RidesOnAPathBesideTheRunner) {
  auto& path = game.Create("Path").Add<DollyPath>();
  path.Points = {{0, 2, 0}, {0, 2, 10}, {0, 2, 20}};
  SceneObject& runner = game.Create("Runner");
  VirtualCamera& camera = Point("Dolly", {0, 0, 0}, 1);
  auto body = std::make_unique<DollyBody>();
  // Stays valid after the move below, which hands over the pointer but leaves the object in its
  // place.
  DollyBody& dolly = *body;
  dolly.Path = &path;
  dolly.Units = PathUnits::Normalized;
  dolly.Position = 0.25f;
  camera.Stages.push_back(std::move(body));
  camera.LookAt = &runner;
  game.Step(0.1);
  EXPECT_NEAR(path.Length(), 20, 0.01);
  // A quarter of the path's length of 20.
  EXPECT_NEAR(lens.Position().z, 5, 0.1);
  EXPECT_LT(lens.Forward().z, 0);  // looks back at the runner
  dolly.AutoDolly = true;
  dolly.Units = PathUnits::Distance;
  dolly.AutoDollyOffset = -3;
  camera.Follow = &runner;
  runner.SetPosition({4, 0, 15});
  game.Step(0.1);
  // The point of the path nearest to the runner lies at 15, and the offset of -3 takes it to 12.
  EXPECT_NEAR(dolly.Position, 12, 0.1);
}

TEST_F(ARig, FeelsImpulsesUntilTheyAreCancelled) {
  VirtualCamera& camera = Point("Run", {0, 0, 0}, 1);
  auto& listener = camera.Owner().Add<ImpulseListener>();
  // The camera rests at the origin, so its distance from there is the shake. The greatest of ten
  // steps counts, since a shake also passes through zero.
  const auto trembles = [&] {
    float most = 0;
    for (int i = 0; i < 10; ++i) {
      game.Step(0.01);
      most = std::max(most, Length(lens.Position()));
    }
    return most > 0.05f;
  };
  EXPECT_FALSE(trembles());
  // Sustained for 60 seconds, far longer than the checks below take, so silence there comes from
  // the listener or from the cancelling.
  const auto jolt = impulses->Create({.SustainTime = 60}, {0, 0, 0}, {0, -1, 0});
  EXPECT_TRUE(trembles());
  listener.Gain = 0;
  EXPECT_FALSE(trembles());
  listener.Gain = 1;
  // The bits of the listener must meet those of the impulse, which by default answers to 1 but not
  // to 2.
  listener.Channels = 2;
  EXPECT_FALSE(trembles());
  listener.Channels = 1;
  EXPECT_TRUE(trembles());
  jolt->Cancel(impulses->CurrentTime(), true);
  EXPECT_FALSE(trembles());
}

}  // namespace
}  // namespace engine
