/*
 * Registers the component, the settings and the splash effect of this folder under the names by
 * which data refers to them.
 */
#include "engine/data/register.h"
#include "game/runner/strikes/player_damage_component.h"
#include "game/runner/strikes/splash_damage_visual_effect.h"

template <>
void engine::RegisterFolder<"game/runner/strikes">() {
  Register<Vantor::PlayerDamageComponent>("PlayerDamageComponent");
  Register<Vantor::PlayerDamageSettings>("PlayerDamageSettings");
  Register<Vantor::SplashDamageVisualEffect>("SplashDamageVisualEffect");
}
