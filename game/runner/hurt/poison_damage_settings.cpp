#include "game/runner/hurt/poison_damage_settings.h"

#include "game/runner/run/i_runner_game_lifetime.h"

namespace Ostrel::Nembra::RunnerMode {

void PoisonDamageSettings::MeterFillMultipliers::Describe(TypeBuilder<MeterFillMultipliers>& type) {
  type.Field("FillTimeMultiplier", &MeterFillMultipliers::FillTimeMultiplier)
      .Field("DrainTimeMultiplier", &MeterFillMultipliers::DrainTimeMultiplier);
}

PoisonDamageSettings::MeterFillMultipliers PoisonDamageSettings::HazardSettings::ForObstacle(
    PoisonObstacleType obstacle) const {
  MeterFillMultipliers times;
  if (obstacle == PoisonObstacleType::Avoidable) times = MovingObstacle;
  if (obstacle == PoisonObstacleType::Unavoidable) times = UnavoidableZone;
  if (times.FillTimeMultiplier == 0) times.FillTimeMultiplier = FillTimeMultiplier;
  if (times.DrainTimeMultiplier == 0) times.DrainTimeMultiplier = DrainTimeMultiplier;
  return times;
}

void PoisonDamageSettings::HazardSettings::Describe(TypeBuilder<HazardSettings>& type) {
  type.Field("MeterColor", &HazardSettings::MeterColor)
      .Field("FillTimeMultiplier", &HazardSettings::FillTimeMultiplier)
      .Field("DrainTimeMultiplier", &HazardSettings::DrainTimeMultiplier)
      .Field("MovingObstacle", &HazardSettings::MovingObstacle)
      .Field("UnavoidableZone", &HazardSettings::UnavoidableZone)
      .Field("DamageAmount", &HazardSettings::DamageAmount)
      .Field("StacksRestoredAfterDamage", &HazardSettings::StacksRestoredAfterDamage)
      .Field("MaxStacksAmount", &HazardSettings::MaxStacksAmount)
      .Field("MinStacksAmount", &HazardSettings::MinStacksAmount)
      .Field("LastStacksAlert", &HazardSettings::LastStacksAlert)
      .Field("DelayToDrainPoison", &HazardSettings::DelayToDrainPoison, "DelayToDrainMeter")
      .Field("PoisonZoneStateDelay", &HazardSettings::PoisonZoneStateDelay, "IceZoneStateDelay");
}

void PoisonDamageSettings::Describe(TypeBuilder<PoisonDamageSettings>& type) {
  type.Field("PoisonSettings", &PoisonDamageSettings::PoisonSettings_)
      .Field("IceSettings", &PoisonDamageSettings::IceSettings_)
      .Field("FireSettings", &PoisonDamageSettings::FireSettings_)
      .Field("TestHazardDebugActive", &PoisonDamageSettings::TestHazardDebugActive)
      .Field("HazardToTest", &PoisonDamageSettings::HazardToTest)
      .Field("ShakeMeterIntensityForValidActions", &PoisonDamageSettings::ShakeMeterIntensityForValidActions);
}

const PoisonDamageSettings::HazardSettings& PoisonDamageSettings::Of(HazardTypes hazard) const {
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
  static const HazardSettings none;
  const HazardTypes hazard = HazardOfLand();
  return hazard == HazardTypes::Hearts ? none : Of(hazard);
}

bool PoisonDamageSettings::IsActive(HazardTypes hazard) const {
  return HazardOfLand() == hazard || (TestHazardDebugActive && HazardToTest == hazard);
}

}  // namespace Ostrel::Nembra::RunnerMode
