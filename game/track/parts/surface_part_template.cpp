/*
 * Splits long floor pieces, adds divider styles, orders the looks of floors and dividers, and
 * equips finished looks. A piece that moves the runner is told apart by its data:
 * CreatePartInstance stores the traits in the instance, and TraitsOf reads them back, first for
 * the direction mark and later for the handler on the look. A part's style has to be known before
 * its look is ordered, because the order draws its object from that style. Looks are ordered first
 * and completed later, so what both steps need travels in the PartInstance.
 */
#include "game/track/parts/surface_part_template.h"

#include "framework/objects/own_or_new.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/auto_movement_action_handler.h"
#include "game/track/parts/auto_movement_style.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/themes/look_orders.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

// Null means that the part carries no movement data, which is the normal case for plain floor. The
// result points into the part's own data, so don't keep it longer than the part.
const AutoMovementActionTraits* TraitsOf(const PartInstance& part) {
  const auto* data = part.InitData.GetPartSpecificInitDataAs<AutoMovementPartInitializationData>();
  return data ? &data->Traits : nullptr;
}

// Makes a new object on each call, so instances whose traits were drawn at random don't share
// them.
std::shared_ptr<const AutoMovementPartInitializationData> WithTraits(const AutoMovementActionTraits& traits) {
  auto data = std::make_shared<AutoMovementPartInitializationData>();
  data->Traits = traits;
  return data;
}

}  // namespace

void SurfacePartTemplate::Describe(TypeBuilder<SurfacePartTemplate>& type) {
  type.Base<GroundPartTemplate>()
      .Field("OneCell", &SurfacePartTemplate::OneCell_)
      .Field("SlopeSign", &SurfacePartTemplate::SlopeSign_);
}

void SurfacePartTemplate::CheckContent(const Reader& reader) const {
  if (!EditorVisualReference_) reader.Inside("EditorVisualReference").Complain("without it a missing style is a hole");
  if (!HasColliders()) reader.Inside("CollidersCreators").Complain("nobody can stand on it");
}

// Each cell starts as a copy of the placed piece, then gets its own template, position and row
// flags. With a depth of 3 on the last row, cells 0, 1 and 2 lie 0, 1 and 2 voxel lengths ahead;
// cell 2 is on the last row and cell 1 on the penultimate one. Without a OneCell_ template the
// piece comes back whole.
std::vector<PartInitializationData> SurfacePartTemplate::LayInCells(const PartInitializationData& placed) const {
  if (!OneCell_) return {placed};
  const int last = VoxelGridDimensions_.Depth - 1;
  std::vector<PartInitializationData> cells(last + 1, placed);
  for (int i = 0; i <= last; ++i) {
    const Vec3 ahead = Forward * (VoxelMetrics::SurfaceVoxelSizeInMeters.z * static_cast<float>(i));
    cells[i].Part = OneCell_;
    // The offset is turned by the piece's rotation, so the cells follow its heading and not the
    // world's forward axis.
    cells[i].Position += placed.Rotation * ahead;
    cells[i].IsOnLastRow = placed.IsOnLastRow && i == last;
    // The far cell inherits the piece's own penultimate flag. The cell before it is penultimate
    // only if the whole piece ends on the last row.
    cells[i].IsOnPenultimateRow = i == last ? placed.IsOnPenultimateRow : placed.IsOnLastRow && i == last - 1;
  }
  return cells;
}

// A divider style that the source already has for the part is kept. The divider is chosen by the
// template's own tags, not by the `tags` argument, which goes to the base class only.
void SurfacePartTemplate::ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme,
                                     bool logIfNotFound, const GameCore::TagBitfield& tags) const {
  GroundPartTemplate::ApplyTheme(part, source, theme, logIfNotFound, tags);
  if (source.HasDividerStyle(part)) return;
  if (const Ref<Style> divider = theme.SelectDividerStyleForTags(TagCollection().TagBitfield(), false)) {
    source.StyleDivider(part, divider);
  }
}

void SurfacePartTemplate::EnqueuePartLookInstantiationOrder(PartInstance& part, TrackLayoutNode& node,
                                                            IRandomNumberGenerator& rng,
                                                            LookInstantiationOrders& orders,
                                                            TrackSegmentVoxelGridBuilder& voxels) const {
  const Ref<Style> style = node.SegmentBlueprint->GetStyle(part).Style(0);
  Style::StyleSelection selection = style->Select(rng);
  // Styles may choose no object, which would leave a hole in the floor.
  if (!selection.BaseObject) selection = style->Select(rng);
  // Two empty selections in a row lead to the fallback. Returning here also skips the direction
  // mark below.
  if (!selection.BaseObject) return EnqueueFallbackOrder(part, node, orders);
  EnqueueLook(part, node, selection, orders, voxels);

  // The mark is an extra object at the same pose as the floor. It needs a part with traits, a
  // style that is an AutoMovementStyle, and an object in that style for this very action; if one
  // of them is absent, the floor stays unmarked.
  const AutoMovementActionTraits* traits = TraitsOf(part);
  const auto* showsTheWay = dynamic_cast<const AutoMovementStyle*>(style.Get());
  if (!traits || !showsTheWay) return;
  if (const Ref<SceneObject> mark = showsTheWay->GetAutoMoveStyleObjectFor(traits->MoveAction)) {
    const LookPose pose{part.LocalPosition(), part.LocalRotation()};
    orders.push_back(std::make_unique<SimpleLookInstantiationOrder>(mark, *node.Segment, pose));
  }
}

void SurfacePartTemplate::LookInstanceComplete(SceneObject& look, PartInstance& part,
                                               const std::vector<PartColliderCreator*>* colliderCreators,
                                               TrackSegment& segment) const {
  GroundPartTemplate::LookInstanceComplete(look, part, colliderCreators, segment);
  // Both branches are needed because looks are reused. Without the second, a plain floor could
  // keep a handler that was set up for another piece.
  if (const AutoMovementActionTraits* traits = TraitsOf(part)) {
    OwnOrNew<AutoMovementActionHandler>(look).Setup(*traits);
  } else if (auto* const left = look.Find<AutoMovementActionHandler>()) {
    Destroy(left);  // from the pooled look's last use
  }
}

// ---- dividers ----

bool SurfacePartTemplate::DoesPlaceDividers(const PartInstance& part, const TrackLayoutNode& node) const {
  return node.SegmentBlueprint->HasDividerStyle(part);
}

// `placed` settles who places a shared divider. With floors A, B and C side by side and handled in
// that order, A places the one towards B; B finds A in `placed`, skips that side and places the
// one towards C; C then places none. The same set must therefore be passed for all parts that can
// be neighbours.
void SurfacePartTemplate::EnqueueLaneDividerInstanceOrdering(const PartInstance& part, TrackLayoutNode& node,
                                                             Coordinates cell, const Grid3D<Voxel>& voxels,
                                                             std::set<const PartInstance*>& placed,
                                                             IRandomNumberGenerator& rng,
                                                             LookInstantiationOrders& orders) const {
  // A divider stands between two open floors side by side, and only one of them places it.
  const auto isOpenFloor = [&](Coordinates beside) {
    // Open floor means that the cell holds a surface part, has nothing in the voxel above it, and
    // belongs to a part that has not placed dividers yet.
    const Voxel* voxel = voxels.Find(beside);
    return voxel && voxel->GridElement && !voxels.Find(beside + Coordinates::Up) &&
           dynamic_cast<const SurfacePartTemplate*>(&voxel->GridElement->Template()) &&
           !placed.contains(voxel->GridElement.get());
  };
  // `cell` is taken as the first row of the piece. One order serves the whole side, so a single
  // closed row, say row 1 of 3, leaves that side without a divider.
  const auto isOpenAllAlong = [&](Coordinates side) {
    for (int row = 0; row < VoxelGridDimensions_.Depth; ++row) {
      if (!isOpenFloor(cell + side + Coordinates::Forward * row)) return false;
    }
    return true;
  };
  const std::pair<bool, Vec3> sides[] = {{isOpenAllAlong(Coordinates::Left), -Right},
                                         {isOpenAllAlong(Coordinates::Right), Right}};
  for (const auto& [isOpen, direction] : sides) {
    if (!isOpen) continue;
    // The part is recorded before its look is drawn. If the style then gives no object, the
    // neighbour won't try again, and the gap stays empty.
    placed.insert(&part);
    const Ref<SceneObject> look = node.SegmentBlueprint->GetDividerStyle(part)->Select(rng).BaseObject;
    if (!look) continue;
    orders.push_back(
        std::make_unique<LaneDividerLookInstantiationOrder>(look, *node.Segment, part.LocalPosition(), direction));
  }
}

// ---- surfaces that turn the runner ----

void AutoMovementSurfacePartTemplate::Describe(TypeBuilder<AutoMovementSurfacePartTemplate>& type) {
  type.Base<SurfacePartTemplate>().Field("AutoMovementTraitOverride",
                                         &AutoMovementSurfacePartTemplate::AutoMovementTraitOverride_);
}

std::shared_ptr<PartInstance> AutoMovementSurfacePartTemplate::CreatePartInstance(
    const PartInitializationData& initData, SceneObject& anchorRoot) const {
  PartInitializationData withTraits = initData;
  // The traits are drawn once and stored in the instance. A fork wall with a random side thus
  // shows the same direction in its mark as its handler uses. Part-specific data passed in by the
  // caller is replaced.
  withTraits.PartSpecificInitData = WithTraits(TraitsOfNextInstance());
  withTraits.IsOnLastRow = withTraits.IsOnPenultimateRow = false;
  return std::make_shared<PartInstance>(std::move(withTraits), anchorRoot);
}

}  // namespace Ostrel::Nembra::RunnerMode
