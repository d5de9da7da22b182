#include "engine/data/register.h"
#include "game/gear/older/active_gear_effect.h"
#include "game/gear/older/gear_equipment_data.h"
#include "game/gear/older/whip_tool_controller.h"

template <>
void engine::RegisterFolder<"game/gear/older">() {
  using namespace Vantor::GearSystem;
  using namespace Vantor::RewardsSystem;
  Register<LegacyGearSettings>("LegacyGearSettings");
  Register<GearTable>("GearTable");
  Register<GearEquipmentData>("GearEquipmentData");
  Register<ActivatePawnGearOnEnableBehaviour>("ActivatePawnGearOnEnableBehaviour");
  Register<BootCoinsActiveEffect>("BootCoinsActiveEffect");
  Register<WhipGear>("WhipGear");
  Register<WhipMetalDetectorEffect>("WhipMetalDetectorEffect");
  Register<GearCooldownUI>("GearCooldownUI");
  Register<WhipToolController>("WhipToolController");
  Register<RewardExperience>("RewardExperience");
  Register<RewardCoin>("RewardCoin");
  Register<RewardGem>("RewardGem");
  Register<RewardMapFragment>("RewardMapFragment");
  Register<RewardGearFragment>("RewardGearFragment");
  Register<RewardStone>("RewardStone");
  Register<RewardTalent>("RewardTalent");
  Register<RewardGear>("RewardGear");
  Register<RewardProbabilitiesList>("RewardProbabilitiesList");
}
