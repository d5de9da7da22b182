#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

// A family of gear: pieces that differ by their rarity and level only.
struct LegacyGearConfig {
  int ID = 0;
  std::string Name;
  std::string ItemId;  // of its items, or what their ids begin with
  GearTypes GearType = GearTypes::Tool;

  static void Describe(TypeBuilder<LegacyGearConfig>& type);
};

class GearTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GearTable>& type);
  const LegacyGearConfig* GetGearById(int id) const;  // null when there is none
  const LegacyGearConfig* FindByItemId(std::string_view itemId) const;

 private:
  std::vector<LegacyGearConfig> Gears_;
};

}  // namespace Vantor::GearSystem
