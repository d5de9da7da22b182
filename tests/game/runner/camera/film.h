#pragma once
#include "engine/data/assets.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "runner/runner_world.h"

namespace Vantor {

// A run's camera, and the runner that it follows.
struct Film {
  explicit Film(RunnerWorld& world)
      : World(world), Eye(Instantiate(*assets->Find<SceneObject>("cameras/main_camera"))) {
    Camera = Instantiate(*assets->Find<SceneObject>("runner/camera/rig")).Find<RunnerPawnCamera>();
    Camera->Configure(world.runner(), world.motor());
  }
  // Measured along the ground, since the camera does not follow jumps.
  float DistanceToRunner() const {
    const Vec3 way = Eye.Position() - World.runner().Position();
    return Length({way.x, 0, way.z});
  }
  RunnerWorld& World;
  SceneObject& Eye;
  Ref<RunnerPawnCamera> Camera;
};

}  // namespace Vantor
