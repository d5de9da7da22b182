/*
 * Registers the operation that changes a number, and its configuration, under the names of their
 * classes.
 */
#include "engine/data/register.h"
#include "game/powers/modifiers/attribute_modifier_operation.h"

template <>
void engine::RegisterFolder<"game/powers/modifiers">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<AttributeModifierOperation>("AttributeModifierOperation");
  Register<AttributeModifierOperationConfiguration>("AttributeModifierOperationConfiguration");
}
