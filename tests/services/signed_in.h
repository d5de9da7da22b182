/*
 * Gives tests a player who is signed in at a local service, with no server to reach. The fixture
 * builds a device whose systems all talk to one service, initializes them in turn, and then lets a
 * test wait for tasks by stepping the game. Refusals can be read as numbers through StatusOf, and
 * belongings directly from the systems.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "services/backend/backend_error.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "services/backend/stats_system.h"
#include "services/backend/store_system.h"
#include "services/backend/unlockables_system.h"
#include "services/local/local_service.h"

namespace services {

// A device with a player signed in at the local service.
struct Device {
  // The secret is captured by copy, as the function that signs in may be called after this
  // constructor has returned.
  explicit Device(std::string secret = "a device's secret")
      : Server(engine::MakeOwned<NakamaSystem>(
            *Service, [secret](GameServerClient& client) { return client.Authenticate(Identity::Device, secret); })),
        Inventory(engine::MakeOwned<InventorySystem>(*Server)),
        Economy(engine::MakeOwned<EconomySystem>(*Server)),
        Stats(engine::MakeOwned<StatsSystem>(*Server)),
        Shop(engine::MakeOwned<StoreSystem>(*Server)),
        Nest(engine::MakeOwned<UnlockablesSystem>(*Server)) {}

  // The order of these members matters: Server is built from Service and the others from Server,
  // and they are destroyed in reverse.
  engine::Owned<LocalService> Service = engine::MakeOwned<LocalService>();
  engine::Owned<NakamaSystem> Server;
  engine::Owned<InventorySystem> Inventory;
  engine::Owned<EconomySystem> Economy;
  engine::Owned<StatsSystem> Stats;
  engine::Owned<StoreSystem> Shop;
  engine::Owned<UnlockablesSystem> Nest;
};

struct SignedIn : testing::Test {
  SignedIn() { SignIn(); }
  void SignIn() {
    // The old device is gone entirely before the new one is built; assignment alone would have
    // both alive for a moment.
    Phone.reset();
    Phone = std::make_unique<Device>();
    // Server comes first, and each system is ready before the next one starts.
    for (BackendSystem* system :
         std::initializer_list<BackendSystem*>{Phone->Server.get(), Phone->Inventory.get(), Phone->Economy.get(),
                                               Phone->Stats.get(), Phone->Shop.get(), Phone->Nest.get()})
      Await(system->Initialize());
  }

  template <class T>
  T Await(engine::Task<T> task, double atMost = 60) {
    // The limit is in game time: the default of 60 allows about 3000 steps of 0.02.
    for (double waited = 0; !task.Done() && waited < atMost; waited += 0.02) Game.Step(0.02);
    EXPECT_TRUE(task.Done());
    return task.Result();
  }
  // The backend's status for a request: 0 on success, -1 without an answer.
  template <class T>
  std::int64_t StatusOf(engine::Task<T> task) {
    // Relies on Await passing on what the task threw. Other exceptions are not caught and fail the
    // test.
    try {
      Await(std::move(task));
      return 0;
    } catch (const BackendError& refused) {
      return refused.Status;
    } catch (const Unreachable&) {
      return -1;
    }
  }
  std::int64_t Gems() const { return Phone->Economy->Balance("gems"); }
  std::int64_t Coins() const { return Phone->Economy->Balance("coins"); }
  int Owned(std::string_view id) const {
    std::int64_t count = 0;
    // One id may be spread over several items, so their counts are added: 2 and 3 make 5. Without
    // a match it is 0.
    for (const ItemPtr& item : Phone->Inventory->Items())
      if (item->Id() == id) count += item->Count();
    return static_cast<int>(count);
  }

  engine::TestGame Game;
  std::unique_ptr<Device> Phone;
};

}  // namespace services
