#include "game/track/experiences/experience_sequence.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<SequenceInterruption> NamesOf(SequenceInterruption) {
  using enum SequenceInterruption;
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

}  // namespace Ostrel::Nembra::RunnerMode
