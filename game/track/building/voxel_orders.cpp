/*
 * Turns the planned grid of a stretch into orders for its looks and fills the segment's own grid
 * alongside. Depending on the tile's parts, a cell gets a baked model with curbs, or a model for
 * each open side. Cells with corner pieces also go into a second list, whose entries CreateVoxel
 * expands into one order per piece. Such an order records its piece in the segment's grid when it
 * is carried out, so the cell must have an entry there by then.
 */
#include "game/track/building/voxel_orders.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- corner pieces ----

SceneObject& SubvoxelInstantiationOrder::Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) {
  SceneObject& piece = BakedVoxelLookInstantiationOrder::Make(pools, segment, orders);
  // Needs an entry for the cell, which CreateVoxel makes sure of before it queues this order.
  segment.VoxelGrid->Find(cell_)->SubvoxelGameObjects.emplace_back(&piece);
  return piece;
}

static Voxel VoxelOf(const TrackVoxelBlueprint& blueprint) {
  return {blueprint.Tile, blueprint.GridElement, blueprint.Position, {}};
}

void ExpoVoxelCreationOrder::CreateVoxel(LookInstantiationOrders& orders, const SceneObject* overrideParent) const {
  if (!Segment) return;
  // The parent's rotation as seen from the segment. With both turned about the same axis, the
  // segment by 30° and the parent by 90°, this gives 60°.
  const Quat turn =
      overrideParent ? glm::inverse(Segment->Owner().Rotation()) * overrideParent->Rotation() : NoRotation;
  VoxelBlueprint.EachShownPiece([&](const SubVoxelTile::Tile& piece, VoxelCorners corner, Coordinates) {
    // The planner adds no entry for ignored pieces of baked tiles, yet still orders their corners.
    // An existing entry must stay, since it may already list pieces.
    if (!Segment->VoxelGrid->Find(VoxelCoordinates)) Segment->VoxelGrid->Set(VoxelCoordinates, VoxelOf(VoxelBlueprint));
    // The corner's offset and the piece's own angles turn alike, so the pieces swing around the
    // cell's middle as one body, while the cell itself stays in place.
    const LookPose pose{VoxelBlueprint.Position + VoxelMetrics::MiddleFromPivot +
                            turn * VoxelMetrics::GetLocalPositionOffsetForVoxelCorner(corner),
                        turn * Euler(piece.RotationAngles)};
    orders.push_back(std::make_unique<SubvoxelInstantiationOrder>(piece.Template, *Segment, pose,
                                                                  VoxelBlueprint.GridElement.get(), VoxelCoordinates));
  });
}

// ---- whole cells ----

static bool Widens(const TrackLayoutNode& node) {
  const TrackBlueprintTemplate& stretch = *node.SegmentBlueprint->Template;
  return stretch.StartingLaneCount() < stretch.EndingLaneCount();
}

// A model for the whole cell, unless it is enclosed on all sides, and curbs. Returns false if the model is missing.
static bool PlanBakedLooks(const TrackVoxelBlueprint& blueprint, TrackSegment& segment,
                           LookInstantiationOrders& orders) {
  const VoxelPartsSO& parts = *blueprint.Tile->VoxelParts;
  PartInstance* const piece = blueprint.GridElement.get();
  std::vector<LookTemplate> looks;
  // The two skipped codes need no model, but curbs may still follow: all six neighbours can be
  // filled while a cell beyond an edge is empty.
  if (const int code = blueprint.AdjacencyHashCodeMajorAxisOnly; code != 0 && code != TrackVoxelBlueprint::Enclosed) {
    looks.push_back(parts.VoxelsScriptableObject->GetBakedConfigurationByHashCode(code));
    if (!looks[0]) {
      LogError(Format("GetBakedConfigurationByHashCode failed with BakedMeshesAdjacencyHashCode={0}", code));
      return false;
    }
  }
  const auto curbs = parts.GetCurbsByGrid(blueprint.AdjacencyHashCode, piece && piece->Template().IsBesideTheRoad());
  looks.insert(looks.end(), curbs.begin(), curbs.end());
  const LookPose pose{.Position = blueprint.Position + VoxelMetrics::MiddleFromPivot};
  for (const LookTemplate& look : looks) {
    orders.push_back(std::make_unique<BakedVoxelLookInstantiationOrder>(look, segment, pose, piece));
  }
  return true;
}

// A model for each open side.
static void PlanSides(const TrackLayoutNode& node, Coordinates cell, const TrackVoxelBlueprint& blueprint,
                      TrackSegment& segment, LookInstantiationOrders& orders) {
  PartInstance* const piece = blueprint.GridElement.get();
  // The last row of a bend or fork borders on road that leads to the side, so it has no open sides.
  if (piece && piece->IsOnLastRow() && node.SegmentShape != TrackSegmentShape::Straight) return;
  // Cells of the stretch before were drawn with it. Only their far side may be open now.
  const bool wasShown = piece && piece->IsCopy();
  // CollectLooks skips sides whose flag is set, so setting these three leaves only Far to the real
  // code. A copied cell with no closed side thus gets models for Far alone.
  const int shown = wasShown ? TrackVoxelBlueprint::Near | TrackVoxelBlueprint::Left | TrackVoxelBlueprint::Right : 0;
  std::vector<VoxelPartsSO::Look> looks;
  // The variant follows from the id and the place alone, so equal layouts get equal models.
  // Stretch 4 with X = 2 and Z = 1 gives 4 + 6 + 5 = 15. Y has no part in it, so all cells of a
  // column begin with the same number.
  blueprint.Tile->VoxelParts->CollectLooks({.AdjacencyHashCode = blueprint.AdjacencyHashCodeMajorAxisOnly | shown,
                                            .IsLowest = cell.Y == 0,
                                            .HasRims = blueprint.Tile->HasRims,
                                            .Variant = static_cast<unsigned>(node.Id + 3 * cell.X + 5 * cell.Z)},
                                           looks);
  // Gutters fill only the half of their cell that is nearer to the road. Where the road widens, their walls are in
  // sight and must stand in that half.
  Vec3 inwards{0};
  if (piece && piece->Template().IsBesideTheRoad() && Widens(node)) {
    // The sign is opposite to that of the piece's x: a gutter at x = -3 moves right by half a
    // lane, one at x = 3 moves left.
    inwards.x = std::copysign(VoxelMetrics::LaneWidth / 2, -piece->LocalPosition().x);
  }
  for (const auto& [look, place] : looks) {
    const LookPose pose{.Position = blueprint.Position + place + inwards};
    orders.push_back(
        std::make_unique<BakedVoxelLookInstantiationOrder>(look, segment, pose, wasShown ? nullptr : piece));
  }
}

// Both the result and the mark on the last entry look at the whole of `voxels`, so the list must
// come in empty.
bool ExpoSubvoxelInstantiationOrderPlanner::PlanInstantiationOrdersFor(const TrackLayoutNode& node,
                                                                       TrackSegment& segment,
                                                                       LookInstantiationOrders& orders,
                                                                       std::vector<ExpoVoxelCreationOrder>& voxels) {
  segment.VoxelGrid = std::make_shared<Grid3D<Voxel>>(node.VoxelBlueprintGrid->Dimensions());
  for (const auto& [cell, blueprint] : *node.VoxelBlueprintGrid) {
    if (blueprint.Occupied()) PlanInstantiationOrdersFor(node, cell, blueprint, segment, orders, voxels);
  }
  if (voxels.empty()) return true;
  voxels.back().LastOrderForSegment = true;
  return false;
}

// With baked parts, a cell of the last row gets only its grid entry, an ignored one only its
// corner pieces, and one whose model is missing nothing at all. With sides or no parts, an ignored
// cell gets nothing.
void ExpoSubvoxelInstantiationOrderPlanner::PlanInstantiationOrdersFor(const TrackLayoutNode& node, Coordinates cell,
                                                                       const TrackVoxelBlueprint& blueprint,
                                                                       TrackSegment& segment,
                                                                       LookInstantiationOrders& orders,
                                                                       std::vector<ExpoVoxelCreationOrder>& voxels) {
  const PartInstance* const piece = blueprint.GridElement.get();
  const bool isIgnored = piece && piece->ShouldBeIgnored();
  const auto addVoxel = [&] { segment.VoxelGrid->Set(cell, VoxelOf(blueprint)); };
  const auto orderCorners = [&] {
    if (std::ranges::any_of(blueprint.SubvoxelTiles, std::identity())) voxels.push_back({&segment, cell, blueprint});
  };
  const Ref<VoxelPartsSO>& parts = blueprint.Tile->VoxelParts;
  if (parts && parts->VoxelsScriptableObject) {
    // The next stretch draws the last row, because only that one knows what borders on it.
    if (piece && piece->IsOnLastRow()) return addVoxel();
    if (!isIgnored) {
      if (!PlanBakedLooks(blueprint, segment, orders)) return;
      addVoxel();
    }
    return orderCorners();
  }
  if (isIgnored) return;
  addVoxel();
  orderCorners();
  if (parts) PlanSides(node, cell, blueprint, segment, orders);
}

std::string ExpoSubvoxelInstantiationOrderPlanner::LogGrid(const Grid3D<bool>& gridWithBorder, Coordinates cell) {
  std::string text = " grid=\n";
  for (const int x : {-1, 0, 1}) {
    for (const int y : {-1, 0, 1}) {
      for (const int z : {-1, 0, 1}) {
        // The border shifts indices by one: for cell (0, 0, 0), x = -1 reads index 0 and x = 1
        // reads index 2.
        const bool isFilled = gridWithBorder[cell + Coordinates{x + 1, y + 1, z + 1}];
        text += Format("(x={0}, y={1}, z={2} {3}) ", x, y, z, isFilled);
      }
    }
  }
  return text;
}

}  // namespace Ostrel::Nembra::RunnerMode
