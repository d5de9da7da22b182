/*
 * Registers the naming validation steps under their type name.
 */
#include "engine/data/register.h"
#include "framework/core/validation/naming_validation_steps.h"

template <>
void engine::RegisterFolder<"framework/core/validation">() {
  Register<Ostrel::Nembra::GameCore::NamingValidationSteps>("NamingValidationSteps");
}
