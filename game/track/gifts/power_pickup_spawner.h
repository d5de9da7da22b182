#pragma once
#include <vector>

#include "game/track/gifts/power_pickup.h"

namespace Ostrel::Nembra::RunnerMode {

// The looks of the gifts, by power.
class PowerPickupSpawnerSettings final : public DataAsset {
 public:
  struct IDPowerPickupLook : PowerPickupLook {
    int ID = -1;  // id of the power

    static void Describe(TypeBuilder<IDPowerPickupLook>& type);
  };
  static void Describe(TypeBuilder<PowerPickupSpawnerSettings>& type);
  void CheckContent(const Reader& reader) const;

  const PowerPickupLook& GetLookByID(int id) const;  // logs an error and returns DefaultLook for an unknown id

  Ref<PowerPickup> PickupTemplate;
  PowerPickupLook DefaultLook;
  std::vector<IDPowerPickupLook> Pickups;
};

// Puts gifts on the road, at the places that stretches have for them and where guards fall. A service of the run.
class PowerPickupSpawner {
 public:
  explicit PowerPickupSpawner(const PowerPickupSpawnerSettings& settings) : Settings_(&settings) { Preallocate(); }

  void Preallocate();  // fills the pools that are missing; those made on demand would leave returned looks visible
  PowerPickup* SpawnByID(int id, Vec3 position, Quat rotation);  // null if the id is unknown
  // Call again after the pickup got another power. `own` has other looks than the road's gifts.
  void SetLookOf(PowerPickup& pickup, const PowerPickupSpawnerSettings* own = nullptr);
  void Clear() { pickupModelsPool_->ClearUnusedPools(); }  // destroys spare models once there are very many

 private:
  Ref<const PowerPickupSpawnerSettings> Settings_;
  std::shared_ptr<GameObjectPoolCollection> pickupModelsPool_ = std::make_shared<GameObjectPoolCollection>(true);
};

}  // namespace Ostrel::Nembra::RunnerMode
