/*
 * Creates gifts and dresses them in the look that the settings list for their power. The
 * constructor calls Preallocate, so a pool for each listed model exists before the first gift.
 * SpawnByID then places a copy of the template, gives it the id and finally the look, which is
 * found through that id.
 */
#include "game/track/gifts/power_pickup_spawner.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/pools/game_object_pool.h"
#include "game/powers/powers_table.h"

namespace Ostrel::Nembra::RunnerMode {

void PowerPickupSpawnerSettings::IDPowerPickupLook::Describe(TypeBuilder<IDPowerPickupLook>& type) {
  type.Base<PowerPickupLook>().Field("ID", &IDPowerPickupLook::ID);
}

void PowerPickupSpawnerSettings::Describe(TypeBuilder<PowerPickupSpawnerSettings>& type) {
  type.Field("PickupTemplate", &PowerPickupSpawnerSettings::PickupTemplate)
      .Field("DefaultLook", &PowerPickupSpawnerSettings::DefaultLook)
      .Field("Pickups", &PowerPickupSpawnerSettings::Pickups);
}

void PowerPickupSpawnerSettings::CheckContent(const Reader& reader) const {
  if (!PickupTemplate) reader.Complain("PickupTemplate is missing");
  for (const IDPowerPickupLook& look : Pickups) {
    // The count includes the look itself, hence more than 1. An id listed twice is reported twice,
    // once for each entry.
    if (std::ranges::count(Pickups, look.ID, &IDPowerPickupLook::ID) > 1) {
      reader.Complain(Format("power {0} is listed twice", look.ID));
    }
  }
}

// The first match wins. The result refers into these settings, so it must not be kept beyond a
// change of Pickups.
const PowerPickupLook& PowerPickupSpawnerSettings::GetLookByID(int id) const {
  const auto found = std::ranges::find(Pickups, id, &IDPowerPickupLook::ID);
  if (found != Pickups.end()) return *found;
  LogError(Format("Expected look for power id {0} but none found", id));
  return DefaultLook;
}

void PowerPickupSpawner::Preallocate() {
  const auto prepare = [this](const PowerPickupLook& look) {
    // Looks may share a model: the first one registers the pool and later ones stop here. That
    // also lets Preallocate run again without replacing pools.
    if (!look.Model || pickupModelsPool_->HasPoolForAsset(*look.Model)) return;
    auto pool = std::make_unique<GameObjectPool>(*look.Model, false, 4, 1024, 0);
    pool->Preallocate(1);
    pickupModelsPool_->RegisterPoolFor(*look.Model, std::move(pool));
  };
  prepare(Settings_->DefaultLook);
  std::ranges::for_each(Settings_->Pickups, prepare);
}

PowerPickup* PowerPickupSpawner::SpawnByID(int id, Vec3 position, Quat rotation) {
  // Tested before the template is copied, so an unknown id leaves no object on the road.
  if (!PowersTable::Find(id)) {
    LogError(Format("There is no power {0} to lie on the road", id));
    return nullptr;
  }
  PowerPickup& pickup = Instantiate(*Settings_->PickupTemplate);
  pickup.Owner().SetPose(position, rotation);
  // Must precede SetLookOf, which reads the id from the pickup.
  pickup.SetPowersTableEntryHandle({id});
  SetLookOf(pickup);
  return &pickup;
}

// `own` changes only the choice of look; the model still comes from this spawner's pools. The
// pickup shares their ownership, so it can return its model even after the spawner is gone.
void PowerPickupSpawner::SetLookOf(PowerPickup& pickup, const PowerPickupSpawnerSettings* own) {
  pickup.SetLook((own ? own : Settings_.Get())->GetLookByID(pickup.PowersEntryID()), pickupModelsPool_);
}

}  // namespace Ostrel::Nembra::RunnerMode
