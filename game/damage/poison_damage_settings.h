#pragma once
#include "engine/data/data_asset.h"
#include "engine/math/colour.h"
#include "game/damage/hazard_types.h"

namespace Ostrel::Nembra::RunnerMode {

// How the hazards of the road affect the runner.
class PoisonDamageSettings final : public DataAsset {
 public:
  struct MeterFillMultipliers {
    float FillTimeMultiplier = 0, DrainTimeMultiplier = 0;  // seconds, as in HazardSettings; 0: the same as there

    static void Describe(TypeBuilder<MeterFillMultipliers>& type);
  };
  struct HazardSettings {
    Colour MeterColor;  // colour of the meter and its icon
    float FillTimeMultiplier = 1;  // seconds in the hazard until a meter with one stack is full
    float DrainTimeMultiplier = 1;  // seconds outside the hazard until a full meter with one stack is empty
    MeterFillMultipliers MovingObstacle, UnavoidableZone;  // other times for avoidable and for unavoidable hazards
    int DamageAmount = 1;  // hearts lost when the meter is full
    int StacksRestoredAfterDamage = 1;  // stacks removed from the meter after it cost hearts

    static void Describe(TypeBuilder<HazardSettings>& type);
    MeterFillMultipliers ForObstacle(PoisonObstacleType obstacle) const;
  };

  static void Describe(TypeBuilder<PoisonDamageSettings>& type);
  const HazardSettings& Of(HazardTypes hazard) const;

  int ShakeMeterIntensityForValidActions = 0;  // pixels that the meter shakes when a move cracks the ice

 private:
  HazardSettings PoisonSettings_, IceSettings_, FireSettings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
