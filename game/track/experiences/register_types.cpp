#include "engine/data/register.h"
#include "game/track/experiences/contract_experience.h"

template <>
void engine::RegisterFolder<"game/track/experiences">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<ContractExperience>("ContractExperience");
}
