/*
 * Describes the merge currency and the list of costs to the type builder; the entries of that list
 * describe their own two fields, rarity and amount.
 */
#include "game/gear/screens/legacy_gear_merge_settings.h"

namespace Vantor::GearSystem {

void LegacyGearMergeSettings::MergeCostByRarity::Describe(TypeBuilder<MergeCostByRarity>& type) {
  type.Field("Rarity", &MergeCostByRarity::Rarity).Field("Amount", &MergeCostByRarity::Amount);
}

void LegacyGearMergeSettings::Describe(TypeBuilder<LegacyGearMergeSettings>& type) {
  type.Field("MergeCostCurrency", &LegacyGearMergeSettings::MergeCostCurrency_)
      .Field("MergeCosts", &LegacyGearMergeSettings::MergeCosts_);
}

}  // namespace Vantor::GearSystem
