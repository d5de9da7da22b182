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
class PowerPickup;
class PowerPickupSpawner;
class TrackLayoutNode;
class TrackOrchestrator;
class TrackSegment;
class TrackSegmentVoxelGridBuilder;

// One copy of a stretch, for one node of the plan: its pieces, their looks, its gifts and coins.
class TrackBlueprintInstance : public IStyleSource {
 public:
  explicit TrackBlueprintInstance(Ref<TrackBlueprintTemplate> from) : Template(from) {}

  void Initialize(Vec3 position);  // makes its root and its pieces
  void SetPositionAndRotation(Vec3 position, Quat rotation);
  void EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng, LookInstantiationOrders& orders,
                                   TrackSegmentVoxelGridBuilder& voxels);
  void DeInitialize();

  // Chooses the gifts of its places. Those that the contract asks for come first.
  void CreatePowers(const ITrackSegmentBlueprintContract& contract, IRandomNumberGenerator& rng);
  std::vector<int> PickupIDs() const;  // the power at each place, or below 0 why there is none
  void InstantiatePickups(SceneObject& parent, PowerPickupSpawner& spawner);
  void ActivateExtensionsOnCreation();
  void CreateCoinString();
  void DestroyCoinStrings();

  // All that it builds hangs there. Null before Initialize and after DeInitialize.
  SceneObject* BlueprintRoot() const { return blueprintRoot_.Get(); }
  Ref<TrackSegment> GetOrCreateTrackSegment();  // null without a root
  // Both append pieces of ground: its own, and copies of its last rows for the ground of the next stretch. The bounds
  // hold the places of the pieces, in the stretch that is built: outermost across, lowest to run on, and how far the
  // copies begin before it.
  void CollectPartsThatShouldBeInTerrainGrid(std::vector<std::shared_ptr<PartInstance>>& parts, Bounds& bounds) const;
  void CollectPartsThatShouldBeInNextTerrainGrid(std::vector<std::shared_ptr<PartInstance>>& parts,
                                                 const TrackLayoutNode& forNode, Bounds& bounds) const;
  const std::vector<std::shared_ptr<PartInstance>>& PartInstances() const { return partInstances_; }

  bool HasStyle(const ICanBeStyled& part) const override { return styles_.contains(&part); }
  void SetStyle(const ICanBeStyled& part, std::shared_ptr<Style::IStyleSpecification> style) override;
  Style::IStyleSpecification& GetStyle(const ICanBeStyled& part) const override;
  bool HasDividerStyle(const ICanBeStyled& part) const override { return dividerStyles_.contains(&part); }
  void StyleDivider(const ICanBeStyled& part, Ref<Style> style) override;
  Ref<Style> GetDividerStyle(const ICanBeStyled& part) const override;
  void ApplyTheme(const Ref<SegmentTheme>& theme, IRandomNumberGenerator& rng) override;
  Ref<SegmentTheme> Theme() const { return theme_; }  // that it wears; null until then

  const Ref<TrackBlueprintTemplate> Template;
  TrackOrchestrator* Orchestrator = nullptr;  // that planned it, and draws its gifts; lives as long as the run
  std::shared_ptr<IExperience> TrackExperience;
  std::vector<Ref<Tag>> SignPostTags;  // one for each way out of a fork

 private:
  struct Gift {  // a place for one
    const IPickupPlacementPoint* Place;
    int PickupID;  // of the power, or why there is none yet
    bool IsDetermined() const { return PickupID >= 0; }
  };
  bool IsHidden(const PartInstance& part) const;

  Ref<SceneObject> blueprintRoot_;
  std::vector<std::shared_ptr<PartInstance>> partInstances_;  // its own, then what its land puts beside the road
  std::vector<JumpPadPlacementData> jumpPads_;
  Ref<SegmentTheme> theme_;
  std::vector<Gift> gifts_;
  std::vector<Ref<PowerPickup>> pickups_;
  std::vector<std::string> coinGroups_;  // ids
  std::unordered_map<const ICanBeStyled*, std::shared_ptr<Style::IStyleSpecification>> styles_;
  std::unordered_map<const ICanBeStyled*, Ref<Style>> dividerStyles_;
};

}  // namespace Ostrel::Nembra::RunnerMode
