#pragma once
#include <vector>

#include "game/track/gifts/power_pickup.h"

namespace Ostrel::Nembra::RunnerMode {

// What the gifts look like, by power.
class PowerPickupSpawnerSettings final : public DataAsset {
 public:
  struct IDPowerPickupLook : PowerPickupLook {
    int ID = -1;  // of the power

    static void Describe(TypeBuilder<IDPowerPickupLook>& type);
  };
  static void Describe(TypeBuilder<PowerPickupSpawnerSettings>& type);
  void CheckContent(const Reader& reader) const;

  const PowerPickupLook& GetLookByID(int id) const;  // the default, and an error in the log, for one that is not here

  Ref<PowerPickup> PickupTemplate;
  PowerPickupLook DefaultLook;
  std::vector<IDPowerPickupLook> Pickups;
};

// Puts gifts on the road: where a stretch has a place for one, and where a guard falls. A service of the run.
class PowerPickupSpawner {
 public:
  explicit PowerPickupSpawner(const PowerPickupSpawnerSettings& settings) : Settings_(&settings) {}

  void Preallocate();  // pools, before the run
  PowerPickup* SpawnByID(int id, Vec3 position, Quat rotation);  // null when there is no such power
  void SetLookOf(PowerPickup& pickup);  // anew, after it was given another power

 private:
  Ref<const PowerPickupSpawnerSettings> Settings_;
  std::shared_ptr<GameObjectPoolCollection> pickupModelsPool_ = std::make_shared<GameObjectPoolCollection>(false);
};

}  // namespace Ostrel::Nembra::RunnerMode
