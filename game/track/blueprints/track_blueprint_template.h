#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "framework/objects/try_find.h"
#include "game/track/blueprints/coin_string_info.h"
#include "game/track/experiences/segment_experience.h"
#include "game/track/lanes/track_lanes.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

class PowerPickup;
class TrackBlueprintComponentRootDefault;
class TrackBlueprintInstance;

// A place on a stretch where a power may lie.
class IPickupPlacementPoint : public engine::Part {
 public:
  // Values of PickupID() in place of a power's id: a random power only if the run wants to give one, and always a
  // random power.
  static constexpr int SometimesSpawnRandomPower = -1, ForceSpawnRandomPower = -2;

  virtual Vec3 Position() const = 0;  // metres, in the stretch
  virtual Quat Rotation() const = 0;
  virtual int PickupID() const = 0;
  virtual bool AllowsPickupWithID(int id) const = 0;
  virtual void HandlePickupCreatedForPoint(PowerPickup&) const {}
  virtual std::string ToString() const = 0;
};

class PickupPlacementPoint : public IPickupPlacementPoint {
 public:
  explicit PickupPlacementPoint(Vec3 position = Vec3{0}, int powerID = SometimesSpawnRandomPower)
      : Position_(position), PowerID_(powerID) {}
  PickupPlacementPoint(Vec3 position, Quat rotation, int powerID)
      : Position_(position), Rotation_(rotation), PowerID_(powerID) {}
  static void Describe(TypeBuilder<PickupPlacementPoint>& type);

  Vec3 Position() const override { return Position_; }
  Quat Rotation() const override { return Rotation_; }
  int PickupID() const override { return PowerID_; }
  bool AllowsPickupWithID(int id) const override {
    return PowerID_ == SometimesSpawnRandomPower || PowerID_ == ForceSpawnRandomPower || PowerID_ == id;
  }
  std::string ToString() const override;

 private:
  Vec3 Position_;  // metres, in the stretch
  Quat Rotation_{1, 0, 0, 0};
  int PowerID_;  // an id, or one of the two negative values of IPickupPlacementPoint
};

// A gift with a box of its own in which runners take it, as over a jump pad.
class CustomColliderPickupPlacementPoint final : public PickupPlacementPoint {
 public:
  static void Describe(TypeBuilder<CustomColliderPickupPlacementPoint>& type);
  void HandlePickupCreatedForPoint(PowerPickup& pickup) const override;

 private:
  Vec3 ColliderBounds_{1};  // metres, around the gift
};

// Data of other features in a stretch, such as the places of guards. All copies of the stretch share one record, so
// objects that it makes must hang below the root of the copy.
class IExtension : public engine::Part {
 public:
  virtual void OnSegmentInstantiated(TrackBlueprintInstance& instance) = 0;
};

// One layout of gutters and scenery beside a stretch, for lands with one of its motifs.
struct GutterOOBStyleInfo {
  std::vector<PartInitializationData> Parts;
  std::vector<Ref<Tag>> Tags;  // the motifs
  bool IsDefault = false;  // serves every motif that no other layout names

  static void Describe(TypeBuilder<GutterOOBStyleInfo>& type);
  bool ContainsMotifTag(const Ref<Tag>& motif) const;
  bool HasNoMotifTagsAndIsNotDefault() const { return Tags.empty() && !IsDefault; }  // no land can use it then
  void UpdateParts(const std::vector<PartInitializationData>* parts);  // null changes nothing
  std::string ToString() const;  // "mossvale,sands | Default"
};

// Scenery without behaviour.
struct AdditionalArtInitializationData {
  Ref<SceneObject> Prefab;  // template of the scenery
  Vec3 Position{0};  // metres, in the stretch
  Quat Rotation{1, 0, 0, 0};

  static void Describe(TypeBuilder<AdditionalArtInitializationData>& type);
};

// A stretch of road as it was designed. Runs never change it.
class TrackBlueprintTemplate : public DataAsset {
 public:
  static constexpr std::string_view NamePrefix = "SBLUEPRINT_";
  static std::string WithoutPrefix(std::string name);  // the name of a stretch for reports and logs
  static void Describe(TypeBuilder<TrackBlueprintTemplate>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  // The mirror image of this stretch, null if there is none. Roads are made of both.
  virtual Ref<TrackBlueprintTemplate> Twin() const { return nullptr; }

  // Adds a component to a copy of PrefabRoot that has no ITrackBlueprintComponentRoot; null if it has one.
  virtual TrackBlueprintComponentRootDefault* TryAddDefaultComponentRoot(SceneObject& blueprintPrefabInstance) const;

  const SegmentExperience& Experience() const { return Experience_; }
  const RunnerMode::TrackLanes& TrackLanes() const { return TrackLanes_; }
  const std::vector<PartInitializationData>& Parts() const { return Parts_; }
  const std::vector<GutterOOBStyleInfo>& GutterOOBStyles() const { return GutterOOBStyles_; }
  const std::vector<AdditionalArtInitializationData>& AddedArtPieces() const { return AddedArtPieces_; }
  Ref<SceneObject> PrefabRoot() const { return PrefabRoot_; }
  // Places of the powers, from whichever of the two lists the file has. They live as long as the stretch.
  std::vector<const IPickupPlacementPoint*> Pickups() const;
  std::vector<const PickupPlacementPoint*> PickupPlacementPoints() const;  // those of this class in the newer list
  bool UsingLegacyPickups() const { return Pickups_.empty() && !PickupPlacementPoints_.empty(); }
  const std::vector<CoinStringInfo>& CoinStrings() const { return CoinStrings_; }
  const std::vector<std::unique_ptr<IExtension>>& Extensions() const { return ExtensionData_; }
  const std::vector<JumpPadPlacementData>& JumpPads() const { return JumpPads_; }
  int StartingLaneCount() const { return StartingLaneCount_; }
  int EndingLaneCount() const { return EndingLaneCount_; }
  int LeftLaneCount() const { return LeftLaneCount_; }  // number of lanes in a fork's left way out
  int RightLaneCount() const { return RightLaneCount_; }
  bool HasEndingLaneOverride() const { return HasEndingLaneOverride_; }
  float VoxelGridOriginXOffset() const { return VoxelGridOriginXOffset_; }  // metres to the side

  template <class T>
  const T* TryGetExtensionData() const {  // null if the stretch has none
    return TryFind<const T>(ExtensionData_);
  }
  bool HasPowerSpawnPointThatCanHost(int powerID) const;
  bool IsCurvingInDirection(bool left) const;  // whether the outermost way out on that side bends
  bool DoesNotHaveDefaultStyle() const;  // true if no layout of gutters and scenery is a default one
  // Appends the layouts that name the motif, else the default ones. Logs an error when both are missing.
  void GetAllGutterOOBStylesForMotif(const Ref<Tag>& motif, std::vector<const GutterOOBStyleInfo*>& styles) const;

 protected:
  void LeaveOutMissingPieces();  // so that nobody has to ask for them

  Ref<SceneObject> PrefabRoot_;  // template with pieces placed by hand; may be null
  SegmentExperience Experience_;
  RunnerMode::TrackLanes TrackLanes_;
  std::vector<PartInitializationData> Parts_;  // in building order
  std::vector<GutterOOBStyleInfo> GutterOOBStyles_;
  std::vector<AdditionalArtInitializationData> AddedArtPieces_;
  std::vector<std::unique_ptr<IPickupPlacementPoint>> Pickups_;
  std::vector<PickupPlacementPoint> PickupPlacementPoints_;  // in older files; only read if Pickups_ is empty
  std::vector<CoinStringInfo> CoinStrings_;
  std::vector<JumpPadPlacementData> JumpPads_;
  std::vector<std::unique_ptr<IExtension>> ExtensionData_;
  int StartingLaneCount_ = 0, EndingLaneCount_ = 0;
  int LeftLaneCount_ = 0, RightLaneCount_ = 0;
  bool HasEndingLaneOverride_ = false;  // EndingLaneCount holds even if the stretch's lanes say otherwise
  float VoxelGridOriginXOffset_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
