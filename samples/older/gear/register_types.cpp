/*
 * Registers the component, data and reward types of the older gear, each under a name given as
 * text that matches its class or alias name. The calls do not build on one another; none uses the
 * result of another. Reward itself is absent: its constructor is protected, so it exists only as
 * the base of the reward types below.
 */
#include "engine/data/register.h"
#include "samples/older/gear/active_gear_effect.h"
#include "samples/older/gear/backpack.h"
#include "samples/older/gear/character_upgrade_menu.h"
#include "samples/older/gear/dismantle_result_popup.h"
#include "samples/older/gear/gear_equipment_data.h"
#include "samples/older/gear/inventory_popup.h"
#include "samples/older/gear/legacy_gear_widget.h"
#include "samples/older/gear/older_gear_page.h"
#include "samples/older/gear/stat_lines.h"
#include "samples/older/gear/whip_tool_controller.h"

// The folder's path is the template argument, so this specialisation belongs to this folder alone.
template <>
void engine::RegisterFolder<"samples/older/gear">() {
  using namespace Vantor::GearSystem;
  using namespace Vantor::RewardsSystem;
  Register<LegacyGearSettings>("LegacyGearSettings");
  Register<GearTable>("GearTable");
  Register<Backpack>("Backpack");
  Register<GearEquipmentData>("GearEquipmentData");
  Register<ActivatePawnGearOnEnableBehaviour>("ActivatePawnGearOnEnableBehaviour");
  Register<BootCoinsActiveEffect>("BootCoinsActiveEffect");
  Register<WhipGear>("WhipGear");
  Register<WhipMetalDetectorEffect>("WhipMetalDetectorEffect");
  Register<GearCooldownUI>("GearCooldownUI");
  Register<GearDebugMenu>("GearDebugMenu");
  Register<WhipToolController>("WhipToolController");
  Register<WhipColorBehavior>("WhipColorBehavior");
  Register<GearAttachments>("GearAttachments");
  Register<GearStat_UI>("GearStat_UI");
  Register<GearStat_UI2>("GearStat_UI2");
  Register<FusionStat>("FusionStat");
  Register<LegacyGearWidgetSetup>("LegacyGearWidgetSetup");
  Register<UI_Popup_DismantleResult>("UI_Popup_DismantleResult");
  // These types lie in Vantor::UI, which has no using directive above, so they are qualified.
  Register<Vantor::UI::EquipmentInfoPopup>("EquipmentInfoPopup");
  Register<Vantor::UI::CharacterUpgradeMenu>("CharacterUpgradeMenu");
  Register<Vantor::UI::InventoryPopup>("InventoryPopup");
  Register<Vantor::UI::InventoryWidget>("InventoryWidget");
  // Six of these names, from RewardExperience to RewardTalent without RewardGearFragment, are
  // aliases of one template, PlainReward; they add no fields to those of Reward.
  Register<RewardExperience>("RewardExperience");
  Register<RewardCoin>("RewardCoin");
  Register<RewardGem>("RewardGem");
  Register<RewardMapFragment>("RewardMapFragment");
  Register<RewardGearFragment>("RewardGearFragment");
  Register<RewardStone>("RewardStone");
  Register<RewardTalent>("RewardTalent");
  Register<RewardGear>("RewardGear");
  Register<RewardProbabilitiesList>("RewardProbabilitiesList");
  Register<samples::OlderGearPage>("OlderGearPage");
}
