#include "engine/data/register.h"
#include "game/perks/on_the_road/perk_choice_jump.h"
#include "game/perks/on_the_road/perk_randomizer.h"

template <>
void engine::RegisterFolder<"game/perks/on_the_road">() {
  using namespace Vantor::PerkChoice;
  Register<CheckRunnerState>("CheckRunnerState");
  Register<PerkChoiceJumpPad>("PerkChoiceJumpPad");
  Register<PerkPositionRandomizer>("PerkPositionRandomizer");
  Register<PerkRandomizer>("PerkRandomizer");
}
