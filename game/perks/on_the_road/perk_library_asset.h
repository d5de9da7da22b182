#pragma once
#include <vector>

#include "framework/collections/weighted_alias_table.h"
#include "game/names.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::PerkChoice {

// A weighted list of perks.
class PerkLibraryAsset final : public DataAsset {
 public:
  struct WeightedEntry final : IWeightedWrapper<int> {
    static void Describe(TypeBuilder<WeightedEntry>& type) {
      type.Field("ID", &WeightedEntry::ID).Field("Weight", &WeightedEntry::Weight_);
    }
    int Value() const override { return ID; }
    int Weight() const override { return Weight_; }

    int ID = 0;  // id of the power

   private:
    int Weight_ = 1;  // chance relative to the others; 0: never
  };
  static void Describe(TypeBuilder<PerkLibraryAsset>& type) { type.Field("Perks", &PerkLibraryAsset::Perks); }

  std::vector<WeightedEntry> Perks;
};

// The perks of a whole road, for authors. No part of the game reads them yet.
struct PerkChoiceExtension final : IOrchestratorExtensionData {
  Ref<PerkLibraryAsset> Perks, FirstChoicePerks;

  static void Describe(TypeBuilder<PerkChoiceExtension>& type) {
    type.Field("Perks", &PerkChoiceExtension::Perks).Field("FirstChoicePerks", &PerkChoiceExtension::FirstChoicePerks);
  }
};

}  // namespace Vantor::PerkChoice
