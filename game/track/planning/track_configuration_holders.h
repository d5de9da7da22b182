/*
 * Two data assets hold lists of references, one of roads and one of difficulties, and each type
 * names its fields to the engine through its static Describe.
 */
#pragma once
#include <vector>

#include "game/names.h"
#include "game/track/planning/difficulty_sequence.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor {

struct TrackConfiguration {
  // The type is written with its namespaces because the member bears the same name, which would
  // hide the type inside the struct.
  Ref<Ostrel::Nembra::RunnerMode::TrackSystemConfiguration> TrackSystemConfiguration;
  Ref<TrackOrchestratorConfiguration> TrackOrchestrators;

  static void Describe(TypeBuilder<TrackConfiguration>& type) {
    type.Field("TrackSystemConfiguration", &TrackConfiguration::TrackSystemConfiguration)
        .Field("TrackOrchestrators", &TrackConfiguration::TrackOrchestrators);
  }
};

// The roads that developers can choose.
class TrackConfigurationHolderSO final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TrackConfigurationHolderSO>& type) {
    // Names the list only; the field names of an entry are given in TrackConfiguration::Describe.
    type.Field("TrackConfigurations", &TrackConfigurationHolderSO::TrackConfigurations);
  }
  std::vector<TrackConfiguration> TrackConfigurations;
};

// The difficulties that developers can choose.
class DifficultySequenceHolderSO final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DifficultySequenceHolderSO>& type) {
    type.Field("DifficultySequences", &DifficultySequenceHolderSO::DifficultySequences);
  }
  std::vector<Ref<LinearDifficultySequence>> DifficultySequences;
};

}  // namespace Vantor
