#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/objects/try_find.h"
#include "framework/tags/tag.h"
#include "game/powers/powers_table_entry_handle.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/planning/junction_settings.h"

namespace Vantor::Enemies {
class GameEscalationData;
}

namespace Ostrel::Nembra::RunnerMode {

class AccelerationSettingsAsset;
class BaseTransitionPlanner;
class SegmentTheme;
class TrackBlueprintTemplate;

// Data of other features in the configuration of a road, such as the strength of guards or the density of coins.
class IOrchestratorExtensionData : public engine::Part {};

class IDifficultySequence {
 public:
  virtual ~IDifficultySequence() = default;
  virtual const std::string& Name() const = 0;
  virtual Ref<Tag> SelectDifficulty(float distanceFromStart) const = 0;  // `distanceFromStart` in metres
  virtual float GetRelativeDifficulty(float distanceFromStart) const = 0;  // from 0 to 1
  virtual std::vector<Ref<Tag>> AllDifficulties() const = 0;
};

// A plain stretch behind a fork, which keeps the bending ways apart from each other.
struct JunctionBufferConfiguration {
  bool UseBufferSegments = false;
  Ref<TrackSegmentBlueprintContract> BufferBlueprintContract;
  std::vector<Ref<Tag>> DifficultiesToIgnore;  // no buffer at these difficulties

  static void Describe(TypeBuilder<JunctionBufferConfiguration>& type);
};

// The content of a road: experiences, transitions, junctions, difficulty, powers. A run changes a copy of it.
class TrackOrchestratorConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackOrchestratorConfiguration>& type);
  void CheckContent(const Reader& reader) const;

  template <class T>
  const T* TryGetExtension() const {  // null if the road has no such data
    return TryFind<const T>(Extensions);
  }
  bool RunHasEnding() const { return EndBehaviour == EndOfSequenceBehaviour::EndRun; }
  Ref<BaseExperienceInstigator> Instigator() const;  // the road begins with it
  std::vector<Ref<BaseExperience>> GetAllReferencedExperiences() const;  // all experiences that can come on the road
  std::vector<Ref<Tag>> AllDifficulties() const;
  // Gives another road the same sequence, difficulty, powers, seed and length of the starting area. Its theme, its
  // junctions and its end stay as they are.
  void CopyTo(TrackOrchestratorConfiguration& target) const;
  Ref<Vantor::Enemies::GameEscalationData> GameEscalationData();  // a road without one makes an empty one, and keeps it
  void SetGameEscalationData(Ref<Vantor::Enemies::GameEscalationData> data) { GameEscalationData_ = data; }

  std::string TrackID = "Track";

  float StartingAreaLength = 0;  // metres; 0: no starting area
  Ref<BaseExperience> StartingExperience;  // experience for the starting area
  Ref<BaseExperience> EndingExperience;  // follows the sequence if EndBehaviour is EndRun
  // True: GeneratorConfiguration makes the sequence; false: ExperienceSequence is used.
  bool GenerateExperienceSequence = false;
  Ref<BaseExperienceSequence> ExperienceSequence;
  Ref<BaseExperienceSequenceGenerator> GeneratorConfiguration;
  EndOfSequenceBehaviour EndBehaviour = EndOfSequenceBehaviour::Loop;
  float GenerationLength = 32;  // metres; length of a generated road that ends
  std::string SegmentThemeAddressable;  // for experiences without a theme at the start of the road

  bool PlanTransition = false;  // true: TransitionPlanner adds transitions to other sequences
  float MinDistanceBetweenTransitions = 0;  // metres
  Ref<BaseTransitionPlanner> TransitionPlanner;
  bool GenerateNonChoiceJunction = false;  // adds forks and bends between transitions
  JunctionSettings Junctions;  // these always count; the Override flags are ignored here
  RunnerMode::JunctionBufferConfiguration JunctionBufferConfiguration;

  Ref<IDifficultySequence> DifficultySequence;  // null: always DefaultDifficulty
  Ref<Tag> DefaultDifficulty;

  WeightedList<PowersTableEntryHandleWeightedListElement> DefaultPowers;  // for experiences without powers of their own
  float DistanceBetweenPowerPickupSegments = 0;  // metres, minimum
  float ChanceToSpawnPowerPickup = 0;  // from 0 to 1, for each stretch beyond that distance

  bool HasTrackSystemSeedOverride = false;
  int TrackSystemSeed = 0;  // replaces the random seed
  Ref<AccelerationSettingsAsset> AccelerationSettings;
  std::vector<std::unique_ptr<IOrchestratorExtensionData>> Extensions;

 private:
  Ref<Vantor::Enemies::GameEscalationData> GameEscalationData_;
  Owned<DataAsset> ownEscalationData_;
};

struct TrackLayoutPlannerConfiguration {
  bool OverrideTheme = false;  // one theme for the whole road
  std::string OverrideSegmentThemeRef;  // address of that theme
  float MetersOfSafeAreaAtStartOfTrack = 0;  // ignored: StartingAreaLength counts

  static void Describe(TypeBuilder<TrackLayoutPlannerConfiguration>& type);
};

// Names a configuration without loading it, for cells of the map.
class TrackSystemConfigurationHeader : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackSystemConfigurationHeader>& type);
  void CheckContent(const Reader& reader) const;

  const std::string& Asset() const { return Asset_; }  // address of the configuration
  void SetAsset(std::string address);
  virtual void OnAssetAssigned() {}  // called when the address has changed

 private:
  std::string Asset_;
};

// A road's content, its stretches and how far ahead it is planned. A run changes a copy of it.
class TrackSystemConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackSystemConfiguration>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;  // adds the mirror images of its stretches

  bool HasSeedOverride() const { return OrchestratorConfig->HasTrackSystemSeedOverride; }
  int TrackSystemSeed() const { return OrchestratorConfig->TrackSystemSeed; }

  std::string SystemID = "System";
  Ref<TrackSystemConfigurationHeader> Header;  // the asset that names this configuration; may be null
  Ref<TrackOrchestratorConfiguration> OrchestratorConfig;
  TrackLayoutPlannerConfiguration LayoutPlannerConfig;
  std::vector<Ref<TrackBlueprintTemplate>> BlueprintTemplates;
  Ref<TrackBlueprintTemplate> DefaultTemplate;  // a plain straight, used if no other stretch fits
  Vec3 StartingPosition{0, 0, 10};
  float MinimumDistanceAheadToEnsure = 400;  // metres of road that must be built
  float MinimumDistanceAheadToPlan = 200;  // metres; the larger of both values counts
  int MinimumNumberOfSegmentAheadToEnsure = 2;

 private:
  void CheckThatStretchesFit(const Reader& reader) const;
};

// Finds a configuration by its id, ignoring case. An unknown id returns the default and logs an error.
class TrackOrchestratorConfigurationCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackOrchestratorConfigurationCollection>& type);
  Ref<TrackOrchestratorConfiguration> GetDefaultOrchestrator(const std::string& id) const;

 private:
  Ref<TrackOrchestratorConfiguration> DefaultOrchestrator_;
  std::vector<Ref<TrackOrchestratorConfiguration>> Orchestrators_;
};

class TrackSystemConfigurationCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackSystemConfigurationCollection>& type);
  Ref<TrackSystemConfiguration> GetDefaultSystem(const std::string& id) const;

 private:
  Ref<TrackSystemConfiguration> DefaultSystem_;
  std::vector<Ref<TrackSystemConfiguration>> Systems_;
};

}  // namespace Ostrel::Nembra::RunnerMode
