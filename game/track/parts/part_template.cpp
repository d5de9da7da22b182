/*
 * Holds the behaviour shared by all kinds of pieces, from creation to finished look. A Part in a
 * scene turns its object's place into a PartInstance through its template. ApplyTheme then gives
 * the piece a style, and EnqueueLookInstanceOrdering relies on that: styled pieces get one order
 * for each style entry, the others a single fallback order. When a look is ready,
 * LookInstanceComplete replaces its colliders. Templates are const in these steps, so what differs
 * between pieces is kept in the PartInstance or the blueprint.
 */
#include "game/track/parts/part_template.h"

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/themes/look_orders.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void PartTemplate::Describe(TypeBuilder<PartTemplate>& type) {
  type.Field("Tags", &PartTemplate::TagCollection_)
      .Field("EditorVisualReference", &PartTemplate::EditorVisualReference_)
      .Field("CollidersCreators", &PartTemplate::CollidersCreators_);
}

std::shared_ptr<PartInstance> PartTemplate::CreatePartInstance(const PartInitializationData& initData,
                                                               SceneObject& anchorRoot) const {
  return std::make_shared<PartInstance>(initData, anchorRoot);
}

void Part::Describe(TypeBuilder<Part>& type) {
  type.Field("Template", &Part::Template)
      .Field("PartSpecificInitData", &Part::PartSpecificInitData)
      .Field("VisualReference", &Part::VisualReference)
      .Field("EtherealAnchor", &Part::EtherealAnchor);
}

void Part::OnEnable() {
  DisableVisualReference();
  SetEtherealAnchorActive(false);
}

std::shared_ptr<RunnerMode::PartInstance> Part::CreatePartInstance(SceneObject& anchorRoot) {
  if (!Template) {
    LogError(Owner().Name() + " does not have a template attached", this);
    return nullptr;
  }
  // Position and rotation are relative to the object's parent. The row flags stay false for pieces
  // placed by hand.
  const PartInitializationData placed{.Part = Template,
                                      .Position = Owner().LocalPosition(),
                                      .Rotation = Owner().LocalRotation(),
                                      .PartSpecificInitData = PartSpecificInitData};
  auto instance = Template->CreatePartInstance(placed, anchorRoot);
  // Only a weak reference is kept, so the caller must hold the returned instance. Once it is gone,
  // this link locks to null.
  PartInstance = instance;
  return instance;
}

// ---- ground ----

bool PartTemplate::OccupiesVoxelGrid() const {
  // One dimension of zero is enough for the piece to fill no cells.
  const GridDimensions size = GetPartVoxelGridData().VoxelGridDimensions;
  return size.Width >= 1 && size.Height >= 1 && size.Depth >= 1;
}

AABBExtents PartTemplate::GetGridSpaceAABBExtents(Vec3 partPosition) const {
  const auto [offset, dimensions] = GetPartVoxelGridData();
  const Vec3 cell = VoxelMetrics::SurfaceVoxelSizeInMeters;
  const Vec3 size = cell * Vec3(dimensions.Width, dimensions.Height, dimensions.Depth);
  // Goes from the middle of the near top edge to the lowest corner. With no offset and 3 x 1 x 2
  // cells, the box reaches 1.5 cells to each side of the position, one cell below it and two cells
  // ahead. Only the position is rounded in the loop, the cell sizes stay exact.
  Vec3 start = cell * Vec3(offset.X, offset.Y, offset.Z) - Vec3(size.x / 2, size.y, 0);
  // Rounded to centimetres, because turned stretches bring rounding errors.
  for (int i = 0; i < 3; ++i) start[i] += RoundHalfToEven(partPosition[i] * 100) / 100;
  return {start.x, start.x + size.x, start.y, start.y + size.y, start.z, start.z + size.z};
}

// ---- looks ----

void ApplyStyle(const ICanBeStyled& thing, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                const GameCore::TagBitfield& tags) {
  // The first style set wins, so a later call can't change the look of a piece.
  if (source.HasStyle(thing)) return;
  // Without a match nothing is stored. HasStyle then stays false, which later leads to the
  // fallback order.
  if (const Ref<Style> style = theme.SelectStyleForTags(tags, logIfNotFound)) {
    source.SetStyle(thing, std::make_shared<Style::StyleSpecification>(style));
  }
}

void PartTemplate::ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                              const GameCore::TagBitfield& tags) const {
  // A piece without tags never gets a style here, so its EditorVisualReference_ is ordered
  // unpainted. The tags used for the choice are those passed in, which may differ from the piece's
  // own.
  if (!part.Tags().empty()) ApplyStyle(part, source, theme, logIfNotFound, tags);
}

void PartTemplate::EnqueueLookInstanceOrdering(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                               LookInstantiationOrders& orders,
                                               TrackSegmentVoxelGridBuilder& voxels) const {
  if (!node.SegmentBlueprint->HasStyle(part)) return EnqueueFallbackOrder(part, node, orders);
  EnqueuePartLookInstantiationOrder(part, node, rng, orders, voxels);
}

void PartTemplate::EnqueuePartLookInstantiationOrder(PartInstance& part, TrackLayoutNode& node,
                                                     IRandomNumberGenerator& rng, LookInstantiationOrders& orders,
                                                     TrackSegmentVoxelGridBuilder&) const {
  const Style::IStyleSpecification& styles = node.SegmentBlueprint->GetStyle(part);
  // The index i ties the style to its offset and its collider creators, so it must be the same in
  // all these calls.
  for (int i = 0; i < styles.GetStyleCount(); ++i) {
    if (const Ref<Style> style = styles.Style(i)) {
      orders.push_back(
          std::make_unique<BasePartLookInstantiationOrder>(part, *node.Segment, style->Select(rng), styles, i));
    } else {
      // An entry without a style still gets its place and colliders, so the piece keeps its shape
      // and is merely painted as missing.
      const LookPose pose{part.LocalPosition() + styles.LocalPositionOffset(i), part.LocalRotation()};
      orders.push_back(std::make_unique<FallbackLookInstantiationOrder>(
          FallbackLook(part, i), *node.Segment, pose, FallbackLookInstantiationOrder::Paint::AsMissing, part,
          styles.ColliderCreators(i)));
    }
  }
}

void PartTemplate::EnqueueFallbackOrder(PartInstance& part, TrackLayoutNode& node,
                                        LookInstantiationOrders& orders) const {
  using Paint = FallbackLookInstantiationOrder::Paint;
  // Set even without a style, so that SelectedObject gives the look that is really ordered. The
  // distance look is empty.
  part.SetSelectedAndLODObject(EditorVisualReference_, {});
  const LookPose pose{part.LocalPosition(), part.LocalRotation()};
  // No tags means this look is intended; tags mean that no style was set for the piece, so it is
  // marked.
  orders.push_back(std::make_unique<FallbackLookInstantiationOrder>(
      EditorVisualReference_, *node.Segment, pose, part.Tags().empty() ? Paint::AsItIs : Paint::AsMissing, part));
}

// The pointers don't own anything and are valid only as long as the creators in the source vector.
std::vector<PartColliderCreator*> PartTemplate::Pointers(
    const std::vector<std::unique_ptr<PartColliderCreator>>& creators) {
  std::vector<PartColliderCreator*> pointers;
  for (const auto& creator : creators) pointers.push_back(creator.get());
  return pointers;
}

void PartTemplate::LookInstanceComplete(SceneObject& look, PartInstance&,
                                        const std::vector<PartColliderCreator*>* colliderCreators,
                                        TrackSegment&) const {
  OverrideCollidersTo(look, colliderCreators);
}

// The old colliders go first, since a reused look would otherwise gather another set with each
// use. The loop relies on Destroy taking effect at once, as Find would return the same collider
// again.
void PartTemplate::OverrideCollidersTo(SceneObject& look, const std::vector<PartColliderCreator*>* creators) const {
  while (auto* const collider = look.Find<Collider>()) Destroy(collider);
  // Generic because one list holds plain pointers and the other unique_ptrs.
  const auto create = [&](const auto& from) {
    for (const auto& creator : from) creator->CreateColliderOn(look);
  };
  // An empty list counts like null, so a style can't ask for a look without colliders this way.
  creators && !creators->empty() ? create(*creators) : create(CollidersCreators_);
}

}  // namespace Ostrel::Nembra::RunnerMode
