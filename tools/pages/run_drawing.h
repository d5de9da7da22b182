#pragma once
#include "game/runner/runner_pawn_extension.h"
#include "game/track/building/surface_voxel_grids.h"

namespace Vantor::Tools {

// Draws the game's data about the road around the runner, in each frame.
struct RunDrawing {
  inline static constinit bool Colliders = false;  // colliders of physics: ground white, obstacles red, gifts yellow
  inline static constinit bool Triggers = false;  // triggers, in blue
  inline static constinit bool Lanes = false;  // the runner's lane ahead, and the changes of lane that it allows
  inline static constinit bool DrawnLanes = false;  // lanes of the stretches, and the changes of lane that they allow
  inline static constinit bool Surface = false;  // filled cells of ground, and the surface found by searching them
  inline static constinit bool PlannedSurface = false;  // the surface that the pieces of floor describe
  inline static constinit bool Subvoxels = false;  // pieces that the ground can be made of
  inline static constinit bool GuardPlaces = false;  // green: free; grey: not checked; orange: unsuitable; white: taken

  static bool IsOn() {
    return Colliders || Triggers || Lanes || DrawnLanes || Surface || PlannedSurface || Subvoxels || GuardPlaces;
  }
  static void Draw();
};

ColliderShapeDrivenSurfaceVoxelGrid SurfaceAround(const RunnerPawnExtension& runner);

}  // namespace Vantor::Tools
