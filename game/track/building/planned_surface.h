#pragma once
#include <memory>
#include <vector>

#include "game/track/building/surface_data_voxel_grid.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;

// The surface of a stretch as its pieces of floor define it, so it is known before they have colliders. Holes are air,
// and so is anything across the road behind a bend.
SurfaceDataVoxelGrid PlannedSurface(const std::vector<std::shared_ptr<PartInstance>>& pieces, const SceneObject& root);

}  // namespace Ostrel::Nembra::RunnerMode
