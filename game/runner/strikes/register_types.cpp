#include "engine/data/register.h"
#include "game/runner/strikes/player_damage_component.h"

template <>
void engine::RegisterFolder<"game/runner/strikes">() {
  Register<Vantor::PlayerDamageComponent>("PlayerDamageComponent");
  Register<Vantor::PlayerDamageSettings>("PlayerDamageSettings");
}
