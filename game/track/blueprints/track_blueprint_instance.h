#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/math/bounds.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

class IExperience;
class ITrackSegmentBlueprintContract;
class PartInstance;
class PlannedSurface;
class PowerPickup;
class PowerPickupSpawner;
class TrackLayoutNode;
class TrackOrchestrator;
class TrackSegment;
class TrackSegmentVoxelGridBuilder;

// One copy of a stretch for one node of the plan, with its pieces, their looks, its gifts and its coins.
class TrackBlueprintInstance : public IStyleSource {
 public:
  explicit TrackBlueprintInstance(Ref<TrackBlueprintTemplate> from) : Template(from) {}

  void Initialize(Vec3 position);  // makes the root object and the pieces
  void SetPositionAndRotation(Vec3 position, Quat rotation);
  void EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng, LookInstantiationOrders& orders,
                                   TrackSegmentVoxelGridBuilder& voxels);
  void Activate();
  void DeActivate();
  void DeInitialize();

  // Chooses the power for each gift place. Powers that the contract asks for come first.
  void CreatePowers(const ITrackSegmentBlueprintContract& contract, IRandomNumberGenerator& rng);
  // For each gift place the power's id, or a negative PickupPlacementPoint value if it stays empty.
  std::vector<int> PickupIDs() const;
  void InstantiatePickups(SceneObject& parent, PowerPickupSpawner& spawner);
  void ActivateExtensionsOnCreation();
  void CreateCoinString();
  void DestroyCoinStrings();

  // Parent of all objects of this copy. Null before Initialize and after DeInitialize.
  SceneObject* BlueprintRoot() const { return blueprintRoot_.Get(); }
  Ref<TrackSegment> GetOrCreateTrackSegment();  // null without a root
  // Append pieces of ground: those of this stretch, or copies of its last rows for the ground grid of the next one.
  // `bounds` holds the pieces' positions relative to the stretch that is being built: the outermost ones across, the
  // lowest floor to run on, and at min.z how far the copies begin before the stretch.
  void CollectPartsThatShouldBeInTerrainGrid(std::vector<std::shared_ptr<PartInstance>>& parts, Bounds& bounds) const;
  void CollectPartsThatShouldBeInNextTerrainGrid(std::vector<std::shared_ptr<PartInstance>>& parts,
                                                 const TrackLayoutNode& forNode, Bounds& bounds) const;
  const std::vector<std::shared_ptr<PartInstance>>& PartInstances() const { return partInstances_; }
  // The surface of its floors, cell by cell, which is found out at the first call.
  const std::shared_ptr<const PlannedSurface>& PopulateVoxelGridData();
  bool HasEtherealPart() const;  // whether it has a bridge or ramp that is solid only while a power lasts

  bool HasStyle(const ICanBeStyled& part) const override { return styles_.contains(&part); }
  void SetStyle(const ICanBeStyled& part, std::shared_ptr<Style::IStyleSpecification> style) override;
  Style::IStyleSpecification& GetStyle(const ICanBeStyled& part) const override;
  bool HasDividerStyle(const ICanBeStyled& part) const override { return dividerStyles_.contains(&part); }
  void StyleDivider(const ICanBeStyled& part, Ref<Style> style) override;
  Ref<Style> GetDividerStyle(const ICanBeStyled& part) const override;
  void ApplyTheme(const Ref<SegmentTheme>& theme, IRandomNumberGenerator& rng) override;
  Ref<SegmentTheme> Theme() const { return theme_; }  // null before ApplyTheme

  const Ref<TrackBlueprintTemplate> Template;
  TrackOrchestrator* Orchestrator = nullptr;  // planned this stretch and draws its gifts; outlives the copy
  std::shared_ptr<IExperience> TrackExperience;
  std::vector<Ref<Tag>> SignPostTags;  // one for each way out of a fork

 private:
  struct GiftPlace {
    const IPickupPlacementPoint* Place;
    int PickupID;  // id of the power; negative if none was chosen yet
    bool IsDetermined() const { return PickupID >= 0; }
  };
  bool IsHidden(const PartInstance& part) const;

  Ref<SceneObject> blueprintRoot_;
  // The pieces of the template, then the gutters and the scenery beside the road.
  std::vector<std::shared_ptr<PartInstance>> partInstances_;
  std::shared_ptr<const PlannedSurface> surface_;  // null before PopulateVoxelGridData
  std::vector<JumpPadPlacementData> jumpPads_;
  Ref<SegmentTheme> theme_;
  std::vector<GiftPlace> gifts_;
  std::vector<Ref<PowerPickup>> pickups_;
  std::vector<std::string> coinGroups_;  // ids of the coin groups on this copy, for ITrackCoinManager
  std::unordered_map<const ICanBeStyled*, std::shared_ptr<Style::IStyleSpecification>> styles_;
  std::unordered_map<const ICanBeStyled*, Ref<Style>> dividerStyles_;
};

}  // namespace Ostrel::Nembra::RunnerMode
