#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "game/track/blueprints/coin_string_info.h"
#include "game/track/experiences/segment_experience.h"
#include "game/track/lanes/track_lanes.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

class PowerPickup;
class TrackBlueprintInstance;

// A place for a gift.
class IPickupPlacementPoint : public engine::Part {
 public:
  // Instead of the id of a power: a power only when the stretch is asked for one, and always one.
  static constexpr int SometimesSpawnRandomPower = -1, ForceSpawnRandomPower = -2;

  virtual Vec3 Position() const = 0;  // metres, in the stretch
  virtual Quat Rotation() const = 0;
  virtual int PickupID() const = 0;
  virtual bool AllowsPickupWithID(int id) const = 0;
  virtual void HandlePickupCreatedForPoint(PowerPickup&) const {}
};

class PickupPlacementPoint : public IPickupPlacementPoint {
 public:
  explicit PickupPlacementPoint(Vec3 position = Vec3{0}, int powerID = SometimesSpawnRandomPower)
      : Position_(position), PowerID_(powerID) {}
  static void Describe(TypeBuilder<PickupPlacementPoint>& type);

  Vec3 Position() const override { return Position_; }
  Quat Rotation() const override { return Rotation_; }
  int PickupID() const override { return PowerID_; }
  bool AllowsPickupWithID(int id) const override {
    return PowerID_ == SometimesSpawnRandomPower || PowerID_ == ForceSpawnRandomPower || PowerID_ == id;
  }

 private:
  Vec3 Position_;  // metres, in the stretch
  Quat Rotation_{1, 0, 0, 0};
  int PowerID_;  // -1: when the road wants to give something, -2: always something, else this very power
};

// One whose gift is taken by whoever touches a box, as over a jump pad.
class CustomColliderPickupPlacementPoint final : public PickupPlacementPoint {
 public:
  static void Describe(TypeBuilder<CustomColliderPickupPlacementPoint>& type);
  void HandlePickupCreatedForPoint(PowerPickup& pickup) const override;

 private:
  Vec3 ColliderBounds_{1};  // metres, around where the gift hovers
};

// What other features write into a stretch: where guards may stand. One record serves all copies of its stretch; what
// it makes belongs under the root of the copy.
class IExtension : public engine::Part {
 public:
  virtual void OnSegmentInstantiated(TrackBlueprintInstance& instance) = 0;
};

// The gutters and the scenery beside a stretch, for the lands that wear these motifs.
struct GutterOOBStyleInfo {
  std::vector<PartInitializationData> Parts;
  std::vector<Ref<Tag>> Tags;  // the motifs
  bool IsDefault = false;  // serves every motif that no other one names

  static void Describe(TypeBuilder<GutterOOBStyleInfo>& type);
  bool ContainsMotifTag(const Ref<Tag>& motif) const;
};

// Scenery without behaviour.
struct AdditionalArtInitializationData {
  Ref<SceneObject> Prefab;  // a template
  Vec3 Position{0};  // metres, in the stretch
  Quat Rotation{1, 0, 0, 0};

  static void Describe(TypeBuilder<AdditionalArtInitializationData>& type);
};

// A stretch of road as it was drawn. Never changed by a run.
class TrackBlueprintTemplate : public DataAsset {
 public:
  static constexpr std::string_view NamePrefix = "SBLUEPRINT_";  // cut off again wherever a stretch is reported
  static void Describe(TypeBuilder<TrackBlueprintTemplate>& type);
  void CheckContent(const Reader& reader) const;

  // The same with left and right exchanged, when it has such a twin: roads are made of both.
  virtual Ref<TrackBlueprintTemplate> Twin() const { return nullptr; }

  const SegmentExperience& Experience() const { return Experience_; }
  const RunnerMode::TrackLanes& TrackLanes() const { return TrackLanes_; }
  const std::vector<PartInitializationData>& Parts() const { return Parts_; }
  const std::vector<GutterOOBStyleInfo>& GutterOOBStyles() const { return GutterOOBStyles_; }
  const std::vector<AdditionalArtInitializationData>& AddedArtPieces() const { return AddedArtPieces_; }
  Ref<SceneObject> PrefabRoot() const { return PrefabRoot_; }
  const std::vector<std::unique_ptr<IPickupPlacementPoint>>& Pickups() const { return Pickups_; }
  const std::vector<CoinStringInfo>& CoinStrings() const { return CoinStrings_; }
  const std::vector<std::unique_ptr<IExtension>>& Extensions() const { return ExtensionData_; }
  const std::vector<JumpPadPlacementData>& JumpPads() const { return JumpPads_; }
  int StartingLaneCount() const { return StartingLaneCount_; }
  int EndingLaneCount() const { return EndingLaneCount_; }
  int LeftLaneCount() const { return LeftLaneCount_; }  // of a fork's left way out
  int RightLaneCount() const { return RightLaneCount_; }
  bool HasEndingLaneOverride() const { return HasEndingLaneOverride_; }
  float VoxelGridOriginXOffset() const { return VoxelGridOriginXOffset_; }  // metres to the side

  template <class T>
  const T* TryGetExtensionData() const {  // null when it has none
    for (const auto& extension : ExtensionData_) {
      if (const T* found = dynamic_cast<const T*>(extension.get())) return found;
    }
    return nullptr;
  }
  bool HasPowerSpawnPointThatCanHost(int powerID) const;
  bool IsCurvingInDirection(bool left) const;  // its outermost way out on that side is no straight one
  // Appends what the motif can wear: those that name it, else the default ones. Logs when there are none.
  void GetAllGutterOOBStylesForMotif(const Ref<Tag>& motif, std::vector<const GutterOOBStyleInfo*>& styles) const;

 protected:
  Ref<SceneObject> PrefabRoot_;  // a template with pieces placed by hand; may be null
  SegmentExperience Experience_;
  RunnerMode::TrackLanes TrackLanes_;
  std::vector<PartInitializationData> Parts_;  // in the order they are built
  std::vector<GutterOOBStyleInfo> GutterOOBStyles_;
  std::vector<AdditionalArtInitializationData> AddedArtPieces_;
  std::vector<std::unique_ptr<IPickupPlacementPoint>> Pickups_;
  std::vector<CoinStringInfo> CoinStrings_;
  std::vector<JumpPadPlacementData> JumpPads_;
  std::vector<std::unique_ptr<IExtension>> ExtensionData_;
  int StartingLaneCount_ = 0, EndingLaneCount_ = 0;
  int LeftLaneCount_ = 0, RightLaneCount_ = 0;
  bool HasEndingLaneOverride_ = false;  // EndingLaneCount counts, whatever lanes are found there
  float VoxelGridOriginXOffset_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
