#pragma once
#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/game_coordinator.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "services/backend/stats_system.h"
#include "services/local/local_service.h"

namespace Vantor {

// Signs a new player in at a backend of his own, in a game that already runs.
//   TestGame Game;
//   SignedInPlayer Player{Game};
//   Player.Await(Player.Inventory().Grant({{"pet_mossmoth", 1}}));
// LocalService::Running() makes the backend slow, failing or offline.
struct SignedInPlayer {
  explicit SignedInPlayer(TestGame& game) : Game(game) {
    if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
    Coordinator = &game.Add<GameCoordinator>("[Backend Manager]");
    Services().Register(Coordinator.Get());
    for (int frame = 0; frame < 600 && !Coordinator->IsInitialized(); ++frame) game.Step(1 / 60.0);
    if (!Coordinator->IsInitialized()) throw Error("Nobody signed in. " + Coordinator->InitializationException());
  }

  InventorySystem& Inventory() const { return Services().Resolve<InventorySystem>(); }
  EconomySystem& Economy() const { return Services().Resolve<EconomySystem>(); }
  StatsSystem& Stats() const { return Services().Resolve<StatsSystem>(); }

  template <class T>
  T Await(Task<T> task) const {
    for (int frame = 0; frame < 3600 && !task.Done(); ++frame) Game.Step(1 / 60.0);
    if (!task.Done()) throw Error("It takes longer than a minute.");
    return task.Result();
  }

  TestGame& Game;
  Ref<GameCoordinator> Coordinator;
};

}  // namespace Vantor
