#pragma once
#include <memory>
#include <set>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/physics/collider.h"
#include "framework/grids/grid_3d.h"
#include "framework/random/random_number_generator.h"
#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/look_template.h"
#include "game/track/themes/tag_collection_asset.h"

namespace Ostrel::Nembra::RunnerMode {

class IStyleSource;
class PartInstance;
class SegmentTheme;
class TrackLayoutNode;
class TrackSegmentVoxelGridBuilder;
struct PartInitializationData;
struct Voxel;

// The cells of the road's ground that a piece takes, from its own one on.
struct PartVoxelGridData {
  Coordinates VoxelGridPositionOffset;
  GridDimensions VoxelGridDimensions;
};

// Gives a look one collider.
class PartColliderCreator : public engine::Part {
 public:
  virtual Collider* CreateColliderOn(SceneObject& target) const = 0;
};

// A kind of piece: a slab of road, a hole, a wall, a sign. Its sub-classes know how it behaves. One template serves all
// its pieces; what belongs to one piece lies in its PartInstance.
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
  bool OccupiesVoxelGrid() const;  // it has cells of its own
  // Its look is no tile of the road's body, and its cells are filled all the same.
  virtual bool ForceOccupiesVoxelGrid() const { return false; }
  // Around its cells, for a piece at that place. A piece stands in the middle of its width, at its top and near end.
  virtual AABBExtents GetGridSpaceAABBExtents(Vec3 partPosition) const;

  // ---- looks ----
  // Chooses the style of a piece, unless it has one.
  virtual void ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                          const GameCore::TagBitfield* overrideTags = nullptr) const;
  // Draws its looks and orders them. Ground says what its cells are.
  virtual void EnqueueLookInstanceOrdering(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                           LookInstantiationOrders& orders, TrackSegmentVoxelGridBuilder& voxels) const;
  // Gives a look colliders and behaviour. It comes from a pool: what its last user added may still be there.
  virtual void LookInstanceComplete(SceneObject& look, PartInstance& part,
                                    const std::vector<PartColliderCreator*>* colliderCreators,
                                    TrackSegment& segment) const;

  // ---- what lies between it and the lanes beside it ----
  virtual bool DoesPlaceDividers(const PartInstance&, const TrackLayoutNode&) const { return false; }
  virtual void EnqueueLaneDividerInstanceOrdering(const PartInstance&, TrackLayoutNode&, Coordinates /*cell*/,
                                                  const Grid3D<Voxel>&, std::set<const PartInstance*>& /*placed*/,
                                                  IRandomNumberGenerator&, LookInstantiationOrders&) const {}

 protected:
  static std::vector<PartColliderCreator*> Pointers(const std::vector<std::unique_ptr<PartColliderCreator>>& creators);
  void EnqueueFallbackOrder(PartInstance& part, TrackLayoutNode& node, LookInstantiationOrders& orders) const;
  virtual Ref<SceneObject> FallbackLook(const PartInstance&, int /*styleIndex*/) const {
    return EditorVisualReference_;
  }
  bool HasColliders() const { return !CollidersCreators_.empty(); }

  TagCollectionAsset TagCollection_;  // themes choose the look by them; none: it looks the same everywhere
  LookTemplate EditorVisualReference_;  // that look, and, painted, the one where a theme has no style for the tags
  std::vector<std::unique_ptr<PartColliderCreator>> CollidersCreators_;  // in place of the look's own; none keeps those

 private:
  void OverrideCollidersTo(SceneObject& look, const std::vector<PartColliderCreator*>* creators) const;
};

// A piece that was placed by hand on an object of a stretch. Outside this namespace say RunnerMode::Part.
class Part : public Component {
 public:
  static void Describe(TypeBuilder<Part>& type) { type.Field("Template", &Part::Template); }

  std::shared_ptr<RunnerMode::PartInstance> CreatePartInstance(SceneObject& anchorRoot);

  Ref<PartTemplate> Template;
  std::weak_ptr<RunnerMode::PartInstance> PartInstance;
};

}  // namespace Ostrel::Nembra::RunnerMode
