// Sets the ground's grid up for a stretch of the road.
#include "engine/errors/errors.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

using Ground = TrackSegmentVoxelGridBuilder::Ground;

// `bounds` holds the pieces' positions; a negative z means that they begin before the stretch.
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
  // Only behind a straight stretch does the ground go on without a turn.
  const std::shared_ptr<TrackLayoutNode> parent = node.Parent();
  if (parent && parent->SegmentBlueprint && parent->SegmentShape == TrackSegmentShape::Straight) {
    parent->SegmentBlueprint->CollectPartsThatShouldBeInNextTerrainGrid(fromBefore, node, boundsBefore);
  }
  SetUpFor(node, Of(std::move(pieces), bounds), Of(std::move(fromBefore), boundsBefore),
           node.SegmentBlueprint->Template->VoxelGridOriginXOffset());
}

}  // namespace Ostrel::Nembra::RunnerMode
