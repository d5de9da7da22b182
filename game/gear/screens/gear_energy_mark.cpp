/*
 * Switches a child object on or off by the energy balance and the gear of the current runner.
 * OnCreate observes purse and bag; both handlers, like OnEnable, end in Show, which works out the
 * answer afresh.
 */
#include "game/gear/screens/gear_energy_mark.h"

#include "engine/objects/scene_object.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"

namespace Vantor::UI {

using GearSystem::GearHelper;

void GearEnergyMark::Describe(TypeBuilder<GearEnergyMark>& type) { type.Field("Sign", &GearEnergyMark::Sign_); }

void GearEnergyMark::OnCreate() {
  Services().Resolve<EconomySystem>().Observe(this, &GearEnergyMark::OnPurseChanged);
  Services().Resolve<InventorySystem>().Observe(this, &GearEnergyMark::OnBagChanged);
}

void GearEnergyMark::Show() {
  constexpr int Low = 1;  // energy for one more run
  const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo();
  // Energy 1 shows the sign, 2 hides it. The runner is tested first, as it is dereferenced last.
  Sign_->SetActive(runner && GearHelper::GetGearEnergy() <= Low && !GearHelper::GetAllEquippedGear(*runner).empty());
}

}  // namespace Vantor::UI
