#pragma once
#include <set>
#include <string>

#include "framework/grids/grid_3d.h"
#include "framework/grids/grid_fitter.h"
#include "game/track/parts/part_initialization_data.h"
#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLayoutNode;
class TrackSegmentVoxelGridBuilder;
struct Voxel;

// One piece of a stretch. Positions are metres in the stretch.
class IPartInstance : public ICanBeStyled, public ILookInstancedListener {
 public:
  virtual const PartTemplate& Template() const = 0;
  virtual SceneObject& AnchorRoot() const = 0;  // root object of the stretch
  virtual Vec3 LocalPosition() const = 0;
  virtual Quat LocalRotation() const = 0;
  // Template of the chosen look; null before EnqueueLookInstanceOrdering.
  virtual Ref<SceneObject> SelectedObject() const = 0;
  // The simple look for the distance that belongs to it.
  virtual const Style::PartLODRepresentationObject& GetPartLODRepresentation() const = 0;
  virtual void EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                           LookInstantiationOrders& orders, TrackSegmentVoxelGridBuilder& voxels) = 0;
};

// Exists as long as its stretch. The template implements all behaviour that depends on the kind of piece.
class PartInstance : public IPartInstance, public IFitableToGrid {
 public:
  PartInstance(PartInitializationData initData, SceneObject& anchorRoot)
      : InitData(std::move(initData)), anchorRoot_(&anchorRoot) {}

  const PartTemplate& Template() const override { return *InitData.Part; }
  SceneObject& AnchorRoot() const override { return *anchorRoot_; }
  Vec3 LocalPosition() const override { return InitData.Position; }
  Quat LocalRotation() const override { return InitData.Rotation; }
  const std::vector<Ref<Tag>>& Tags() const override { return Template().TagCollection().Tags(); }
  std::string Name() const override { return Template().Name(); }
  Ref<SceneObject> SelectedObject() const override { return selectedObject_; }
  const Style::PartLODRepresentationObject& GetPartLODRepresentation() const override { return partLODRepresentation_; }
  void SetSelectedAndLODObject(Ref<SceneObject> selected, Style::PartLODRepresentationObject lod) {
    selectedObject_ = selected;
    partLODRepresentation_ = lod;
  }

  void EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng, LookInstantiationOrders& orders,
                                   TrackSegmentVoxelGridBuilder& voxels) override {
    Template().EnqueueLookInstanceOrdering(*this, node, rng, orders, voxels);
  }
  void LookInstanceComplete(SceneObject& look, const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) override {
    Template().LookInstanceComplete(look, *this, colliderCreators, segment);
    LookInstance = &look;
    LookInstanceCompleteEvent(*this, look);
  }

  bool DoesPlaceDividers(const TrackLayoutNode& node) const { return Template().DoesPlaceDividers(*this, node); }
  // Called once for each piece, with its first cell that is open above. `placed` holds the pieces that have dividers
  // already.
  void EnqueueLaneDividerInstanceOrdering(TrackLayoutNode& node, Coordinates cell, const Grid3D<Voxel>& voxels,
                                          std::set<const PartInstance*>& placed, IRandomNumberGenerator& rng,
                                          LookInstantiationOrders& orders) const {
    Template().EnqueueLaneDividerInstanceOrdering(*this, node, cell, voxels, placed, rng, orders);
  }

  // ---- ground ----
  bool OccupiesVoxelGrid() const;  // false for pieces turned across the road, because cells are longer than wide
  PartVoxelGridData GetPartVoxelGridData() const { return Template().GetPartVoxelGridData(); }
  AABBExtents GetGridSpaceAABBExtents() const override { return Template().GetGridSpaceAABBExtents(LocalPosition()); }
  bool IsOnLastRow() const override { return InitData.IsOnLastRow; }
  bool IsOnPenultimateRow() const override { return InitData.IsOnPenultimateRow; }
  bool ShouldBeIgnored() const override { return InitData.ShouldBeIgnoredAsVoxel; }
  // A copy from the stretch before, which closes the seam in the grid and gets no look.
  bool IsCopy() const override { return isCopy_; }
  std::shared_ptr<PartInstance> MakeCopyWithNewLocation(Vec3 position, Quat rotation, SceneObject& root,
                                                        bool shouldBeIgnored) const;

  PartInitializationData InitData;
  Ref<SceneObject> LookInstance;  // the last one if the piece has several
  Event<PartInstance&, SceneObject&> LookInstanceCompleteEvent;

 private:
  Ref<SceneObject> anchorRoot_, selectedObject_;
  Style::PartLODRepresentationObject partLODRepresentation_;
  bool isCopy_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
