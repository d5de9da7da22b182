#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/math/colour.h"
#include "game/damage/hazard_types.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Vantor {
class GameState;
}

namespace Ostrel::Nembra::RunnerMode {

// How the hazards of the road affect the runner.
class PoisonDamageSettings final : public DataAsset {
 public:
  struct MeterFillMultipliers {  // 0 counts as 1
    float FillTimeMultiplier = 0;  // seconds in the hazard until a meter with one stack is full
    float DrainTimeMultiplier = 0;  // seconds outside the hazard until a full meter with one stack is empty

    static void Describe(TypeBuilder<MeterFillMultipliers>& type);
  };
  struct MeterMultiplierSettings {
    MeterFillMultipliers VolumetricObstacle, MovingObstacle, UnavoidableZone;  // regular, avoidable, unavoidable hazards

    static void Describe(TypeBuilder<MeterMultiplierSettings>& type);
    const MeterFillMultipliers& ForObstacle(PoisonObstacleType obstacle) const;
  };
  enum class FireStopConditions { EmptyMeter, Time };
  friend EnumNames<FireStopConditions> NamesOf(FireStopConditions);

  struct HazardSettings {
    Colour MeterColor;  // colour of the meter and its icon
    MeterMultiplierSettings Multipliers;
    int DamageAmount = 1;  // hearts lost when the meter is full
    int StacksRestoredAfterDamage = 1;  // stacks removed from the meter after it cost hearts
    int ShakeMeterIntensityForValidActions = 0;  // of ice: pixels that the meter shakes when a move cracks it
    // These are not used.
    int MaxStacksAmount = 0, MinStacksAmount = 0, LastStacksAlert = 0;  // stacks
    float DelayToDrainPoison = 0, PoisonZoneStateDelay = 0;  // seconds
    float PowersEffectDuration = 0;
    std::vector<PowersTableEntryHandle> PowersToActivateInRage;
    bool TakeDamageWhenIceCubeState = false;
    int NumberOfActionsToRemovePowers = 0;
    FireStopConditions FireStopCondition = FireStopConditions::EmptyMeter;
    float TimeToKeepDealingDamageAfterExitContact = 0, TimeToStopFire = 0, PercentageMeterToStopFire = 0;

    static void Describe(TypeBuilder<HazardSettings>& type);
  };

  static void Describe(TypeBuilder<PoisonDamageSettings>& type);
  const HazardSettings& Of(HazardTypes hazard) const;

  // Settings of the hazard in the runner's land; 0 without a run, unless a comment says otherwise.
  int MaxStacksAmount() const { return OfLand().MaxStacksAmount; }
  int MinStacksAmount() const { return OfLand().MinStacksAmount; }
  int LastStacksAlert() const { return OfLand().LastStacksAlert; }
  float DelayToDrainPoison() const { return OfLand().DelayToDrainPoison; }
  float PoisonZoneStateDelay() const { return OfLand().PoisonZoneStateDelay; }
  int DamageAmount() const;  // that of poison without a run
  int StacksRestoredAfterDamage() const { return OfLand().StacksRestoredAfterDamage; }  // 1 without a run
  float AvoidableStackFillTimeMultiplier() const { return OfLand().Multipliers.MovingObstacle.FillTimeMultiplier; }
  float AvoidableStackDrainTimeMultiplier() const { return OfLand().Multipliers.MovingObstacle.DrainTimeMultiplier; }
  float UnavoidableStackFillTimeMultiplier() const { return OfLand().Multipliers.UnavoidableZone.FillTimeMultiplier; }
  float UnavoidableStackDrainTimeMultiplier() const { return OfLand().Multipliers.UnavoidableZone.DrainTimeMultiplier; }
  float VolumetricStackFillTimeMultiplier() const { return OfLand().Multipliers.VolumetricObstacle.FillTimeMultiplier; }
  float VolumetricStackDrainTimeMultiplier() const {
    return OfLand().Multipliers.VolumetricObstacle.DrainTimeMultiplier;
  }

  // Whether the land has this hazard, or a developer tests it.
  bool IceHazardActive() const { return IsActive(HazardTypes::Ice); }
  bool FireHazardActive() const { return IsActive(HazardTypes::Fire); }
  // Whether a developer tests it.
  bool IceHazardDebugMenuActive() const { return IsTested(HazardTypes::Ice); }
  bool FireHazardDebugMenuActive() const { return IsTested(HazardTypes::Fire); }

  const Ref<Vantor::GameState>& GameStates() const { return GameState_; }
  const std::vector<HazardSettings>& PoisonSettingsByDifficulty() const { return PoisonSettingsByDifficulty_; }

  bool TestHazardDebugActive = false;  // for developers: the meter always looks as if HazardToTest filled it
  HazardTypes HazardToTest = HazardTypes::Hearts;

 private:
  const HazardSettings& OfLand() const;
  bool IsActive(HazardTypes hazard) const;
  bool IsTested(HazardTypes hazard) const { return TestHazardDebugActive && HazardToTest == hazard; }

  HazardSettings PoisonSettings_, IceSettings_, FireSettings_;
  Ref<Vantor::GameState> GameState_;  // the hazards don't use it, nor the three lists
  std::vector<HazardSettings> PoisonSettingsByDifficulty_, IceSettingsByDifficulty_, FireSettingsByDifficulty_;
};

}  // namespace Ostrel::Nembra::RunnerMode
