#include "engine/data/register.h"
#include "game/powers/make_runner_invincible_effect.h"
#include "game/powers/powers_table.h"
#include "game/powers/rows/power_effect_parsing.h"

template <>
void engine::RegisterFolder<"game/powers">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<PowersTable>("PowersTable");
  Register<PowersVFXCatalogAsset>("PowersVFXCatalogAsset");
  Vantor::Powers::RegisterEffect<Vantor::Powers::MakeRunnerInvincibleEffect>("MakeRunnerInvincibleEffect");
  AtReset(MetaPowerModifiers::ResetMultipliers);
}
