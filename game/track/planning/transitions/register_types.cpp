#include "engine/data/register.h"
#include "game/track/planning/difficulty_sequence.h"

template <>
void engine::RegisterFolder<"game/track/planning/transitions">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<LinearDifficultySequence>("LinearDifficultySequence");
}
