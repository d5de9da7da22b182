#pragma once
#include <memory>
#include <set>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/physics/collider.h"
#include "framework/grids/grid_3d.h"
#include "framework/objects/part_of.h"
#include "framework/random/random_number_generator.h"
#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/look_template.h"
#include "game/track/themes/tag_collection_asset.h"

namespace Ostrel::Nembra::RunnerMode {

class ICanBeStyled;
class IStyleSource;
class PartInstance;
class PartSpecificInitializationData;
class SegmentTheme;
class TrackLayoutNode;
class TrackSegmentVoxelGridBuilder;
struct PartInitializationData;
struct Voxel;

// The cells of the ground grid that a piece fills, relative to its position.
struct PartVoxelGridData {
  Coordinates VoxelGridPositionOffset;
  GridDimensions VoxelGridDimensions;
};

// Gives a thing the style that the theme has for these tags, unless it has a style already.
void ApplyStyle(const ICanBeStyled& thing, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                const GameCore::TagBitfield& tags);

// Adds one collider to a look.
class PartColliderCreator : public engine::Part {
 public:
  virtual Collider* CreateColliderOn(SceneObject& target) const = 0;
};

// A kind of piece: a slab of road, a hole, a wall, a sign. Subclasses implement its behaviour. All pieces of the kind
// share one template; the data of a single piece is in its PartInstance.
class PartTemplate : public DataAsset {
 public:
  static void Describe(TypeBuilder<PartTemplate>& type);

  const TagCollectionAsset& TagCollection() const { return TagCollection_; }
  virtual bool IsBesideTheRoad() const { return false; }  // gutters and scenery, which developers can hide
  virtual std::shared_ptr<PartInstance> CreatePartInstance(const PartInitializationData& initData,
                                                           SceneObject& anchorRoot) const;

  std::vector<PartColliderCreator*> CollidersCreators() const { return Pointers(CollidersCreators_); }

  // ---- ground ----
  virtual PartVoxelGridData GetPartVoxelGridData() const { return {}; }
  bool OccupiesVoxelGrid() const;  // whether it fills cells of the ground grid
  // Whether its cells count as filled though its look is no VoxelTile.
  virtual bool ForceOccupiesVoxelGrid() const { return false; }
  // The box of the piece's cells, in metres. A piece's position is the middle of the near edge of its top.
  virtual AABBExtents GetGridSpaceAABBExtents(Vec3 partPosition) const;

  // ---- looks ----
  // Chooses the style of a piece that has none yet, by its own tags and what a sign shows.
  virtual void ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                          const GameCore::TagBitfield& tags) const;
  // Orders the looks of a piece. Pieces of ground also set the tiles of their cells.
  void EnqueueLookInstanceOrdering(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                   LookInstantiationOrders& orders, TrackSegmentVoxelGridBuilder& voxels) const;
  // Adds colliders and behaviour to a look. Pooled looks may still have those of their last use.
  virtual void LookInstanceComplete(SceneObject& look, PartInstance& part,
                                    const std::vector<PartColliderCreator*>* colliderCreators,
                                    TrackSegment& segment) const;

  // ---- dividers between lanes ----
  virtual bool DoesPlaceDividers(const PartInstance&, const TrackLayoutNode&) const { return false; }
  virtual void EnqueueLaneDividerInstanceOrdering(const PartInstance&, TrackLayoutNode&, Coordinates /*cell*/,
                                                  const Grid3D<Voxel>&, std::set<const PartInstance*>& /*placed*/,
                                                  IRandomNumberGenerator&, LookInstantiationOrders&) const {}

 protected:
  static std::vector<PartColliderCreator*> Pointers(const std::vector<std::unique_ptr<PartColliderCreator>>& creators);
  // Chooses the looks of a piece that has a style, at random.
  virtual void EnqueuePartLookInstantiationOrder(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                                 LookInstantiationOrders& orders,
                                                 TrackSegmentVoxelGridBuilder& voxels) const;
  void EnqueueFallbackOrder(PartInstance& part, TrackLayoutNode& node, LookInstantiationOrders& orders) const;
  virtual Ref<SceneObject> FallbackLook(const PartInstance&, int /*styleIndex*/) const {
    return EditorVisualReference_;
  }
  bool HasColliders() const { return !CollidersCreators_.empty(); }
  // Replaces the colliders on the root of a look by those of `creators`, or by the template's own without creators.
  virtual void OverrideCollidersTo(SceneObject& look, const std::vector<PartColliderCreator*>* creators) const;

  // Themes choose the style by these tags; empty: EditorVisualReference_ is the look in all themes.
  TagCollectionAsset TagCollection_;
  LookTemplate EditorVisualReference_;  // also shown, painted as missing, if a theme has no style
  // Make the colliders of each look. Those on the root of a look count for nothing, those on its children stay.
  std::vector<std::unique_ptr<PartColliderCreator>> CollidersCreators_;
};

// A piece placed by hand in the scene of a stretch. Outside of this namespace write RunnerMode::Part.
class Part : public Component {
 public:
  static void Describe(TypeBuilder<Part>& type);

  void OnEnable() override;  // hides both objects below
  std::shared_ptr<RunnerMode::PartInstance> CreatePartInstance(SceneObject& anchorRoot);  // null without a Template
  void EnableVisualReference() { ShowPart(VisualReference, true); }
  void DisableVisualReference() { ShowPart(VisualReference, false); }
  void SetEtherealAnchorActive(bool on) { ShowPart(EtherealAnchor, on); }

  Ref<PartTemplate> Template;
  std::shared_ptr<const PartSpecificInitializationData> PartSpecificInitData;  // may be null
  std::weak_ptr<RunnerMode::PartInstance> PartInstance;
  Ref<SceneObject> VisualReference;  // shows the piece while a stretch is made; may be null
  Ref<SceneObject> EtherealAnchor;  // may be null
};

}  // namespace Ostrel::Nembra::RunnerMode
