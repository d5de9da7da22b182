// Stand-in: nobody has powers yet.
#include "game/powers/active_powers.h"

namespace Ostrel::Nembra::RunnerMode {

Power* ActivePowers::GetActivePowerByID(int) const { return nullptr; }

}  // namespace Ostrel::Nembra::RunnerMode
