/*
 * Registers the asset type for trigger functions under its own class name.
 */
#include "engine/data/register.h"
#include "framework/utilities/reflection/static_functions.h"

template <>
void engine::RegisterFolder<"framework/utilities/reflection">() {
  Register<Ostrel::Nembra::Utilities::TriggerFunctionAsset>("TriggerFunctionAsset");
}
