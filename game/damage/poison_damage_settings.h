#pragma once
#include "engine/data/data_asset.h"
#include "engine/math/colour.h"
#include "game/damage/hazard_types.h"

namespace Ostrel::Nembra::RunnerMode {

// What the hazards of the road do to a runner who stands in them.
class PoisonDamageSettings final : public DataAsset {
 public:
  struct HazardSettings {
    Colour MeterColor;  // of its bar and its icon
    float FillTimeMultiplier = 1;  // seconds in it until a meter of one stack is full
    float DrainTimeMultiplier = 1;  // seconds outside until that is empty
    int DamageAmount = 1;  // hearts that a full meter costs
    int StacksRestoredAfterDamage = 1;  // that it loses when it was full

    static void Describe(TypeBuilder<HazardSettings>& type);
  };

  static void Describe(TypeBuilder<PoisonDamageSettings>& type);
  const HazardSettings& Of(HazardTypes hazard) const;

  int ShakeMeterIntensityForValidActions = 0;  // pixels by which the meter shakes when a move cracks the ice

 private:
  HazardSettings PoisonSettings_, IceSettings_, FireSettings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
