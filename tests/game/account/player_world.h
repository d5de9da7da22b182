/*
 * Signs a player in and brings the game to where he can play, as a fixture for tests. The
 * constructor runs Begin(), whose steps await one another in a fixed order; Restart() restarts the
 * game and runs them again. A test then changes things through Purse(), Backpack() or Runners()
 * and compares what these show with what Confirmed() and Owned() report.
 */
#pragma once
#include <gtest/gtest.h>

#include "account/first_items.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/characters/characters_system.h"
#include "services/backend/backend_error.h"
#include "services/live/satori_system.h"
#include "signed_in_player.h"

namespace Vantor {

// A player at his first start of the game with three common purses, signed in at a backend of his own.
struct PlayerWorld : testing::Test {
  using Levels = std::shared_ptr<AccountLevel::AccountLevelService>;
  // With the usual service, the account level opens everything.
  explicit PlayerWorld(Levels (*makeLevels)() = &std::make_shared<AccountLevel::AccountLevelService>)
      : makeLevels_(makeLevels) {
    BeginWith();
    Begin();
  }

  // The sign-in comes first because Await() works through signedIn. On a later start, emplace
  // destroys the former SignedInPlayer before it builds the new one.
  void Begin() {
    signedIn.emplace(Game);
    Services().Register(makeLevels_());
    Await(SatoriSystem::Current()->FetchFlags({"RavAdod-Traits", "RavAdod-CharacterUpgrades", "RavAdod-GearMergeCosts",
                                               "RavAdod-PerkDropTables", "RavAdod-TraitDropTables",
                                               "RavAdod-PetNameGroups", "RavAdod-PetEggDropTables"}));
    auto& records = Game.Add<CustomMetaData::CustomMetaDataSystem>("Records");
    Await(records.GrantCustomMetaDataItems(false));
    Await(records.SyncCustomMetaData(false));
    player = assets->Find<VNTPlayerData>("account/player_data");
    Await(Runners().RefreshCharacterDataAsync());
    Await(Runners().GiveStartingCharacters());
    Await(player->InitializeData());
  }
  void Restart() {  // as after a kill
    Game.Restart();
    Begin();
  }

  template <class T>
  T Await(Task<T> task) {
    return signedIn->Await(std::move(task));
  }
  // Only a BackendError counts as a refusal; another exception passes through and fails the test.
  template <class T>
  bool IsRefused(Task<T> task) {
    try {
      Await(std::move(task));
      return false;
    } catch (const BackendError&) {
      return true;
    }
  }
  void Give(Amounts currencies, Amounts items = {}) {
    auto& server = Services().Resolve<NakamaSystem>();
    Await(server.Apply({.Currencies = std::move(currencies), .GrantItems = std::move(items)}));
  }

  static LocalService& Service() { return *LocalService::Running(); }
  static Characters::CharactersSystem& Runners() { return Characters::CharactersSystem::Instance(); }
  InventorySystem& Inventory() const { return signedIn->Inventory(); }
  VNTWallet& Purse() const { return player->Wallet(); }
  VNTBackpack& Backpack() const { return player->Backpack(); }
  // May lag behind Purse(): right after AddCoins(50) the purse says 150 and this still says 100.
  std::int64_t Confirmed(std::string_view code) const { return signedIn->Economy().Balance(code); }
  // Adds up the stacks of one id, so stacks of 2 and 3 give 5, and 0 means that he has none.
  std::int64_t Owned(std::string_view id) const {
    std::int64_t count = 0;
    for (const ItemPtr& item : Inventory().Items()) count += item->Id() == id ? item->Count() : 0;
    return count;
  }

  // Declared before signedIn, which is built from it and has to be destroyed first.
  TestGame Game;
  std::optional<SignedInPlayer> signedIn;
  Ref<VNTPlayerData> player;

 private:
  // Kept so that each Begin() can make a new service.
  Levels (*makeLevels_)();
};

}  // namespace Vantor
