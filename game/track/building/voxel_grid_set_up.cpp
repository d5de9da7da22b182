#include "engine/errors/errors.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

using Ground = TrackSegmentVoxelGridBuilder::Ground;

// The bounds are those of the pieces' own places. What reaches over from before begins at a negative z.
Ground Of(std::vector<std::shared_ptr<PartInstance>> pieces, const Bounds& bounds) {
  const Vec3 min = bounds.Min();
  return {std::move(pieces), min.x, bounds.Max().x, min.y, std::max(-min.z, 0.0f)};
}

}  // namespace

void TrackSegmentVoxelGridBuilder::SetUpFor(TrackLayoutNode& node) {
  if (!node.SegmentBlueprint) {
    throw InvalidArgument(
        "Provided node did not have a SegmentBlueprint assigned to it. Please assign one to its SegmentBlueprint "
        "field.",
        "node");
  }
  std::vector<std::shared_ptr<PartInstance>> pieces, fromBefore;
  Bounds bounds, boundsBefore;
  node.SegmentBlueprint->CollectPartsThatShouldBeInTerrainGrid(pieces, bounds);
  // Only a straight stretch ends where the ground of the next one begins.
  const std::shared_ptr<TrackLayoutNode> parent = node.Parent();
  if (parent && parent->SegmentBlueprint && parent->SegmentShape == TrackSegmentShape::Straight) {
    parent->SegmentBlueprint->CollectPartsThatShouldBeInNextTerrainGrid(fromBefore, node, boundsBefore);
  }
  SetUpFor(node, Of(std::move(pieces), bounds), Of(std::move(fromBefore), boundsBefore),
           node.SegmentBlueprint->Template->VoxelGridOriginXOffset());
}

}  // namespace Ostrel::Nembra::RunnerMode
