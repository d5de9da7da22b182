#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/math/random.h"
#include "framework/pools/game_object_pool.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/coins/pickup_magnet.h"
#include "game/runner/pet_food/pet_food.h"
#include "game/track/building/track_coin_manager.h"

namespace Vantor::Coins {

// Pulls berries towards the runner, who takes them by touch.
class RunnerPawnPetFoodMagnetizer final : public PickupMagnet<PetFood> {
 public:
  explicit RunnerPawnPetFoodMagnetizer(const IRunnerPawn& runner);
  void Tick(float seconds);
};

// Takes the place of the road's coin manager for a runner with a pet, and lays berries instead of some strings of
// coins.
class PetFoodManager final : public Component, public ITrackCoinManager {
 public:
  static void Describe(TypeBuilder<PetFoodManager>& type);

  std::string CreateCoinGroup(std::span<const CoinInitData> spots) override;  // lays coins or berries
  bool WantsPetFood() const override { return !Disabled; }
  std::string CreatePetFoodGroup(std::span<const CoinInitData> spots) override;
  void DestroyCoinGroup(std::string_view id) override;
  void SubscribeToPowersModifications(ActivePowers&) override {}  // the coin manager has done so already
  void ReturnToPool(PetFood& food);  // call for a berry that was collected or has flown off
  void LetGo(PetFood& food);  // stops the pull of the runner's magnet
  bool Disabled = false;  // true: only coins from now on

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  struct Group {
    std::string Id;
    std::vector<Ref<PetFood>> Food;
  };

  Routine TakeOver();
  void Release(PetFood& food);

  Ref<PetFood> PetFoodTemplate_;
  GameObjectPoolCollection pools_{false};
  std::vector<Group> groups_;
  // Draws for nothing else, so that a repeated road has its berries in the same places.
  engine::Random random_{engine::Random::FreshSeed()};
  Ref<ITrackCoinManager> coins_;  // the road's own manager; null until it is registered
  std::optional<RunnerPawnPetFoodMagnetizer> magnet_;  // empty if there is no runner
};

}  // namespace Vantor::Coins
