#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "framework/objects/singleton.h"
#include "game/gear/gear_types.h"
#include "services/backend/inventory_system.h"

namespace Vantor::GearSystem {

// What merging costs, by the rarity of the pieces that go.
struct GearMergeCostConstants {
  OrderedMap<GearRarities, int> MergeCostsByRarity;
  static Task<std::optional<GearMergeCostConstants>> LoadFromFlag();
};

// One of a runner's places, each a property of the runner's item that names the copy worn there.
struct GearPlace {
  ItemPtr Runner;
  std::string Key;

  static std::string KeyOf(int slot);
  static std::vector<GearPlace> AllOf(std::string_view instanceId);  // where a copy is worn
};

// Changes of gear, one after the other: each sees what the one before has done, however quickly the player taps.
class GearChanges final : public Object, public Singleton<GearChanges> {
 public:
  const std::string& Name() const override;

  Task<> Wear(std::string runnerInstance, int slot, std::string gearInstance);
  Task<ItemPtr> Merge(std::vector<ItemPtr> three);
  Task<> FetchMergeCosts();
  Task<> RefillEnergy();

  static std::int64_t Balance(std::string_view currency);  // with what is on its way
  std::optional<GearMergeCostConstants> MergeCosts;  // none until live data has told them

 private:
  bool isChanging_ = false;
};

}  // namespace Vantor::GearSystem
