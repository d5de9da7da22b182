#pragma once
#include "game/track/obstacles/obstacle.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// The styles of an obstacle that consists of several pieces.
class PiecedStyleSpecification final : public Style::IStyleSpecification {
 public:
  struct Piece {
    Ref<RunnerMode::Style> Style;  // null: the theme has none
    Vec3 Offset{0};  // metres, relative to the whole obstacle
    std::vector<PartColliderCreator*> CollidersCreators;
  };
  explicit PiecedStyleSpecification(std::vector<Piece> pieces, bool takesLookOffsets = true)
      : pieces_(std::move(pieces)), takesLookOffsets_(takesLookOffsets) {}

  int GetStyleCount() const override { return static_cast<int>(pieces_.size()); }
  Ref<RunnerMode::Style> Style(int index) const override { return pieces_[index].Style; }
  Vec3 LocalPositionOffset(int index) const override { return pieces_[index].Offset; }
  Quat LocalRotationOffset(int) const override { return NoRotation; }
  RunnerMode::ILookInstancedListener* LookInstancedListener(int) const override { return nullptr; }
  const std::vector<PartColliderCreator*>* ColliderCreators(int index) const override {
    return &pieces_[index].CollidersCreators;
  }
  bool TakesLookOffsets() const override { return takesLookOffsets_; }

 private:
  std::vector<Piece> pieces_;
  bool takesLookOffsets_;
};

// A column of a base, as many body pieces as the stretch asks for, and a cap, each styled by its own tags.
class ColumnObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  static constexpr float SegmentHeight = 2;  // metres

  struct Piece {
    TagCollectionAsset Tags;
    LookTemplate EditorVisualReference;  // shown if the theme has no style for the piece
    std::vector<std::unique_ptr<PartColliderCreator>> CollidersCreators;  // empty: the colliders of the whole column

    static void Describe(TypeBuilder<Piece>& type);
  };

  static void Describe(TypeBuilder<ColumnObstaclePartTemplate>& type);
  void ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                  const GameCore::TagBitfield& tags) const override;

 private:
  bool IsObstacle() const override { return true; }  // each piece may have colliders of its own
  Ref<SceneObject> FallbackLook(const PartInstance& part, int styleIndex) const override;

  Piece ColumnBase_, ColumnBody_, ColumnCap_;
};

// An obstacle across several lanes. If a theme has no style for the whole, other obstacles stand side by side instead.
class MultilaneObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  struct AlternatePartSpecification {
    Ref<ObstaclePartTemplate> TagsSource;  // supplies looks and colliders
    Vec3 Position{0};  // metres, relative to the whole obstacle

    static void Describe(TypeBuilder<AlternatePartSpecification>& type);
  };

  static void Describe(TypeBuilder<MultilaneObstaclePartTemplate>& type);
  void ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                  const GameCore::TagBitfield& tags) const override;

 private:
  std::vector<AlternatePartSpecification> AlternatePartSpecifications_;
};

// All pieces that stand as one obstacle with `piece`, which is the first of them.
std::vector<Obstacle*> PiecesOfWhole(Obstacle& piece);

}  // namespace Ostrel::Nembra::RunnerMode
