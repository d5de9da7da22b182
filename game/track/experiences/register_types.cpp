/*
 * Registers each asset class of this folder under a text equal to its class name. The folder path
 * in the template argument selects this specialisation, so a caller has to spell it exactly the
 * same. Structs that occur only as fields, such as SegmentSequenceDifficultyCollection, have no
 * entry.
 */
#include "engine/data/register.h"
#include "game/track/experiences/compound_experience.h"
#include "game/track/experiences/experience_sequence_generators.h"
#include "game/track/experiences/sequenced_segment_experience.h"

template <>
void engine::RegisterFolder<"game/track/experiences">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<CompoundExperience>("CompoundExperience");
  Register<CompoundExperienceSequenceGenerator>("CompoundExperienceSequenceGenerator");
  Register<ContractExperience>("ContractExperience");
  Register<ExperienceCurveExtension>("ExperienceCurveExtension");
  Register<LinearExperienceSequence>("LinearExperienceSequence");
  Register<RandomLinearExperienceSequenceGenerator>("RandomLinearExperienceSequenceGenerator");
  Register<SegmentSequence>("SegmentSequence");
  Register<SequencedSegmentExperience>("SequencedSegmentExperience");
}
