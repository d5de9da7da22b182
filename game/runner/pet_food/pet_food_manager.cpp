#include "game/runner/pet_food/pet_food_manager.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/text/guid.h"
#include "framework/objects/service_locator.h"
#include "framework/pools/collection_pools.h"
#include "framework/values/global_game_values.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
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
  coins_ = &services.Resolve<ITrackCoinManager>();
  services.Unregister<ITrackCoinManager>();
  services.Register<ITrackCoinManager>(this);
  if (!ComesEarly) co_return;
  auto stretches = scenes->FindAll<TrackSegment>();  // stretches that were built before the pet existed
  std::ranges::sort(stretches, {}, [](const TrackSegment* stretch) { return Length(stretch->Owner().Position()); });
  for (const TrackSegment* const stretch : stretches) {
    stretch->Blueprint->DestroyCoinStrings();
    stretch->Blueprint->CreateCoinString();
  }
}

// ---- on the road ----

constexpr float EarlyFoodEnds = 320;  // metres from the start of the road at the origin

std::string PetFoodManager::CreateCoinGroup(std::span<const CoinInitData> spots) {
  const double draw = random_.Unit();
  if (!Disabled && ComesEarly && Length(spots.front().Position) < EarlyFoodEnds) return CreateMixedGroup(spots);
  if (!Disabled && draw <= VNVars::PetFoodPlacementChance->Value()) return CreatePetFoodGroup(spots);
  return coins_ ? coins_->CreateCoinGroup(spots) : std::string();
}

// Few berries at first, more later: the pet is ready after some 200 m, and before 300 m even if half of them are
// missed.
static float EarlyFoodUpTo(float metres) { return 3 + 0.04f * metres + 0.16f * std::max(metres - 150, 0.f); }

std::string PetFoodManager::CreateMixedGroup(std::span<const CoinInitData> spots) {
  constexpr int Together = 3;
  const auto food = ListPool<CoinInitData>::Get(), coins = ListPool<CoinInitData>::Get();
  int left = 0;  // number of berries in the group that are still to be laid
  for (const CoinInitData& spot : spots) {
    const auto laid = static_cast<float>(laidFood_ + food->size());
    if (left == 0 && laid + Together <= EarlyFoodUpTo(Length(spot.Position))) left = Together;
    (left > 0 ? food : coins)->push_back(spot);
    left = std::max(left - 1, 0);
  }
  std::string id = CreatePetFoodGroup(*food);
  if (coins_ && !coins->empty()) groups_.back().Coins = coins_->CreateCoinGroup(*coins);
  return id;
}

std::string PetFoodManager::CreatePetFoodGroup(std::span<const CoinInitData> spots) {
  if (const IRunnerPawn* const runner = FindRunner(); runner && !magnet_) magnet_.emplace(*runner);
  Group& group = groups_.emplace_back(Group{Guid::Random().ToString(), {}, {}});
  laidFood_ += spots.size();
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
  if (group == groups_.end()) {
    if (coins_) coins_->DestroyCoinGroup(id);
    return;
  }
  for (const Ref<PetFood>& food : group->Food) {
    if (food) Release(*food);
  }
  if (coins_ && !group->Coins.empty()) coins_->DestroyCoinGroup(group->Coins);
  groups_.erase(group);
}

void PetFoodManager::ReturnToPool(PetFood& food) {
  for (Group& group : groups_) {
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

bool PetFoodManager::LiesAhead() const {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return false;
  constexpr float Sight = 50;  // metres
  return std::ranges::any_of(groups_, [=](const Group& group) {
    if (group.Food.empty() || !group.Food.back()) return false;
    const Vec3 last = group.Food.back()->Owner().Position();
    return runner->DistanceAhead(last) > 0 && Distance(last, runner->Position()) < Sight;
  });
}

void PetFoodManager::OnUpdate() {
  if (magnet_ && FindRunner()) magnet_->Tick(Time::Delta());
}

// If the run goes on, the road asks its own coin manager again.
void PetFoodManager::OnDestroy() {
  if (ServiceLocator::Find<ITrackCoinManager>() != this) return;
  ServiceLocator& services = Services();
  services.Unregister<ITrackCoinManager>();
  if (coins_ && IRunnerGameLifetime::ActiveInstance()) services.Register<ITrackCoinManager>(coins_.Get());
}

}  // namespace Vantor::Coins
