/*
 * Gives the tuning values of the road's hazards their data names and picks the block that applies
 * to the runner. HazardOfLand asks the active run for its hazard, and OfLand, DamageAmount and
 * IsActive ask it anew on each call, so their answers follow the run. Hearts stands for no hazard:
 * OfLand then answers with default values, while DamageAmount goes through Of and ends at poison.
 * The developer test flag can make a hazard active, but it does not change which block is read.
 */
#include "game/runner/hurt/poison_damage_settings.h"

#include "game/game_state.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Ostrel::Nembra::RunnerMode {

// The parameter has no name because its value is not read; its type alone selects this overload.
EnumNames<PoisonDamageSettings::FireStopConditions> NamesOf(PoisonDamageSettings::FireStopConditions) {
  using enum PoisonDamageSettings::FireStopConditions;
  static constexpr std::pair<std::string_view, PoisonDamageSettings::FireStopConditions> names[] = {
      {"EmptyMeter", EmptyMeter}, {"Time", Time}};
  return names;
}

void PoisonDamageSettings::MeterFillMultipliers::Describe(TypeBuilder<MeterFillMultipliers>& type) {
  type.Field("FillTimeMultiplier", &MeterFillMultipliers::FillTimeMultiplier)
      .Field("DrainTimeMultiplier", &MeterFillMultipliers::DrainTimeMultiplier);
}

void PoisonDamageSettings::MeterMultiplierSettings::Describe(TypeBuilder<MeterMultiplierSettings>& type) {
  type.Field("VolumetricObstacle", &MeterMultiplierSettings::VolumetricObstacle)
      .Field("MovingObstacle", &MeterMultiplierSettings::MovingObstacle)
      .Field("UnavoidableZone", &MeterMultiplierSettings::UnavoidableZone);
}

const PoisonDamageSettings::MeterFillMultipliers& PoisonDamageSettings::MeterMultiplierSettings::ForObstacle(
    PoisonObstacleType obstacle) const {
  // Any kind other than avoidable and unavoidable ends at VolumetricObstacle. The result is a
  // reference into these settings, so it lives only as long as they do.
  if (obstacle == PoisonObstacleType::Avoidable) return MovingObstacle;
  return obstacle == PoisonObstacleType::Unavoidable ? UnavoidableZone : VolumetricObstacle;
}

// Some fields have another name for each hazard.
void PoisonDamageSettings::HazardSettings::Describe(TypeBuilder<HazardSettings>& type) {
  // The string and the member may differ: PowersToActivateInPoisonRage fills
  // PowersToActivateInRage. One struct serves all three hazards, which is why poison names and ice
  // names lead to the same members.
  type.Field("MeterColor", &HazardSettings::MeterColor)
      .Field("Multipliers", &HazardSettings::Multipliers, "ObstacleCategorySettings")
      .Field("DamageAmount", &HazardSettings::DamageAmount)
      .Field("StacksRestoredAfterDamage", &HazardSettings::StacksRestoredAfterDamage)
      .Field("ShakeMeterIntensityForValidActions", &HazardSettings::ShakeMeterIntensityForValidActions)
      .Field("MaxStacksAmount", &HazardSettings::MaxStacksAmount)
      .Field("MinStacksAmount", &HazardSettings::MinStacksAmount)
      .Field("LastStacksAlert", &HazardSettings::LastStacksAlert)
      .Field("DelayToDrainPoison", &HazardSettings::DelayToDrainPoison, "DelayToDrainMeter")
      .Field("PoisonZoneStateDelay", &HazardSettings::PoisonZoneStateDelay, "IceZoneStateDelay")
      .Field("PowersEffectDuration", &HazardSettings::PowersEffectDuration)
      .Field("PowersToActivateInPoisonRage", &HazardSettings::PowersToActivateInRage, "PowersToActivateInIceRage")
      .Field("TakeDamageWhenIceCubeState", &HazardSettings::TakeDamageWhenIceCubeState)
      .Field("NumberOfActionsToRemovePowers", &HazardSettings::NumberOfActionsToRemovePowers)
      .Field("FireStopCondition", &HazardSettings::FireStopCondition)
      .Field("TimeToKeepDealingDamageAfterExitContact", &HazardSettings::TimeToKeepDealingDamageAfterExitContact)
      .Field("TimeToStopFire", &HazardSettings::TimeToStopFire)
      .Field("PercentageMeterToStopFire", &HazardSettings::PercentageMeterToStopFire);
}

void PoisonDamageSettings::Describe(TypeBuilder<PoisonDamageSettings>& type) {
  type.Field("PoisonSettings", &PoisonDamageSettings::PoisonSettings_)
      .Field("IceSettings", &PoisonDamageSettings::IceSettings_)
      .Field("FireSettings", &PoisonDamageSettings::FireSettings_)
      .Field("PoisonSettingsByDifficulty", &PoisonDamageSettings::PoisonSettingsByDifficulty_)
      .Field("IceSettingsByDifficulty", &PoisonDamageSettings::IceSettingsByDifficulty_)
      .Field("FireSettingsByDifficulty", &PoisonDamageSettings::FireSettingsByDifficulty_)
      .Field("GameState", &PoisonDamageSettings::GameState_)
      .Field("TestHazardDebugActive", &PoisonDamageSettings::TestHazardDebugActive)
      .Field("HazardToTest", &PoisonDamageSettings::HazardToTest);
}

const PoisonDamageSettings::HazardSettings& PoisonDamageSettings::Of(HazardTypes hazard) const {
  // The default covers Hearts as well as poison, and DamageAmount depends on that when there is no
  // run.
  switch (hazard) {
    case HazardTypes::Ice: return IceSettings_;
    case HazardTypes::Fire: return FireSettings_;
    default: return PoisonSettings_;
  }
}

static HazardTypes HazardOfLand() {
  const auto* const run = Vantor::IRunnerGameLifetime::ActiveInstance();
  return run ? run->CurrentPoisonType() : HazardTypes::Hearts;
}

const PoisonDamageSettings::HazardSettings& PoisonDamageSettings::OfLand() const {
  // Static, so that the returned reference stays valid after the call. Its values are the defaults
  // of HazardSettings: multipliers of 0, but 1 for StacksRestoredAfterDamage.
  static const HazardSettings none;
  const HazardTypes hazard = HazardOfLand();
  return hazard == HazardTypes::Hearts ? none : Of(hazard);
}

// Uses Of and not OfLand. If poison costs 2 hearts, the answer without a run is 2, where OfLand
// would give the default of 1.
int PoisonDamageSettings::DamageAmount() const { return Of(HazardOfLand()).DamageAmount; }

// Two hazards can be active at once: in a land of ice, with the test on and HazardToTest set to
// Fire, both Ice and Fire return true, while OfLand still returns the ice settings.
bool PoisonDamageSettings::IsActive(HazardTypes hazard) const { return HazardOfLand() == hazard || IsTested(hazard); }

}  // namespace Ostrel::Nembra::RunnerMode
