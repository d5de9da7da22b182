/*
 * Stands in for the road's coin manager and decides for each string of pickups whether it becomes
 * coins or berries. It waits until a coin manager is registered, keeps it in coins_ and takes its
 * place as the service. From then on the road's requests arrive here: berry groups are kept in
 * groups_, and the rest is passed on to coins_. Berries come from a pool, are pulled by the
 * magnet, and leave both when collected or when their group is destroyed.
 */
#include "game/runner/pet_food/pet_food_manager.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/text/guid.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/runner/find_runner.h"

namespace Vantor::Coins {

RunnerPawnPetFoodMagnetizer::RunnerPawnPetFoodMagnetizer(const IRunnerPawn& runner)
    : PickupMagnet(runner, GlobalGameValues::Create<float>("PetFoodPickupRadius", 0.8f),
                   GlobalGameValues::Create<float>("PetFoodPickupAcceleration", 1)) {}

void RunnerPawnPetFoodMagnetizer::Tick(float seconds) {
  PossessNearby([](const PetFood&) { return true; });
  Pull(seconds);
}

void PetFoodManager::Describe(TypeBuilder<PetFoodManager>& type) {
  type.Field("PetFoodTemplate", &PetFoodManager::PetFoodTemplate_);
}

void PetFoodManager::OnStart() {
  constexpr int MadeAhead = 100, Most = 512;
  pools_.RegisterPoolFor(PetFoodTemplate_->Owner(), std::make_unique<GameObjectPool>(PetFoodTemplate_->Owner(), false,
                                                                                     MadeAhead, Most, MadeAhead));
  StartRoutine(TakeOver());
}

Routine PetFoodManager::TakeOver() {
  co_await Until([] { return ServiceLocator::Find<ITrackCoinManager>() != nullptr; });
  ServiceLocator& services = Services();
  // The old manager must be fetched before it is unregistered, since the lookup finds only the
  // registered one.
  coins_ = &services.Resolve<ITrackCoinManager>();
  services.Unregister<ITrackCoinManager>();
  services.Register<ITrackCoinManager>(this);
}

// ---- on the road ----

std::string PetFoodManager::CreateCoinGroup(std::span<const CoinInitData> spots) {
  // One number is drawn for each call, even while Disabled, so switching berries off and on
  // doesn't shift later draws. With a chance of 0.25, a draw of 0.1 lays berries and 0.6 lays
  // coins.
  const double draw = random_.Unit();
  if (!Disabled && draw <= VNVars::PetFoodPlacementChance->Value()) return CreatePetFoodGroup(spots);
  return coins_->CreateCoinGroup(spots);
}

std::string PetFoodManager::CreatePetFoodGroup(std::span<const CoinInitData> spots) {
  // The magnet is made with the first group for which a runner exists. Berries laid before that
  // are not added to it later.
  if (const IRunnerPawn* const runner = FindRunner(); runner && !magnet_) magnet_.emplace(*runner);
  Group& group = groups_.emplace_back(Group{Guid::Random().ToString(), {}});
  for (const CoinInitData& spot : spots) {
    PetFood& food = *pools_.GetInstanceOf<PetFood>(PetFoodTemplate_->Owner(), spot.Position, spot.Rotation);
    food.SetManager(*this);
    if (magnet_) magnet_->Add(food);
    group.Food.push_back(&food);
  }
  return group.Id;
}

void PetFoodManager::DestroyCoinGroup(std::string_view id) {
  const auto group = std::ranges::find(groups_, id, &Group::Id);
  // An id that is not among the berry groups is taken to be a coin group's.
  if (group == groups_.end()) {
    if (coins_) coins_->DestroyCoinGroup(id);
    return;
  }
  for (const Ref<PetFood>& food : group->Food) {
    if (food) Release(*food);
  }
  groups_.erase(group);
}

void PetFoodManager::ReturnToPool(PetFood& food) {
  for (Group& group : groups_) {
    // The berry leaves its group before it is released, so DestroyCoinGroup can't release it a
    // second time. A berry that is in no group is ignored.
    if (std::erase(group.Food, Ref(&food)) > 0) return Release(food);
  }
}

void PetFoodManager::LetGo(PetFood& food) {
  if (magnet_) magnet_->Remove(food);
}

void PetFoodManager::Release(PetFood& food) {
  LetGo(food);
  pools_.Release(food.Owner());
}

void PetFoodManager::OnUpdate() {
  if (magnet_ && FindRunner()) magnet_->Tick(Time::Delta());
}

// If the run goes on, the road asks its own coin manager again.
void PetFoodManager::OnDestroy() {
  // If another manager holds the service by now, it stays registered.
  if (ServiceLocator::Find<ITrackCoinManager>() != this) return;
  ServiceLocator& services = Services();
  services.Unregister<ITrackCoinManager>();
  if (coins_ && IRunnerGameLifetime::ActiveInstance()) services.Register<ITrackCoinManager>(coins_.Get());
}

}  // namespace Vantor::Coins
