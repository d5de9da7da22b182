#pragma once

namespace Vantor::Tools {

// Draws into the run what the game knows of the road around the runner, each frame anew.
struct RunDrawing {
  inline static constinit bool Colliders = false;  // what physics has: ground white, obstacles red, gifts yellow
  inline static constinit bool Triggers = false;  // what detectors hear of: blue
  inline static constinit bool Lanes = false;  // where the runner's lane leads, and those beside it
  inline static constinit bool DrawnLanes = false;  // as the stretches have them, with the changes that they allow
  inline static constinit bool Surface =
      false;  // cells of ground, and the surface that a search finds under the runner
  inline static constinit bool PlannedSurface = false;  // the same by what the pieces of floor say
  inline static constinit bool Subvoxels = false;  // of which pieces the ground could be made
  inline static constinit bool GuardPlaces = false;  // green: free; grey: not looked at; orange: no; white: taken

  static bool IsOn() {
    return Colliders || Triggers || Lanes || DrawnLanes || Surface || PlannedSurface || Subvoxels || GuardPlaces;
  }
  static void Draw();
};

}  // namespace Vantor::Tools
