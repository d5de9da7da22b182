/*
 * Lays lines of berries that exist only while the coin manager wants pet food. The extension adds
 * one component per line to the root of each new copy of a stretch. That component waits in a
 * routine, creates its coin group once and keeps the id, which it needs to remove the group at its
 * end.
 */
#include "game/track/blueprints/pet_food_string.h"

#include "framework/objects/service_locator.h"
#include "framework/pools/collection_pools.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/track_coin_manager.h"

namespace Ostrel::Nembra::RunnerMode {

// Null while no pet runs along.
static ITrackCoinManager* FindPetFoodManager() {
  auto* const coins = ServiceLocator::Find<ITrackCoinManager>();
  return coins && coins->WantsPetFood() ? coins : nullptr;
}

std::string PetFoodStringInfo::CreateCoinGroup(const SceneObject& parent) const {
  ITrackCoinManager* const coins = FindPetFoodManager();
  if (!coins) return {};
  const auto spots = ListPool<CoinInitData>::Get();
  CreateRegisteredCoinInitData(parent, *spots);
  // Without spots no group is made, and the empty id tells OnDestroy that there is nothing to
  // remove.
  return spots->empty() ? std::string() : coins->CreatePetFoodGroup(*spots);
}

void TrackBlueprintPetFoodString::Describe(TypeBuilder<TrackBlueprintPetFoodString>& type) {
  type.Field("TemplateRoot", &TrackBlueprintPetFoodString::TemplateRoot_)
      .Field("PetFoodString", &TrackBlueprintPetFoodString::PetFoodString_);
}

// The first stretches are built before the pet exists, so this asks again twice a second.
Routine TrackBlueprintPetFoodString::LayWhenWanted() {
  while (!FindPetFoodManager()) co_await Seconds{0.5};
  InstancedPetFoodStringID_ = PetFoodString_.CreateCoinGroup(TemplateRoot_ ? *TemplateRoot_ : Owner());
}

void TrackBlueprintPetFoodString::OnDestroy() {
  // Looked up without asking WantsPetFood, so that the group goes even if no pet food is wanted
  // any more.
  auto* const coins = ServiceLocator::Find<ITrackCoinManager>();
  if (coins && !InstancedPetFoodStringID_.empty()) coins->DestroyCoinGroup(InstancedPetFoodStringID_);
}

void PetFoodStrings::OnSegmentInstantiated(TrackBlueprintInstance& instance) {
  // TemplateRoot_ stays null here, so the points count from the root object.
  for (const PetFoodStringInfo& line : Lines) instance.BlueprintRoot()->Add<TrackBlueprintPetFoodString>().Lay(line);
}

}  // namespace Ostrel::Nembra::RunnerMode
