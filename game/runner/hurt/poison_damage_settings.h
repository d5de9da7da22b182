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
    // These are not used.
    int MaxStacksAmount = 0, MinStacksAmount = 0, LastStacksAlert = 0;  // stacks
    float DelayToDrainPoison = 0, PoisonZoneStateDelay = 0;  // seconds

    static void Describe(TypeBuilder<HazardSettings>& type);
    MeterFillMultipliers ForObstacle(PoisonObstacleType obstacle) const;
  };

  static void Describe(TypeBuilder<PoisonDamageSettings>& type);
  const HazardSettings& Of(HazardTypes hazard) const;

  // Settings of the hazard in the runner's land; 0 without a run.
  int MaxStacksAmount() const { return OfLand().MaxStacksAmount; }
  int MinStacksAmount() const { return OfLand().MinStacksAmount; }
  int LastStacksAlert() const { return OfLand().LastStacksAlert; }
  float DelayToDrainPoison() const { return OfLand().DelayToDrainPoison; }
  float PoisonZoneStateDelay() const { return OfLand().PoisonZoneStateDelay; }

  // Whether the land has this hazard, or a developer tests it.
  bool IceHazardActive() const { return IsActive(HazardTypes::Ice); }
  bool FireHazardActive() const { return IsActive(HazardTypes::Fire); }

  bool TestHazardDebugActive = false;  // for developers: the meter always looks as if HazardToTest filled it
  HazardTypes HazardToTest = HazardTypes::Hearts;
  int ShakeMeterIntensityForValidActions = 0;  // pixels that the meter shakes when a move cracks the ice

 private:
  const HazardSettings& OfLand() const;
  bool IsActive(HazardTypes hazard) const;

  HazardSettings PoisonSettings_, IceSettings_, FireSettings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
