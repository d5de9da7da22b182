// Stand-in: no gift lies on the road yet.
#include "game/powers/power_pickup.h"

#include "game/powers/power.h"

namespace Ostrel::Nembra::RunnerMode {

std::shared_ptr<Power> PowerPickup::GetPower() const { return Power::CreateFrom(handle_.GetEntry()); }
void PowerPickup::Clear() {}

PowerPickup* PowerPickupSpawner::SpawnByID(int, Vec3, Quat) { return nullptr; }

}  // namespace Ostrel::Nembra::RunnerMode
