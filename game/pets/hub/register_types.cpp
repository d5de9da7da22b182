/*
 * Registers this folder's component types with the engine, each under a string that equals its
 * class name.
 */
#include "engine/data/register.h"
#include "game/pets/hub/hide_player_during_pet_scene.h"
#include "game/pets/hub/touched_pet.h"
#include "game/pets/hub/ui_pet_hub_view.h"

// The folder's path is the template argument, so this specialisation serves just the call that
// names exactly this path. A new component of the folder needs its own line here to be registered
// with the others.
template <>
void engine::RegisterFolder<"game/pets/hub">() {
  using namespace Vantor::UI;
  Register<PetPowerRow>("PetPowerRow");
  Register<InventoryPetPopup>("InventoryPetPopup");
  Register<PetInfoCard>("PetInfoCard");
  Register<DonorPetInfoCard>("DonorPetInfoCard");
  Register<HidePlayerDuringPetScene>("HidePlayerDuringPetScene");
  Register<MergeablePetPowerIcon>("MergeablePetPowerIcon");
  Register<PetPowersTray>("PetPowersTray");
  Register<PetWidgetSetup>("PetWidgetSetup");
  Register<PetHub_SelectPetView>("PetHub_SelectPetView");
  Register<PetMergeFanfare>("PetMergeFanfare");
  Register<PetMergeController>("PetMergeController");
  Register<TouchedPet>("TouchedPet");
  Register<UI_PetHubView>("UI_PetHubView");
}
