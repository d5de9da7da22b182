#include "game/track/blueprints/pet_food_string.h"

#include "framework/objects/service_locator.h"
#include "framework/pools/collection_pools.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/track_coin_manager.h"

namespace Ostrel::Nembra::RunnerMode {

std::string PetFoodStringInfo::CreateCoinGroup(const SceneObject& parent) const {
  auto* const coins = ServiceLocator::Find<ITrackCoinManager>();
  if (!coins || !coins->WantsPetFood()) return {};
  const auto spots = ListPool<CoinInitData>::Get();
  CreateRegisteredCoinInitData(parent, *spots);
  return spots->empty() ? std::string() : coins->CreatePetFoodGroup(*spots);
}

// The first stretches are built before the pet exists, so this asks again twice a second.
Routine TrackBlueprintPetFoodString::LayWhenWanted() {
  while ((InstancedPetFoodStringID_ = PetFoodString_->CreateCoinGroup(Owner())).empty()) co_await Seconds{0.5};
}

void TrackBlueprintPetFoodString::OnDestroy() {
  auto* const coins = ServiceLocator::Find<ITrackCoinManager>();
  if (coins && !InstancedPetFoodStringID_.empty()) coins->DestroyCoinGroup(InstancedPetFoodStringID_);
}

void PetFoodStrings::OnSegmentInstantiated(TrackBlueprintInstance& instance) {
  for (const PetFoodStringInfo& line : Lines) instance.BlueprintRoot()->Add<TrackBlueprintPetFoodString>().Lay(line);
}

}  // namespace Ostrel::Nembra::RunnerMode
