/*
 * Holds references to the configurations, experiences and segment sequences that belong to one
 * road, and describes them to the type builder.
 */
#pragma once
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/experiences/linear_experience_sequence.h"
#include "game/track/experiences/sequenced_segment_experience.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

// Groups the assets of one designed road for its author. Nothing in a run reads it.
class Level final : public DataAsset {
 public:
  // Each field is paired with its name as a string, so a field that is added or renamed below
  // needs the same change here.
  static void Describe(TypeBuilder<Level>& type) {
    type.Field("TrackSystemConfiguration", &Level::TrackSystemConfiguration)
        .Field("TrackOrchestratorConfiguration", &Level::TrackOrchestratorConfiguration)
        .Field("LinearExperienceSequence", &Level::LinearExperienceSequence)
        .Field("EndingExperience", &Level::EndingExperience)
        .Field("SequencedSegmentExperience", &Level::SequencedSegmentExperience)
        .Field("SegmentSequence", &Level::SegmentSequence)
        .Field("EndingSegmentSequence", &Level::EndingSegmentSequence)
        .Field("EndingSegment", &Level::EndingSegment);
  }

  // The fields that share the name of their type hide it inside the class, so their types are
  // written with the namespace.
  Ref<RunnerMode::TrackSystemConfiguration> TrackSystemConfiguration;
  Ref<RunnerMode::TrackOrchestratorConfiguration> TrackOrchestratorConfiguration;
  Ref<RunnerMode::LinearExperienceSequence> LinearExperienceSequence;
  Ref<RunnerMode::SequencedSegmentExperience> EndingExperience, SequencedSegmentExperience;
  Ref<RunnerMode::SegmentSequence> SegmentSequence, EndingSegmentSequence;
  // The name differs from the type here, so no namespace is needed.
  Ref<TrackBlueprintTemplate> EndingSegment;
};

}  // namespace Ostrel::Nembra::RunnerMode
