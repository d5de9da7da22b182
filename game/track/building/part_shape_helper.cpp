/*
 * Converts the position and size of a piece into a box of cells, with a slope for floors. Boxes
 * are half-open: max lies one cell past the last one on each axis. GetVoxelFittedShape combines
 * the other methods and moves the box so that it counts from the given origin.
 */
#include "game/track/building/part_shape_helper.h"

#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/surface_part_template.h"

namespace Ostrel::Nembra::RunnerMode {

void PartShapeHelper::GetMinMax(Vec3 partLocalPosition, Coordinates partPositionOffset, GridDimensions partDimensions,
                                Coordinates& min, Coordinates& max) {
  // The position of a piece is the top of it.
  if (partDimensions.Height >= 2) {
    // Goes down from the top cell to the lowest one: a piece 3 cells high moves down by 2, one of
    // a single cell not at all.
    partLocalPosition.y -= VoxelMetrics::SurfaceVoxelSizeInMeters.y * static_cast<float>(partDimensions.Height - 1);
  }
  min = VoxelGridHelper::GetSizeInGrid(partLocalPosition) + partPositionOffset;
  max = min + partDimensions.ToVector3Int();
}

void PartShapeHelper::GetVoxelGridDimensions(const PartInstance& part, Coordinates& min, Coordinates& max) {
  const auto [offset, dimensions] = part.GetPartVoxelGridData();
  GetMinMax(part.LocalPosition(), offset, dimensions, min, max);
}

float PartShapeHelper::GetPartSlope(const PartInstance& part, int partHeightCells, int partLengthCells) {
  const auto* const floor = dynamic_cast<const SurfacePartTemplate*>(&part.Template());
  // A floor that rises 2 cells over 8 with the sign -1 gives -0.25. For floors, the length must
  // not be 0.
  return floor ? floor->SlopeSign() * static_cast<float>(partHeightCells) / static_cast<float>(partLengthCells) : 0;
}

VoxelFittedShape PartShapeHelper::GetVoxelFittedShape(const PartInstance& part, Coordinates gridOrigin) {
  Coordinates min, max;
  GetVoxelGridDimensions(part, min, max);
  const Coordinates size = max - min;
  return {min - gridOrigin, size, GetPartSlope(part, size.Y, size.Z)};
}

}  // namespace Ostrel::Nembra::RunnerMode
