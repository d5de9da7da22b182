#pragma once
#include <memory>
#include <vector>

#include "game/track/building/surface_data_voxel_grid.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;

// Where one could stand on a stretch by what its pieces of floor say, whether or not they have colliders by now. Holes
// are air, and so is what lies across the road behind a bend.
SurfaceDataVoxelGrid PlannedSurface(const std::vector<std::shared_ptr<PartInstance>>& pieces, const SceneObject& root);

}  // namespace Ostrel::Nembra::RunnerMode
