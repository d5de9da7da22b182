/*
 * Turns a corner flag into that corner's offset by looking it up in WindingOrder; a flag without
 * an entry throws.
 */
#include "game/track/building/voxel_metrics.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "game/track/building/sub_voxel_tile.h"

namespace Ostrel::Nembra::RunnerMode {

Vec3 VoxelMetrics::GetLocalPositionOffsetForVoxelCorner(VoxelCorners corner) {
  const auto found = std::ranges::find(WindingOrder, corner, [](const auto& entry) { return entry.first; });
  if (found == WindingOrder.end()) throw InvalidArgument("Corner must be a single corner flag", "corner");
  const Coordinates side = found->second;
  // A side of -1 gives minus HalfSubvoxelSize on its axis.
  return Vec3(side.X, side.Y, side.Z) * HalfSubvoxelSize;
}

}  // namespace Ostrel::Nembra::RunnerMode
