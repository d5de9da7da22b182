#pragma once
#include "framework/collections/weighted_list.h"
#include "game/names.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::PerkChoice {

// A weighted list of perks.
class PerkLibraryAsset final : public DataAsset {
 public:
  struct WeightedEntry : WeightedListElement {
    int ID = 0;  // id of the power

    static void Describe(TypeBuilder<WeightedEntry>& type) {
      type.Base<WeightedListElement>().Field("ID", &WeightedEntry::ID);
    }
  };
  static void Describe(TypeBuilder<PerkLibraryAsset>& type) { type.Field("Perks", &PerkLibraryAsset::Perks); }

  WeightedList<WeightedEntry> Perks;
};

// The perks of a whole road, for authors. No part of the game reads them yet.
struct PerkChoiceExtension final : IOrchestratorExtensionData {
  Ref<PerkLibraryAsset> Perks, FirstChoicePerks;

  static void Describe(TypeBuilder<PerkChoiceExtension>& type) {
    type.Field("Perks", &PerkChoiceExtension::Perks).Field("FirstChoicePerks", &PerkChoiceExtension::FirstChoicePerks);
  }
};

}  // namespace Vantor::PerkChoice
