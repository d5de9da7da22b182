// The powers and coins on a stretch.
#include <algorithm>

#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/building/track_coin_manager.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/planning/track_orchestrator.h"

namespace Ostrel::Nembra::RunnerMode {

// Fills gifts_ afresh from the template, then settles which power lies at each place. Powers that
// the contract asks for are placed first; places still marked ForceSpawnRandomPower afterwards get
// one from the orchestrator. Without an Orchestrator the template's values stay as they are.
void TrackBlueprintInstance::CreatePowers(const ITrackSegmentBlueprintContract& contract, IRandomNumberGenerator& rng) {
  gifts_.clear();
  for (const IPickupPlacementPoint* const place : Template->Pickups()) gifts_.push_back({place, place->PickupID()});
  if (!Orchestrator) return;

  // These point into gifts_, so gifts_ must not grow or shrink while open is in use.
  std::vector<GiftPlace*> open;
  for (GiftPlace& gift : gifts_) open.push_back(&gift);
  std::vector<int> asked;
  contract.GetPowersForSegment(asked);
  for (const GiftPlace& gift : gifts_) std::erase(asked, gift.PickupID);  // the stretch has that power anyway
  if (!asked.empty()) {
    // Determined places leave the draw, so an asked power does not overwrite one that is already
    // settled.
    std::erase_if(open, [](const GiftPlace* gift) { return gift->IsDetermined(); });
    RandomUtilities::Shuffle(open, rng);
    // Surplus requests are dropped. With asked {5, 7} and three open places, the first two after
    // the shuffle get 5 and 7, and the third keeps the value it had.
    const std::size_t count = std::min(asked.size(), open.size());
    for (std::size_t i = 0; i < count; ++i) open[i]->PickupID = asked[i];
  }
  for (GiftPlace* gift : open) {
    if (gift->PickupID != IPickupPlacementPoint::ForceSpawnRandomPower) continue;
    gift->PickupID = Orchestrator->GetPowerForExperience(*TrackExperience).PowerID;
  }
}

std::vector<int> TrackBlueprintInstance::PickupIDs() const {
  std::vector<int> ids;
  for (const GiftPlace& gift : gifts_) ids.push_back(gift.PickupID);
  return ids;
}

void TrackBlueprintInstance::InstantiatePickups(SceneObject& parent, PowerPickupSpawner& spawner) {
  for (const GiftPlace& gift : gifts_) {
    if (!gift.IsDetermined()) continue;
    const Vec3 position = blueprintRoot_->WorldPoint(gift.Place->Position());
    PowerPickup* const pickup =
        spawner.SpawnByID(gift.PickupID, position, blueprintRoot_->Rotation() * gift.Place->Rotation());
    // A place for which the spawner gives no pickup is passed over and adds nothing to pickups_.
    if (!pickup) continue;
    gift.Place->HandlePickupCreatedForPoint(*pickup);
    pickup->Owner().SetParent(&parent);
    pickups_.push_back(pickup);
  }
}

void TrackBlueprintInstance::ActivateExtensionsOnCreation() {
  for (const auto& extension : Template->Extensions()) extension->OnSegmentInstantiated(*this);
}

void TrackBlueprintInstance::CreateCoinString() {
  for (const CoinStringInfo& string : Template->CoinStrings()) {
    std::string id = string.CreateCoinGroup(*blueprintRoot_);
    if (!id.empty()) coinGroups_.push_back(std::move(id));
  }
}

void TrackBlueprintInstance::DestroyCoinStrings() {
  // Emptying coinGroups_ first means that a second call has nothing left to destroy. The ids are
  // forgotten even when no coin manager is found.
  const auto groups = std::exchange(coinGroups_, {});
  auto* const coins = ServiceLocator::Find<ITrackCoinManager>();
  if (!coins) return;
  for (const std::string& group : groups) coins->DestroyCoinGroup(group);
}

}  // namespace Ostrel::Nembra::RunnerMode
