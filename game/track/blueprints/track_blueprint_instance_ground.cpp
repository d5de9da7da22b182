// The parts of a stretch that its ground is built from, and those that reach into the next stretch.
#include <algorithm>
#include <optional>

#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/planned_surface.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

using VoxelMetrics::SurfaceVoxelSizeInMeters;

static void Encapsulate(std::optional<Bounds>& bounds, Vec3 point) {
  // The box starts at the first point, so it encloses the given points alone and not also the
  // centre of a default Bounds.
  if (!bounds) bounds = Bounds{.Centre = point};
  bounds->Encapsulate(point);
}

const std::shared_ptr<const PlannedSurface>& TrackBlueprintInstance::PopulateVoxelGridData() {
  // Built on the first call; later calls hand back the same surface for as long as surface_ is
  // set.
  if (!surface_) surface_ = std::make_shared<PlannedSurface>(partInstances_);
  return surface_;
}

void TrackBlueprintInstance::CollectPartsThatShouldBeInTerrainGrid(std::vector<std::shared_ptr<PartInstance>>& parts,
                                                                   Bounds& bounds) const {
  std::optional<Bounds> all;
  for (const auto& part : partInstances_) {
    if (!part->OccupiesVoxelGrid()) continue;
    parts.push_back(part);
    // Runners run on the top of a piece's lowest cells, so the height of that top counts.
    const auto [offset, size] = part->GetPartVoxelGridData();
    // A piece four cells high with offset.Y 1 gives 4 - 1 - 1 = 2, so its point lies two voxel
    // heights below its position. A piece less than two cells high counts at its position itself.
    const int below = size.Height < 2 ? 0 : size.Height - 1 - offset.Y;
    Encapsulate(all, part->LocalPosition() - Up * (SurfaceVoxelSizeInMeters.y * static_cast<float>(below)));
  }
  bounds = all.value_or(Bounds{});
}

void TrackBlueprintInstance::CollectPartsThatShouldBeInNextTerrainGrid(
    std::vector<std::shared_ptr<PartInstance>>& parts, const TrackLayoutNode& forNode, Bounds& bounds) const {
  std::optional<Bounds> all;
  const float end = Template->TrackLanes().EndingNodePosition.z;
  float overhang = 0;
  for (const auto& part : partInstances_) {
    if (!part->OccupiesVoxelGrid() || !(part->IsOnLastRow() || part->IsOnPenultimateRow())) continue;
    const Vec3 inWorld = blueprintRoot_->WorldPoint(part->LocalPosition());
    // Moves the world point into the frame of forNode: the node's position is taken off first,
    // then its rotation is undone.
    const Vec3 position = inverse(forNode.Rotation) * (inWorld - forNode.Position);
    Encapsulate(all, position);
    const int cells = part->GetPartVoxelGridData().VoxelGridPositionOffset.Z;
    const float start = part->LocalPosition().z + SurfaceVoxelSizeInMeters.z * static_cast<float>(cells);
    // Keeps the furthest reach back from the end of this stretch. With the end at 30 and a piece
    // starting at 27 it is 3, so the box starts at z = -3; pieces that start beyond the end leave
    // it at 0.
    overhang = std::max(overhang, end - start);
    // The copy is located against the root of forNode's blueprint, so both must exist as soon as
    // one piece qualifies.
    parts.push_back(part->MakeCopyWithNewLocation(
        position, part->LocalRotation(), *forNode.SegmentBlueprint->BlueprintRoot(), part->IsOnPenultimateRow()));
  }
  const Bounds pieces = all.value_or(Bounds{});
  bounds = Bounds::Between({pieces.Min().x, pieces.Min().y, -overhang}, pieces.Max());
}

}  // namespace Ostrel::Nembra::RunnerMode
