#pragma once
#include "../../services/signed_in.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_system.h"
#include "services/backend/disk_storage.h"
#include "services/live/satori_system.h"

namespace Vantor {

// Somebody who has just started the game, at the real local service.
struct PlayerWorld : services::SignedIn {
  PlayerWorld() { Begin(); }
  ~PlayerWorld() override { End(); }

  void Begin() {
    ServiceLocator::Initialize();
    ServiceLocator& all = ServiceLocator::Current();
    all.Register(Phone->Server.get());
    all.Register(Phone->Inventory.get());
    all.Register(Phone->Economy.get());
    all.Register(Phone->Stats.get());
    all.Register(std::make_shared<AccountLevel::AccountLevelService>());
    live = MakeOwned<SatoriSystem>(*Phone->Server, Storage, [id = Phone->Server->UserId()](SatoriSystem& system) {
      return system.Authenticate(id, {}, {});
    });
    Await(live->Initialize());
    Await(live->FetchFlags({"RavAdod-Traits", "RavAdod-CharacterUpgrades", "RavAdod-PerkDropTables",
                            "RavAdod-TraitDropTables", "RavAdod-PetNameGroups", "RavAdod-PetEggDropTables"}));
    player = assets->Find<VNTPlayerData>("account/player_data");
    Await(Runners().RefreshCharacterDataAsync());
    Await(Runners().GiveStartingCharacters());
    Await(player->InitializeData());
  }
  void End() {
    player = nullptr;
    live.reset();
    ServiceLocator::Cleanup();
  }
  void Restart() {  // as if the game had been killed
    End();
    Phone.reset();
    Game.Restart();
    SignIn();
    Begin();
  }

  static Characters::CharactersSystem& Runners() { return Characters::CharactersSystem::Instance(); }
  VNTWallet& Purse() const { return player->Wallet(); }
  VNTBackpack& Backpack() const { return player->Backpack(); }
  void Give(Amounts currencies, Amounts items = {}) {
    Await(Phone->Server->Apply({.Currencies = std::move(currencies), .GrantItems = std::move(items)}));
  }

  Ref<VNTPlayerData> player;
  CustomDiskStorage Storage{"Flags"};
  engine::Owned<SatoriSystem> live;
};

}  // namespace Vantor
