/*
 * Hands out the state, parameter and layer tables of both animator controllers, each as a
 * function-local static: the first call builds the table and later calls return the same object,
 * so references and pointers into it stay valid while the program runs.
 */
#include "game/animator_tables.h"

namespace Ostrel::Nembra::RunnerMode {

const CHAR_RunnerPawn_Base::StateTable& CHAR_RunnerPawn_Base::States() {
  static const StateTable states;
  return states;
}
const CHAR_RunnerPawn_Base::ParameterTable& CHAR_RunnerPawn_Base::Parameters() {
  static const ParameterTable parameters;
  return parameters;
}
const CHAR_RunnerPawn_Base::LayerTable& CHAR_RunnerPawn_Base::Layers() {
  static const LayerTable layers;
  return layers;
}

const CHAR_Gharrow::StateTable& CHAR_Gharrow::States() {
  static const StateTable states;
  return states;
}
const CHAR_Gharrow::ParameterTable& CHAR_Gharrow::Parameters() {
  static const ParameterTable parameters;
  return parameters;
}
const CHAR_Gharrow::LayerTable& CHAR_Gharrow::Layers() {
  static const LayerTable layers;
  return layers;
}

}  // namespace Ostrel::Nembra::RunnerMode
