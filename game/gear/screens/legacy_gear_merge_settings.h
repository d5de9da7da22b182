#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/account/purse/currency_so.h"
#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

// The currency of merges, and their prices as authored. Live data has the prices that are charged.
class LegacyGearMergeSettings final : public DataAsset {
 public:
  struct MergeCostByRarity {
    GearRarities Rarity = GearRarities::Common;  // of the consumed pieces
    int Amount = 0;

    static void Describe(TypeBuilder<MergeCostByRarity>& type);
  };
  static void Describe(TypeBuilder<LegacyGearMergeSettings>& type);

  const CurrencySO& MergeCostCurrency() const { return *MergeCostCurrency_; }
  const std::vector<MergeCostByRarity>& MergeCosts() const { return MergeCosts_; }

 private:
  Ref<CurrencySO> MergeCostCurrency_;
  std::vector<MergeCostByRarity> MergeCosts_;
};

}  // namespace Vantor::GearSystem
