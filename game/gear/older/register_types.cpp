/*
 * Hands the engine the types of the folder "game/gear/older", each paired with a name in quotes.
 * The whole list sits in one specialisation of RegisterFolder, chosen by the folder's path.
 */
#include "engine/data/register.h"
#include "game/gear/older/active_gear_effect.h"
#include "game/gear/older/character_upgrade_menu.h"
#include "game/gear/older/dismantle_result_popup.h"
#include "game/gear/older/gear_equipment_data.h"
#include "game/gear/older/legacy_gear_widget.h"
#include "game/gear/older/stat_lines.h"
#include "game/gear/older/whip_tool_controller.h"

// A full specialisation is an ordinary function, so the program may hold just one definition for
// this path.
template <>
void engine::RegisterFolder<"game/gear/older">() {
  using namespace Vantor::GearSystem;
  using namespace Vantor::RewardsSystem;
  // The name is a literal of its own: renaming a class in C++ leaves its registered name as it
  // was.
  Register<LegacyGearSettings>("LegacyGearSettings");
  Register<GearTable>("GearTable");
  Register<GearEquipmentData>("GearEquipmentData");
  Register<ActivatePawnGearOnEnableBehaviour>("ActivatePawnGearOnEnableBehaviour");
  Register<BootCoinsActiveEffect>("BootCoinsActiveEffect");
  Register<WhipGear>("WhipGear");
  Register<WhipMetalDetectorEffect>("WhipMetalDetectorEffect");
  Register<GearCooldownUI>("GearCooldownUI");
  Register<WhipToolController>("WhipToolController");
  Register<GearStat_UI>("GearStat_UI");
  Register<GearStat_UI2>("GearStat_UI2");
  Register<FusionStat>("FusionStat");
  Register<LegacyGearWidgetSetup>("LegacyGearWidgetSetup");
  Register<UI_Popup_DismantleResult>("UI_Popup_DismantleResult");
  // Vantor::UI is not opened above, so the type is written in full, while its registered name
  // stays without the namespace.
  Register<Vantor::UI::EquipmentInfoPopup>("EquipmentInfoPopup");
  Register<Vantor::UI::CharacterUpgradeMenu>("CharacterUpgradeMenu");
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
