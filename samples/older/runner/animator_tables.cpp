#include "samples/older/runner/animator_tables.h"

namespace Ostrel::Nembra::RunnerMode {

const CHAR_CustomRunnerPawn::StateTable& CHAR_CustomRunnerPawn::States() {
  static const StateTable states;
  return states;
}
const CHAR_RunnerPawn::StateTable& CHAR_RunnerPawn::States() {
  static const StateTable states;
  return states;
}

}  // namespace Ostrel::Nembra::RunnerMode
