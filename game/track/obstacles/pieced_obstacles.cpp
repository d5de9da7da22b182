/*
 * Builds obstacles from several styled pieces and finds those pieces again in the scene. Both
 * templates gather styles, offsets and colliders in ApplyTheme and hand them to the style source
 * as one PiecedStyleSpecification. A column is built from pieces from the start, whereas a
 * multilane obstacle first tries a style for the whole. PiecesOfWhole works in the other
 * direction: from one Obstacle it collects neighbours that share its Source.
 */
#include "game/track/obstacles/pieced_obstacles.h"

#include <algorithm>
#include <array>

#include "engine/log/log.h"
#include "engine/physics/queries.h"
#include "game/track/parts/part_instance.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using Piece = PiecedStyleSpecification::Piece;

// A part without column data counts as having no body pieces, which leaves a column of base and
// cap.
int BodySegmentCount(const PartInstance& part) {
  const auto* data = part.InitData.GetPartSpecificInitDataAs<ColumnPartSpecificInitializationData>();
  return data ? data->BodySegmentCount : 0;
}

}  // namespace

// ---- columns ----

void ColumnObstaclePartTemplate::Piece::Describe(TypeBuilder<Piece>& type) {
  type.Field("Tags", &Piece::Tags)
      .Field("EditorVisualReference", &Piece::EditorVisualReference)
      .Field("CollidersCreators", &Piece::CollidersCreators);
}

void ColumnObstaclePartTemplate::Describe(TypeBuilder<ColumnObstaclePartTemplate>& type) {
  type.Base<ObstaclePartTemplate>()
      .Field("ColumnBase", &ColumnObstaclePartTemplate::ColumnBase_)
      .Field("ColumnBody", &ColumnObstaclePartTemplate::ColumnBody_)
      .Field("ColumnCap", &ColumnObstaclePartTemplate::ColumnCap_);
}

void ColumnObstaclePartTemplate::ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme,
                                            bool logIfNotFound, const GameCore::TagBitfield&) const {
  // A style that the part already has is kept, so the pieces are not built again.
  if (source.HasStyle(part)) return;
  if (!part.InitData.GetPartSpecificInitDataAs<ColumnPartSpecificInitializationData>()) {
    LogError("initData.GetPartSpecificInitDataAs could not return ColumnPartSpecificInitializationData");
  }
  std::vector<RunnerMode::Piece> pieces;
  const auto add = [&](const Piece& piece) {
    // The offset uses the number of pieces added so far. With two body pieces the base is at 0 m,
    // the bodies at 2 and 4 m and the cap at 6 m. A piece without a style is added too, so that
    // the indices still match those in FallbackLook.
    pieces.push_back({.Style = theme.SelectStyleForTags(piece.Tags.TagBitfield(), logIfNotFound),
                      .Offset = Up * (SegmentHeight * static_cast<float>(pieces.size())),
                      .CollidersCreators = Pointers(piece.CollidersCreators)});
  };
  add(ColumnBase_);
  for (int i = 0; i < BodySegmentCount(part); ++i) add(ColumnBody_);
  add(ColumnCap_);
  // The specification holds plain pointers to collider creators that this template owns, so the
  // template must outlive it.
  source.SetStyle(part, std::make_shared<PiecedStyleSpecification>(std::move(pieces), false));
}

// The index follows the order of ApplyTheme: with two body pieces, 0 is the base, 1 and 2 are
// bodies and 3 is the cap.
Ref<SceneObject> ColumnObstaclePartTemplate::FallbackLook(const PartInstance& part, int styleIndex) const {
  if (styleIndex == 0) return ColumnBase_.EditorVisualReference;
  return styleIndex <= BodySegmentCount(part) ? ColumnBody_.EditorVisualReference : ColumnCap_.EditorVisualReference;
}

// ---- over several lanes ----

void MultilaneObstaclePartTemplate::AlternatePartSpecification::Describe(
    TypeBuilder<AlternatePartSpecification>& type) {
  type.Field("TagsSource", &AlternatePartSpecification::TagsSource)
      .Field("Position", &AlternatePartSpecification::Position);
}

void MultilaneObstaclePartTemplate::Describe(TypeBuilder<MultilaneObstaclePartTemplate>& type) {
  type.Base<ObstaclePartTemplate>().Field("AlternatePartSpecifications",
                                          &MultilaneObstaclePartTemplate::AlternatePartSpecifications_);
}

void MultilaneObstaclePartTemplate::ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme,
                                               bool logIfNotFound, const GameCore::TagBitfield& tags) const {
  // Without alternative pieces nothing can replace a missing style, so it is logged.
  const bool isWhole = AlternatePartSpecifications_.empty();
  ObstaclePartTemplate::ApplyTheme(part, source, theme, logIfNotFound && isWhole, tags);
  if (isWhole || source.HasStyle(part)) return;
  std::vector<Piece> pieces;
  for (const auto& [other, position] : AlternatePartSpecifications_) {
    // An entry without a template is left out and does not stop the other pieces from being shown.
    if (!other) continue;
    const Ref<Style> style = theme.SelectStyleForTags(other->TagCollection().TagBitfield(), logIfNotFound);
    if (!style) {  // without one of the pieces the obstacle would have a gap, so none is shown
      if (logIfNotFound) theme.LogNoStyleFound(tags, "ApplyTheme", true);
      return;
    }
    pieces.push_back({.Style = style, .Offset = position, .CollidersCreators = other->CollidersCreators()});
  }
  source.SetStyle(part, std::make_shared<PiecedStyleSpecification>(std::move(pieces)));
}

std::vector<Obstacle*> PiecesOfWhole(Obstacle& piece) {
  std::vector<Obstacle*> pieces{&piece};
  const bool isColumn = dynamic_cast<const ColumnObstaclePartTemplate*>(piece.Source.Get());
  // Obstacles of other templates stand alone. A null Source also ends here, since dynamic_cast of
  // null gives null.
  if (!isColumn && !dynamic_cast<const MultilaneObstaclePartTemplate*>(piece.Source.Get())) return pieces;
  // The column box is narrow and tall, the lane box wide. Both measure just 0.1 along the
  // obstacle's own z axis, which keeps out obstacles of the same template farther along the road.
  constexpr Vec3 AnyHeight{0.1f, 20, 0.1f}, AnyLane{8, 4, 0.1f};  // metres
  const SceneObject& place = piece.Owner();
  std::array<ColliderRef, 32> found;
  for (const ColliderRef& collider :
       OverlapBox(place.Position(), isColumn ? AnyHeight : AnyLane, place.Rotation(), found, AllLayers)) {
    // This lookup relies on OverrideCollidersTo, which gives the colliders to the object that has
    // the Obstacle.
    auto* const other = collider ? collider->Owner().Find<Obstacle>() : nullptr;
    // An obstacle with several colliders can turn up more than once, and `piece` itself can be
    // found too; the count keeps the list free of duplicates.
    if (other && other->Source == piece.Source && !std::ranges::count(pieces, other)) pieces.push_back(other);
  }
  return pieces;
}

}  // namespace Ostrel::Nembra::RunnerMode
