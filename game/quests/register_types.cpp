#include "engine/data/register.h"
#include "game/quests/initialize_quests_boot_step.h"

template <>
void engine::RegisterFolder<"game/quests">() {
  using namespace Vantor::Quests;
  Register<InitializeQuestsBootStep>("InitializeQuestsBootStep");
}
