/*
 * Completes a progress event with what the player has equipped at the moment of the call, then
 * sends it.
 */
#include "game/account/player/log_progression.h"

#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"

namespace Vantor {

void LogProgression(Analytics::MetaPlayerProgressionEvent event) {
  // Without player data the event is still sent, with these fields as the caller left them.
  if (auto* const player = VNTPlayerData::Instance()) {
    const auto pet = player->Backpack().GetEquippedPet();
    event.RunnerEquipped = player->CurrentRunnerId();
    event.PetEquipped = pet ? pet->Data().Name : "";
    event.GearEquipped = GearSystem::GearHelper::GetAllEquippedGearIdsString(*player->GetCurrentRunnerInfo());
  }
  event.LogEvent();
}

}  // namespace Vantor
