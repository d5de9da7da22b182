// Stand-in: no gift lies on the road yet.
#include "game/powers/power_pickup.h"

namespace Ostrel::Nembra::RunnerMode {

void PowerPickup::Clear() {}

PowerPickup* PowerPickupSpawner::SpawnByID(int, Vec3, Quat) { return nullptr; }

}  // namespace Ostrel::Nembra::RunnerMode
