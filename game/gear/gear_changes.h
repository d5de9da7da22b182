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

// Cost of a merge in coins, by the rarity of the consumed pieces.
struct GearMergeCostConstants {
  OrderedMap<GearRarities, int> MergeCostsByRarity;
  static Task<std::optional<GearMergeCostConstants>> LoadFromFlag();
};

// One gear slot of a runner: a property of the runner's item whose value is the instance id of the equipped gear.
struct GearPlace {
  ItemPtr Runner;
  std::string Key;

  static std::string KeyOf(int slot);
  static std::vector<GearPlace> AllOf(std::string_view instanceId);  // all slots with this gear
};

// Runs changes of gear one after the other, so that each one starts from the result of the previous one, however fast
// the player taps.
class GearChanges final : public Object, public Singleton<GearChanges> {
 public:
  const std::string& Name() const override;

  Task<> Wear(std::string runnerInstance, int slot, std::string gearInstance);
  Task<ItemPtr> Merge(std::vector<ItemPtr> three, std::string request);
  Task<> FetchMergeCosts();
  Task<> RefillEnergy();
  // The same as a request for the outbox. Also reports the refill, so call it once the player has earned it.
  nlohmann::ordered_json PrepareRefill();

  static std::int64_t Balance(std::string_view currency);  // includes changes that the server has not confirmed yet
  std::optional<GearMergeCostConstants> MergeCosts;  // empty until live data has loaded

 private:
  bool isChanging_ = false;
};

}  // namespace Vantor::GearSystem
