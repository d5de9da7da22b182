/*
 * Looks up how a hazard fills and drains the meter. Of picks the settings of the hazard, and
 * ForObstacle then picks the multipliers for the kind of obstacle within them. The Describe
 * methods tie field names to members for the type builder.
 */
#include "game/damage/poison_damage_settings.h"

namespace Ostrel::Nembra::RunnerMode {

void PoisonDamageSettings::MeterFillMultipliers::Describe(TypeBuilder<MeterFillMultipliers>& type) {
  type.Field("FillTimeMultiplier", &MeterFillMultipliers::FillTimeMultiplier)
      .Field("DrainTimeMultiplier", &MeterFillMultipliers::DrainTimeMultiplier);
}

PoisonDamageSettings::MeterFillMultipliers PoisonDamageSettings::HazardSettings::ForObstacle(
    PoisonObstacleType obstacle) const {
  // Obstacles of neither kind below keep the initial values of the struct.
  MeterFillMultipliers times;
  if (obstacle == PoisonObstacleType::Avoidable) times = MovingObstacle;
  if (obstacle == PoisonObstacleType::Unavoidable) times = UnavoidableZone;
  // A 0 stands for "not set", and each multiplier falls back on its own. If MovingObstacle has 2
  // for filling and 0 for draining, and the hazard has 1.5 for draining, the result is 2 and 1.5.
  // An obstacle therefore cannot ask for 0 itself.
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
      .Field("StacksRestoredAfterDamage", &HazardSettings::StacksRestoredAfterDamage);
}

void PoisonDamageSettings::Describe(TypeBuilder<PoisonDamageSettings>& type) {
  type.Field("PoisonSettings", &PoisonDamageSettings::PoisonSettings_)
      .Field("IceSettings", &PoisonDamageSettings::IceSettings_)
      .Field("FireSettings", &PoisonDamageSettings::FireSettings_)
      .Field("ShakeMeterIntensityForValidActions", &PoisonDamageSettings::ShakeMeterIntensityForValidActions);
}

const PoisonDamageSettings::HazardSettings& PoisonDamageSettings::Of(HazardTypes hazard) const {
  switch (hazard) {
    case HazardTypes::Ice: return IceSettings_;
    case HazardTypes::Fire: return FireSettings_;
    // Any other hazard gets the poison settings, so the caller always receives a valid reference.
    // It refers to a member and lasts as long as this object.
    default: return PoisonSettings_;
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
