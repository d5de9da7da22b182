/*
 * Places ground pieces by filling cells of the segment's voxel grid and ordering whatever must
 * exist as an object. EnqueueLook first records the chosen look in the piece, because FillCells
 * reads it from there. A look with a VoxelTile then needs at most a collider object and a
 * decoration, while another look is ordered as a copy. Gutters choose their look themselves and
 * shift their bounds outwards.
 */
#include "game/track/parts/ground_part_template.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/themes/look_orders.h"

namespace Ostrel::Nembra::RunnerMode {

void GroundPartTemplate::Describe(TypeBuilder<GroundPartTemplate>& type) {
  type.Base<PartTemplate>()
      .Field("VoxelGridPositionOffset", &GroundPartTemplate::VoxelGridPositionOffset_)
      .Field("VoxelGridDimensions", &GroundPartTemplate::VoxelGridDimensions_)
      .Field("ForceOccupyVoxelGrid", &GroundPartTemplate::ForceOccupyVoxelGrid_)
      .Field("PseudoVoxelsData", &GroundPartTemplate::PseudoVoxelsData_);
}

// The selection must have a BaseObject, which is dereferenced without a check; GutterPartTemplate
// tests it before calling.
void GroundPartTemplate::EnqueueLook(PartInstance& part, TrackLayoutNode& node, const Style::StyleSelection& selection,
                                     LookInstantiationOrders& orders, TrackSegmentVoxelGridBuilder& voxels) const {
  const Style::IStyleSpecification& styles = node.SegmentBlueprint->GetStyle(part);
  part.SetSelectedAndLODObject(selection.BaseObject, selection.PartLODRepresentationObject);
  // Cells are filled for looks of both kinds, but the result matters only for a VoxelTile look.
  const bool takesDecoration = FillCells(part, styles.Style(0)->HasLookOffset(), voxels);
  if (!selection.BaseObject->Find<VoxelTile>()) {
    orders.push_back(std::make_unique<BasePartLookInstantiationOrder>(part, *node.Segment, selection, styles));
    return;
  }
  if (HasColliders() && !IsBesideTheRoad()) {
    SceneObject& anchor = world->Create(part.Name(), &part.AnchorRoot());
    anchor.SetLocalPose(part.LocalPosition(), part.LocalRotation());
    // No copied look will report its completion here, so it is done at once on the bare anchor.
    // The call is virtual, which is how a GapPartTemplate gets its obstacle.
    LookInstanceComplete(anchor, part, styles.ColliderCreators(0), *node.Segment);
  }
  if (selection.DecoObject && takesDecoration) {
    const LookPose pose{part.LocalPosition(), part.LocalRotation()};
    orders.push_back(std::make_unique<DecoLookInstantiationOrder>(selection.DecoObject, *node.Segment, pose));
  }
}

bool GroundPartTemplate::FillCells(const PartInstance& part, bool isMirrored,
                                   TrackSegmentVoxelGridBuilder& voxels) const {
  // A piece without cells has nothing to fill, and its decoration is welcome.
  if (!part.OccupiesVoxelGrid()) return true;
  const SceneObject& look = *part.SelectedObject();
  VoxelTile* const tile = look.Find<VoxelTile>();
  const bool isGutter = IsBesideTheRoad();
  try {
    // A true result from SetVoxelTileForPart rules out decoration on a floor, but a gutter takes
    // it either way.
    if (tile) return !voxels.SetVoxelTileForPart(part, tile) || isGutter;
    // A floor that is not forced does not even look for a PseudoVoxelTile, and so fills no cells.
    // A gutter looks for one without being forced. A forced piece goes on without one, and then
    // passes a null tile.
    const auto* pseudoTile = isGutter || ForceOccupyVoxelGrid_ ? look.Find<PseudoVoxelTile>() : nullptr;
    if (!pseudoTile && !ForceOccupyVoxelGrid_) return true;
    // Mirroring matters only for gutters; a floor asks for the unmirrored tile.
    const Ref<VoxelTile> below = pseudoTile ? pseudoTile->TileFor(isGutter && isMirrored) : nullptr;
    voxels.SetForceOccupyVoxelTileForPart(part, below, PseudoVoxelsData_);
    return true;
  } catch (const InvalidOperation& error) {  // another piece fills these cells; this piece still carries the runner
    const char* const text =
        tile ? "[PartTemplate] Unable to set voxel tile for {0} at local position {1} global "
               "position ${2} in {3}: {4}"
             : "[PartTemplate] Unable to force occupy voxel tile for {0} at position {1} in {3}: {4}";
    // The arguments are numbered, so the second text can leave out the global position {2}.
    LogWarning(Format(text, part.Name(), part.LocalPosition(), part.AnchorRoot().WorldPoint(part.LocalPosition()),
                      part.AnchorRoot().Name(), error.what()));
  }
  // Reached only after a conflict. The decoration is dropped, for gutters too, while EnqueueLook
  // still creates the colliders or orders the look.
  return false;
}

// Ceilings do not derive from GroundPartTemplate, so the two grid fields are described again under
// the same names.
void CeilingPartTemplate::Describe(TypeBuilder<CeilingPartTemplate>& type) {
  type.Base<PartTemplate>()
      .Field("VoxelGridPositionOffset", &CeilingPartTemplate::VoxelGridPositionOffset)
      .Field("VoxelGridDimensions", &CeilingPartTemplate::VoxelGridDimensions);
}

EnumNames<GutterPartTemplate::GutterVoxelSide> NamesOf(GutterPartTemplate::GutterVoxelSide) {
  using enum GutterPartTemplate::GutterVoxelSide;
  static constexpr std::pair<std::string_view, GutterPartTemplate::GutterVoxelSide> names[] = {
      {"None", None}, {"Left", Left}, {"Right", Right}};
  return names;
}

void GutterPartTemplate::Describe(TypeBuilder<GutterPartTemplate>& type) {
  type.Base<GroundPartTemplate>().Field("VoxelSide", &GutterPartTemplate::VoxelSide_);
}

AABBExtents GutterPartTemplate::GetGridSpaceAABBExtents(Vec3 partPosition) const {
  // Half the gutter's width, by which the centre moves away from the road: to smaller x on the
  // left, to larger x on the right. With None it stays.
  const float halfGutter = VoxelMetrics::SpaceGutterOccupiesInVoxelInMeters.x / 2;
  if (VoxelSide_ == GutterVoxelSide::Left) partPosition.x -= halfGutter;
  if (VoxelSide_ == GutterVoxelSide::Right) partPosition.x += halfGutter;
  return GroundPartTemplate::GetGridSpaceAABBExtents(partPosition);
}

void GutterPartTemplate::EnqueuePartLookInstantiationOrder(PartInstance& part, TrackLayoutNode& node,
                                                           IRandomNumberGenerator& rng, LookInstantiationOrders& orders,
                                                           TrackSegmentVoxelGridBuilder& voxels) const {
  const Style::StyleSelection selection = node.SegmentBlueprint->GetStyle(part).Style(0)->Select(rng);
  // If the style selects nothing, the piece gets no look and also fills no cells.
  if (selection.BaseObject) EnqueueLook(part, node, selection, orders, voxels);
}

}  // namespace Ostrel::Nembra::RunnerMode
