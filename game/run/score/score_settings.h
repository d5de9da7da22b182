/*
 * Holds the tunable score values: multipliers that step up by distance, and one attribute
 * configuration each for gear and talents. Describe ties the private list and both configurations
 * to field names, and GetDistanceMultiplier reads the list.
 */
#pragma once
#include <vector>

#include "game/names.h"
#include "game/powers/modifiable_operations.h"

namespace Vantor {

// A score multiplier that applies from a distance on.
struct DistanceMultiplierSettings {
  float Distance = 0;  // metres
  float Multiplier = 0;

  static void Describe(TypeBuilder<DistanceMultiplierSettings>& type) {
    type.Field("Distance", &DistanceMultiplierSettings::Distance)
        .Field("Multiplier", &DistanceMultiplierSettings::Multiplier);
  }
};

// Describe also names the base class, so that this type's description builds on that of
// ModifiableOperationsProvider.
class ScoreSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<ScoreSettings>& type) {
    type.Base<ModifiableOperationsProvider>()
        .Field("DistanceMultiplierSettings", &ScoreSettings::DistanceMultiplierSettings_)
        .Field("GearMultiplier", &ScoreSettings::GearMultiplier)
        .Field("TalentsMultiplier", &ScoreSettings::TalentsMultiplier);
  }
  float GetDistanceMultiplier(float distance) const;  // 0 before the first entry's distance

  ModifiableAttributeConfiguration GearMultiplier, TalentsMultiplier;

 private:
  // GetDistanceMultiplier stops at the first entry beyond the distance, so an entry out of order
  // would hide those after it.
  std::vector<DistanceMultiplierSettings> DistanceMultiplierSettings_;  // sorted by distance
};

}  // namespace Vantor
