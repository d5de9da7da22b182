/*
 * Makes both effects known by type name and hands their Parse functions to the keyword parser. A
 * reset also clears the cached variable pointers, which would otherwise outlast it.
 */
#include "engine/data/register.h"
#include "game/powers/rows/power_effect_parsing.h"
#include "game/powers/values/game_value_effects.h"
#include "game/powers/values/vn_vars.h"

template <>
void engine::RegisterFolder<"game/powers/values">() {
  using namespace Vantor::Powers;
  Register<ModifyGameValueEffect>("ModifyGameValueEffect");
  Register<OverwriteGameValueBaseValueEffect>("OverwriteGameValueBaseValueEffect");
  PowerEffectParsing::Register(OverwriteGameValueBaseValueEffect::Parse);
  PowerEffectParsing::Register(ModifyGameValueEffect::Parse);
  AtReset(Vantor::VNVars::ForgetAllVariables);
}
