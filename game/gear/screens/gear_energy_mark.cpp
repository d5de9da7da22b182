#include "game/gear/screens/gear_energy_mark.h"

#include "engine/objects/scene_object.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"

namespace Vantor::UI {

using GearSystem::GearHelper;

void GearEnergyMark::Describe(TypeBuilder<GearEnergyMark>& type) {
  type.Field("Sign", &GearEnergyMark::Sign_).Field("CountText", &GearEnergyMark::CountText_);
}

void GearEnergyMark::OnEnable() {
  Sign_->SetActive(false);
  if (auto* const purse = ServiceLocator::Find<EconomySystem>()) purse->Observe(this, &GearEnergyMark::OnPurseChanged);
  if (auto* const bag = ServiceLocator::Find<InventorySystem>()) bag->Observe(this, &GearEnergyMark::OnBagChanged);
}

void GearEnergyMark::OnDisable() {
  if (auto* const purse = ServiceLocator::Find<EconomySystem>())
    purse->StopObserving(this, &GearEnergyMark::OnPurseChanged);
  if (auto* const bag = ServiceLocator::Find<InventorySystem>())
    bag->StopObserving(this, &GearEnergyMark::OnBagChanged);
}

void GearEnergyMark::Show() {
  constexpr int Low = 1;  // energy for one more run
  auto* const player = VNTPlayerData::Instance();
  const auto runner = player ? player->GetCurrentRunnerInfo() : std::nullopt;
  const int energy = GearHelper::GetGearEnergy();
  CountText_->SetText(std::to_string(energy));
  Sign_->SetActive(runner && energy <= Low && !GearHelper::GetAllEquippedGear(*runner).empty());
}

}  // namespace Vantor::UI
