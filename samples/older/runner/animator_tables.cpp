/*
 * Creates each table at the first call and returns the same one ever after, so references to its
 * states and parameters stay valid until the program ends.
 */
#include "samples/older/runner/animator_tables.h"

namespace Ostrel::Nembra::RunnerMode {

const CHAR_CustomRunnerPawn::StateTable& CHAR_CustomRunnerPawn::States() {
  static const StateTable states;
  return states;
}
const CHAR_CustomRunnerPawn::ParameterTable& CHAR_CustomRunnerPawn::Parameters() {
  static const ParameterTable parameters;
  return parameters;
}
const CHAR_RunnerPawn::StateTable& CHAR_RunnerPawn::States() {
  static const StateTable states;
  return states;
}

}  // namespace Ostrel::Nembra::RunnerMode
