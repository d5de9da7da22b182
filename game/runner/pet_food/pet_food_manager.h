#pragma once
#include <optional>
#include <string>
#include <vector>

#include "framework/pools/game_object_pool.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/coins/pickup_magnet.h"
#include "game/runner/pet_food/pet_food.h"
#include "game/track/building/track_coin_manager.h"

namespace Vantor::Coins {

// Pulls berries near the runner. They are taken by touch.
class RunnerPawnPetFoodMagnetizer final : public PickupMagnet<PetFood> {
 public:
  explicit RunnerPawnPetFoodMagnetizer(const IRunnerPawn& runner);
  void Tick(float seconds);
};

// Stands between the road and its coins for a runner with a pet: some strings of coins become berries.
class PetFoodManager final : public Component, public ITrackCoinManager {
 public:
  static void Describe(TypeBuilder<PetFoodManager>& type);

  std::string CreateCoinGroup(std::span<const CoinInitData> spots) override;  // one or the other
  bool WantsPetFood() const override { return !Disabled; }
  std::string CreatePetFoodGroup(std::span<const CoinInitData> spots) override;
  void DestroyCoinGroup(std::string_view id) override;
  void ReturnToPool(PetFood& food);  // before its group goes
  void LetGo(PetFood& food);  // the runner's magnet does not pull it any more
  bool Disabled = false;  // coins only, from now on
  bool ComesEarly = false;  // some lie along the first stretches, for who is new to pets; to be set as it is made

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  struct Group {
    std::string Id;
    std::vector<Ref<PetFood>> Food;
    std::string Coins;  // id of the coins among them; empty without any
  };

  Routine TakeOver();
  std::string CreateMixedGroup(std::span<const CoinInitData> spots);
  void Release(PetFood& food);

  Ref<PetFood> PetFoodTemplate_;
  GameObjectPoolCollection pools_{false};
  std::vector<Group> groups_;
  std::size_t laidFood_ = 0;  // in this run
  Ref<ITrackCoinManager> coins_;  // of the road; null until they are there
  std::optional<RunnerPawnPetFoodMagnetizer> magnet_;  // none without a runner
};

}  // namespace Vantor::Coins
