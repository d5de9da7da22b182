#pragma once
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pets_in_run_settings.h"
#include "services/backend/inventory_item.h"

namespace Vantor {

// A pet of that kind, as the game has it, beside the runner of a run.
inline Pets::ActivePetSystem& PetOf(TestGame& game, const std::string& kind) {
  const auto& kinds = *assets->Find<Pets::PetsSystemSettings>("account/pets");
  const Entries<std::string> strings{{"Perks", ""}, {"Traits", ""}, {"PetDisplayName", "Bib"}};
  auto& system = game.Add<Pets::ActivePetSystem>("Run");
  system.Initialize(kinds, *assets->Find<Pets::PetsInRunSettings>("account/pets_in_run"));
  system.InstantiateCurrentPet(
      std::make_shared<Pets::Pet>(std::make_shared<InventoryItem>(ItemData{
                                      .Id = kind, .InstanceId = "1", .Name = kind, .Properties = {strings, {}}}),
                                  kinds.GetPetDataByName(kind)));
  return system;
}

}  // namespace Vantor
