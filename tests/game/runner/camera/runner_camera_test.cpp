#include <gtest/gtest.h>

#include "engine/cameras/camera_rig.h"
#include "game/runner/camera/runner_camera_controller.h"
#include "track/building/steady_runner.h"

namespace Vantor {
namespace {

// The camera of a run behind somebody who runs.
struct Film {
  explicit Film(RunnerWorld& world)
      : World(world), Eye(Instantiate(*assets->Find<SceneObject>("cameras/main_camera"))) {
    Camera = Instantiate(*assets->Find<SceneObject>("runner/camera/rig")).Find<RunnerPawnCamera>();
    Camera->Configure(world.runner(), world.motor());
  }
  // Along the ground: a jump leaves the camera where it is.
  float DistanceToRunner() const {
    const Vec3 way = Eye.Position() - World.runner().Position();
    return Length({way.x, 0, way.z});
  }
  RunnerWorld& World;
  SceneObject& Eye;
  Ref<RunnerPawnCamera> Camera;
};

TEST(RunnerCamera, IsCalmOverThreeKilometres) {
  BuiltRoad road;
  SteadyRunner runner(road);
  Film film(road.World);
  runner.Frame();

  Vec3 view = film.Eye.Forward();
  float turningSpeed = 0, distance = film.DistanceToRunner();  // degrees a second, metres
  float worstJolt = 0, worstStep = 0;
  while (road.World.motor().TotalXZDistanceMoved() < 3000) {
    runner.Frame();
    const float turned = Distance(std::exchange(view, film.Eye.Forward()), film.Eye.Forward()) * ToDegrees * 60;
    worstJolt = std::max(worstJolt, std::abs(std::exchange(turningSpeed, turned) - turned));
    const float now = film.DistanceToRunner();
    worstStep = std::max(worstStep, std::abs(std::exchange(distance, now) - now));
  }
  EXPECT_LE(worstJolt, 10);
  EXPECT_LE(worstStep, 0.1f);
  EXPECT_GT(worstJolt, 1) << "nobody turned";
}

}  // namespace
}  // namespace Vantor
