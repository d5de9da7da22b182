#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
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

// What other features write into the configuration of a road: how hard its guards are, how dense its coins, which
// perks.
class IOrchestratorExtensionData : public engine::Part {};

class IDifficultySequence {
 public:
  virtual ~IDifficultySequence() = default;
  virtual const std::string& Name() const = 0;
  virtual Ref<Tag> SelectDifficulty(float distanceFromStart) const = 0;  // metres
  virtual float GetRelativeDifficulty(float distanceFromStart) const = 0;  // from 0 to 1
  virtual std::vector<Ref<Tag>> AllDifficulties() const = 0;
};

// A plain stretch behind a fork, so that what bends away does not meet its neighbour.
struct JunctionBufferConfiguration {
  bool UseBufferSegments = false;
  Ref<TrackSegmentBlueprintContract> BufferBlueprintContract;
  std::vector<Ref<Tag>> DifficultiesToIgnore;  // no buffer at these

  static void Describe(TypeBuilder<JunctionBufferConfiguration>& type);
};

// What a road is made of. A run works on a copy.
class TrackOrchestratorConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackOrchestratorConfiguration>& type);
  void CheckContent(const Reader& reader) const;

  template <class T>
  const T* TryGetExtension() const {  // null when it has none
    for (const auto& extension : Extensions) {
      if (const T* found = dynamic_cast<const T*>(extension.get())) return found;
    }
    return nullptr;
  }
  bool RunHasEnding() const { return EndBehaviour == EndOfSequenceBehaviour::EndRun; }
  std::vector<Ref<BaseExperience>> GetAllReferencedExperiences() const;  // that the road can have
  std::vector<Ref<Tag>> AllDifficulties() const;

  std::string TrackID = "Track";

  float StartingAreaLength = 0;  // metres; 0: none
  Ref<BaseExperience> StartingExperience;  // there
  Ref<BaseExperience> EndingExperience;  // after the end of a sequence that ends the run
  bool GenerateExperienceSequence = false;  // by GeneratorConfiguration; else ExperienceSequence is played
  Ref<BaseExperienceSequence> ExperienceSequence;
  Ref<BaseExperienceSequenceGenerator> GeneratorConfiguration;
  EndOfSequenceBehaviour EndBehaviour = EndOfSequenceBehaviour::Loop;
  float GenerationLength = 32;  // metres, of a generated road that ends
  std::string SegmentThemeAddressable;  // of experiences without a theme of their own, when nothing comes before them

  bool PlanTransition = false;  // by TransitionPlanner
  float MinDistanceBetweenTransitions = 0;  // metres
  Ref<BaseTransitionPlanner> TransitionPlanner;
  bool GenerateNonChoiceJunction = false;  // forks and bends between transitions
  JunctionSettings Junctions;  // its Override flags say nothing here
  RunnerMode::JunctionBufferConfiguration JunctionBufferConfiguration;

  Ref<IDifficultySequence> DifficultySequence;  // null: always DefaultDifficulty
  Ref<Tag> DefaultDifficulty;

  WeightedList<PowersTableEntryHandleWeightedListElement> DefaultPowers;  // of experiences without powers of their own
  float DistanceBetweenPowerPickupSegments = 0;  // metres, at least
  float ChanceToSpawnPowerPickup = 0;  // from 0 to 1, for each stretch beyond that distance

  bool HasTrackSystemSeedOverride = false;
  int TrackSystemSeed = 0;  // in place of a random one
  Ref<AccelerationSettingsAsset> AccelerationSettings;
  Ref<Vantor::Enemies::GameEscalationData> GameEscalationData;
  std::vector<std::unique_ptr<IOrchestratorExtensionData>> Extensions;
};

struct TrackLayoutPlannerConfiguration {
  bool OverrideTheme = false;  // the whole road lies in one land
  std::string OverrideSegmentThemeRef;  // this one, as the address of its theme

  static void Describe(TypeBuilder<TrackLayoutPlannerConfiguration>& type);
};

// Names a configuration without loading it: for cells of the map.
class TrackSystemConfigurationHeader final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackSystemConfigurationHeader>& type);
  void CheckContent(const Reader& reader) const;

  std::string Asset;  // its address
};

// How far ahead it is planned, and from what. A run works on copies of both.
class TrackSystemConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackSystemConfiguration>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;  // adds the twins of its stretches

  std::string SystemID = "System";
  Ref<TrackOrchestratorConfiguration> OrchestratorConfig;
  TrackLayoutPlannerConfiguration LayoutPlannerConfig;
  std::vector<Ref<TrackBlueprintTemplate>> BlueprintTemplates;
  Ref<TrackBlueprintTemplate> DefaultTemplate;  // when no other will do: a plain straight
  Vec3 StartingPosition{0, 0, 10};
  float MinimumDistanceAheadToEnsure = 400;  // metres; road that must stand
  float MinimumDistanceAheadToPlan = 200;  // metres; the larger one counts
  int MinimumNumberOfSegmentAheadToEnsure = 2;

 private:
  void CheckThatStretchesFit(const Reader& reader) const;
};

// From which a start picks by id, in whatever letter case. An unknown id gives the default, and is logged.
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
