/*
 * Keeps models of the equipped gear as children of this object. The inventory's observer call and
 * the check in OnUpdate for another selected runner both lead to ShowGear, which reads the player
 * data afresh and rebuilds the models if the list differs from the last one.
 */
#include "game/run/effects/in_game_gear_view_controller.h"

#include <utility>

#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"
#include "game/runner/events/runner_pawn_states_handler.h"

namespace Vantor {

void InGameGearViewController::Describe(TypeBuilder<InGameGearViewController>&) {}

void InGameGearViewController::OnStart() {
  if (auto* const inventory = ServiceLocator::Find<InventorySystem>())
    inventory->Observe(this, &InGameGearViewController::ShowGear);
}

// Updates the gear when the player selects another runner.
void InGameGearViewController::OnUpdate() {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  auto* const inventory = ServiceLocator::Find<InventorySystem>();
  if (player && inventory && player->CurrentRunnerId() != runner_) ShowGear(*inventory);
}

void InGameGearViewController::ShowGear(InventorySystem&) {
  VNTPlayerData* const player = VNTPlayerData::Instance();
  const auto runner = player ? player->GetCurrentRunnerInfo() : std::nullopt;
  if (!runner) return;
  // Stored before the comparison below, so that OnUpdate stops calling even when both runners wear
  // the same gear.
  runner_ = player->CurrentRunnerId();
  std::vector<const GearSystem::GearFamily*> worn;
  for (const ItemPtr& gear : GearSystem::GearHelper::GetAllEquippedGear(*runner)) {
    const auto* const family = player->Backpack().GearFamilies().FindByItemId(gear->Id());
    if (family && family->OnBody) worn.push_back(family);
  }
  if (worn == shown_) return;
  // Clears every child, so nothing but gear may be placed under this object.
  Owner().DestroyChildren();
  // Stays null when no backpack pet is worn, so that the handler does not keep the animator of a
  // destroyed one.
  Animator* backpackPet = nullptr;
  for (const auto* const family : worn) {
    const SceneObject& look = Instantiate(*family->OnBody, &Owner());
    if (family->GearType == GearSystem::GearTypes::BackpackPet) backpackPet = look.FindInChildren<Animator>();
  }
  if (auto* const moves = Owner().FindInParents<RunnerPawnStatesHandler>())
    moves->SetBackpackPetAnimController(backpackPet);
  shown_ = std::move(worn);
}

}  // namespace Vantor
