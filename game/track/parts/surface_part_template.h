#pragma once
#include "game/track/parts/auto_movement_action_traits.h"
#include "game/track/parts/ground_part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// The floor of the road: flat pieces, slopes, the squares of turns and forks.
class SurfacePartTemplate : public GroundPartTemplate {
 public:
  static void Describe(TypeBuilder<SurfacePartTemplate>& type);
  void CheckContent(const Reader& reader) const;
  float SlopeSign() const { return SlopeSign_; }

  // The piece split into pieces of one cell each, if it has a OneCell_ template.
  std::vector<PartInitializationData> LayInCells(const PartInitializationData& placed) const;
  inline static constinit bool DebugNoLargeVariants = false;  // lets developers split all long pieces

  void ApplyTheme(PartInstance& part, IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                  const GameCore::TagBitfield& tags) const override;
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;

  bool DoesPlaceDividers(const PartInstance& part, const TrackLayoutNode& node) const override;
  void EnqueueLaneDividerInstanceOrdering(const PartInstance& part, TrackLayoutNode& node, Coordinates cell,
                                          const Grid3D<Voxel>& voxels, std::set<const PartInstance*>& placed,
                                          IRandomNumberGenerator& rng, LookInstantiationOrders& orders) const override;

 private:
  void EnqueuePartLookInstantiationOrder(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                         LookInstantiationOrders& orders,
                                         TrackSegmentVoxelGridBuilder& voxels) const override;

  Ref<PartTemplate> OneCell_;  // the same floor, one cell long; null: it can't be split
  float SlopeSign_ = 0;  // 1: rises along its length, -1: falls, 0: flat
};

// A floor or wall that moves the runner who runs into its front, at bends, forks and merging lanes.
class AutoMovementSurfacePartTemplate : public SurfacePartTemplate {
 public:
  static void Describe(TypeBuilder<AutoMovementSurfacePartTemplate>& type);
  std::shared_ptr<PartInstance> CreatePartInstance(const PartInitializationData& initData,
                                                   SceneObject& anchorRoot) const override;

 protected:
  virtual AutoMovementActionTraits TraitsOfNextInstance() const { return AutoMovementTraitOverride_; }

  AutoMovementActionTraits AutoMovementTraitOverride_;
};
class MergeSurfacePartTemplate final : public AutoMovementSurfacePartTemplate {};
class PerpendicularTurnSurfacePartTemplate final : public AutoMovementSurfacePartTemplate {};

// The wall where the road forks to both sides. The action "Default" turns the runner to a random side.
class SplitTurnSurfacePartTemplate final : public AutoMovementSurfacePartTemplate {
  AutoMovementActionTraits TraitsOfNextInstance() const override {
    return RandomizedAutoMovementActionTraits{AutoMovementTraitOverride_}.GetRandomizedAutoMovementActionTraits();
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
