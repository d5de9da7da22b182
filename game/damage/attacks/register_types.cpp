/*
 * Registers the damage settings and the runner's damage component under their class names.
 */
#include "engine/data/register.h"
#include "game/damage/attacks/player_damage_component.h"

template <>
void engine::RegisterFolder<"game/damage/attacks">() {
  using namespace Vantor;
  Register<PlayerDamageSettings>("PlayerDamageSettings");
  Register<PlayerDamageComponent>("PlayerDamageComponent");
}
