#pragma once
#include <map>
#include <string>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pets_in_run_settings.h"
#include "services/backend/inventory_item.h"
#include "services/local/catalogue.h"

namespace Vantor {

// All kinds of pets that players can get, each with the trait by which it helps.
inline std::map<std::string, std::string> TraitsOfPets() {
  const services::Catalogue catalogue;
  std::map<std::string, std::string> traits;
  for (const services::Json& item : catalogue.Cards()) {
    if (item["category"] == "ActivePet") traits[item["id"]] = item["strings"]["Power"];
  }
  return traits;
}

// Puts a pet of that kind beside the runner, with the settings of the game.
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
