/*
 * Loads the player's data at start-up, then publishes the wallet and the chosen runner as
 * services. Character data is refreshed on each run. Once the wallet is registered, a run only
 * reloads the backpack's drop tables.
 */
#include "game/account/player/initialize_player_data_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/account/player/chosen_runner.h"
#include "game/characters/characters_system.h"

namespace Vantor {

void InitializePlayerDataBootStep::Describe(TypeBuilder<InitializePlayerDataBootStep>& type) {
  type.Field("PlayerData", &InitializePlayerDataBootStep::PlayerData_)
      .Field("CharactersAssets", &InitializePlayerDataBootStep::CharactersAssets_);
}

Routine InitializePlayerDataBootStep::Run() {
  ServiceLocator& services = Services();
  auto& runners = Characters::CharactersSystem::Instance();
  co_await runners.RefreshCharacterDataAsync();
  if (services.Contains<IWallet>()) {  // a later start: the live flags may have changed
    co_await PlayerData_->Backpack().InitializeDropTables();
    co_return;
  }
  co_await runners.GiveStartingCharacters();
  co_await PlayerData_->InitializeData();
  PlayerData_->ExposeGlobal();
  // Registered after the data has loaded, because its presence marks the first start as done: a
  // run that fails earlier is repeated in full.
  services.Register<IWallet>(&PlayerData_->Wallet());
  services.Register<IChosenRunner>(std::make_shared<ChosenRunner>(PlayerData_, CharactersAssets_));
}

}  // namespace Vantor
