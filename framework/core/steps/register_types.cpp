/*
 * Registers the step sequence asset under its type name.
 */
#include "engine/data/register.h"
#include "framework/core/steps/step_sequence.h"

template <>
void engine::RegisterFolder<"framework/core/steps">() {
  Register<Ostrel::Nembra::GameCore::StepSequenceAsset>("StepSequenceAsset");
}
