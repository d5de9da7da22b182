// Stand-in: nobody has powers yet.
#include "game/powers/active_powers.h"

#include "engine/errors/errors.h"
#include "game/powers/power_pickup.h"

namespace Ostrel::Nembra::RunnerMode {

void ActivePowers::ActivatePower(std::shared_ptr<Power>) {}
Power* ActivePowers::GetActivePowerByID(int) const { return nullptr; }
void ActivePowers::GetAllActivePowers(std::vector<std::shared_ptr<Power>>& list) const { list.clear(); }
void ActivePowers::Tick(const CountdownStats&) {}
void ActivePowers::Reset() {}

std::shared_ptr<Power> Power::CreateFrom(const PowersTableEntry&) { return nullptr; }
std::shared_ptr<Power> PowerPickup::GetPower() const { return nullptr; }
const PowersTableEntry& PowersTableEntryHandle::GetEntry() const { throw NotFound("There is no table of powers yet."); }

}  // namespace Ostrel::Nembra::RunnerMode
