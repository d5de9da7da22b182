/*
 * Names the enum values of sequences and holds the generator parts that need complete types, among
 * them the conversion from a configuration to its generator.
 */
#include "game/track/experiences/experience_sequence.h"

#include "engine/errors/errors.h"
#include "game/track/experiences/experience_sequence_node_layout.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<SequenceInterruption> NamesOf(SequenceInterruption) {
  using enum SequenceInterruption;
  // Static, so that the names are still there after the return; the parameter only picks the
  // overload.
  static constexpr std::pair<std::string_view, SequenceInterruption> names[] = {
      {"None", None}, {"NonChoiceJunction", NonChoiceJunction}, {"Transition", Transition}};
  return names;
}

EnumNames<EndOfSequenceBehaviour> NamesOf(EndOfSequenceBehaviour) {
  using enum EndOfSequenceBehaviour;
  static constexpr std::pair<std::string_view, EndOfSequenceBehaviour> names[] = {
      {"UseLastExperience", UseLastExperience}, {"Loop", Loop}, {"EndRun", EndRun}};
  return names;
}

// Defined here and not in the header, where the returned type is only declared.
ExperienceSequenceNodeLayout BaseExperienceSequenceGenerator::GetExperienceSequenceNodeLayout(float) const {
  throw NotImplemented("A generator knows its sequence only while it plays");
}

BaseExperienceSequenceGenerator& ExperienceSequenceGeneratorFactory::CreateExperienceSequenceGenerator(
    IExperienceSequenceGeneratorConfiguration* configuration) {
  // Creates nothing: the reference is to the caller's own object, which must outlive its use. A
  // null configuration fails the cast too and ends in the throw.
  if (auto* const generator = dynamic_cast<BaseExperienceSequenceGenerator*>(configuration)) return *generator;
  throw OutOfRange("The configuration is no generator", "configuration");
}

}  // namespace Ostrel::Nembra::RunnerMode
