/*
 * Turns damage into lost hearts or into the filling of a hazard's meter. TakeDamage sorts it by
 * element; Tick drains the meters and is the only place that acts on a full one. Hearts lost to a
 * meter go straight to TakeHeartsDamage, so they are not scaled as hazard damage again. A meter
 * stores its fill as a share of its maximum, and stacks are worked out from that.
 */
#include "game/runner/hurt/runner_pawn_health.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "game/runner/hurt/elemental_damage_helper.h"

namespace Ostrel::Nembra::RunnerMode {

// The buffs are kept by reference and read at each use, so a changed perk takes effect at once.
// They must outlive the tracker.
ElementalDamageTracker::ElementalDamageTracker(HazardTypes element, PoisonDamageSettings::HazardSettings settings)
    : Element(element),
      Settings(settings),
      bonusStacks_(*ElementalDamageHelper::GetBonusStacksBuffs(element)),
      fillMultiplier_(*ElementalDamageHelper::GetGlobalFillSpeedMultiplierBuffs(element)),
      drainMultiplier_(*ElementalDamageHelper::GetGlobalDrainSpeedMultiplierBuffs(element)) {}

// A multiplier of 1.5 and a time of 3 seconds give 0.5 stacks a second.
static float Speed(const GameVariable<float>& multiplier, float seconds) {
  return multiplier.Value() / (seconds == 0 ? 1 : seconds);
}
float ElementalDamageTracker::FillSpeed(PoisonObstacleType obstacle) const {
  return Speed(fillMultiplier_, Settings.Multipliers.ForObstacle(obstacle).FillTimeMultiplier);
}
float ElementalDamageTracker::DrainSpeed(PoisonObstacleType obstacle) const {
  return Speed(drainMultiplier_, Settings.Multipliers.ForObstacle(obstacle).DrainTimeMultiplier);
}

void ElementalDamageTracker::SetMaxStacks(float stacks) {
  if (std::isnan(stacks)) return;
  // Read before the maximum changes, because it is derived from it: 1 stack of 2 is a fill of 0.5,
  // and with a new maximum of 4 it becomes 0.25.
  const float current = CurrentStacks();
  maxStacks_ = stacks;
  SetCurrentStacks(current);
}

void ElementalDamageTracker::TakeDamage(const Damage& damage) {
  float stacks = damage.ModifiedValue;
  if (damage.DamageOverTime()) {  // also makes up for the amount that drains in the same frame
    // With a value of 1, a fill speed of 0.5, a drain speed of 0.25 and a frame of 0.1 seconds
    // this adds 0.075. The drain in Tick takes 0.025, which leaves the intended 0.05.
    stacks = Time::Delta() * (FillSpeed(MostRecentObstacle) * stacks + DrainSpeed(MostRecentObstacle));
  }
  SetCurrentStacks(CurrentStacks() + stacks);
}

bool ElementalDamageTracker::PerFrameUpdate(float deltaTime) {
  // Bonus stacks below 0 count as 0, so the maximum set here is at least 1.
  SetMaxStacks(1 + std::max(bonusStacks_.Value(), 0.0f));
  SetCurrentStacks(std::max(CurrentStacks() - DrainSpeed(MostRecentObstacle) * deltaTime, 0.0f));
  return FillPercent >= 1;
}

const std::string& RunnerPawnHealth::Name() const {
  static const std::string name = "RunnerPawnHealth";
  return name;
}

RunnerPawnHealth::RunnerPawnHealth(int startingHitPoints, const PoisonDamageSettings* hazards, bool enableHazardDamage)
    : Health(startingHitPoints), enableHazardDamage_(enableHazardDamage) {
  for (const HazardTypes element : {HazardTypes::Poison, HazardTypes::Ice, HazardTypes::Fire}) {
    // A copy, so later changes to the asset don't reach the meters. Without an asset the defaults
    // apply, and a full meter costs 1 heart.
    const auto settings = hazards ? hazards->Of(element) : PoisonDamageSettings::HazardSettings();
    Meters.emplace(element, ElementalDamageTracker(element, settings));
  }
}

void RunnerPawnHealth::TakeDamage(Damage damage) {
  if (IsDead() || damage.ShouldIgnore()) return;
  const auto meter = Meters.find(ElementalDamageHelper::GetElement(damage));
  if (meter == Meters.end()) return TakeHeartsDamage(std::move(damage));

  // Scaled before the meter and the event get it, so listeners see the final amount, and a factor
  // of 0 causes no reaction.
  damage.ModifiedValue *= HazardDamage * HazardLevel;
  meter->second.TakeDamage(damage);
  if (!damage.DamageOverTime() && damage.ModifiedValue > 0) ReactToElementalDamage(damage, false, false);
}

void RunnerPawnHealth::TakeHeartsDamage(Damage damage) {
  Health::TakeDamage(damage);
  if (!IsDead()) return;
  // Stored before OnDeath, so that listeners can already read DeathReason.
  deathReason_ = std::move(damage);
  OnDeath();
}

void RunnerPawnHealth::Tick(float deltaTime) {
  if (!enableHazardDamage_) return;
  for (auto& [element, meter] : Meters) {
    // Checked for each meter, since the one before may have taken the last heart.
    if (IsDead()) return;
    if (!meter.PerFrameUpdate(deltaTime)) continue;
    // At least one stack is removed, even if the settings say 0, so the meter doesn't stay full.
    // With a maximum of 3 and 1 stack to remove, 2 remain. This precedes the event, so listeners
    // see the lowered meter.
    meter.SetCurrentStacks(meter.MaxStacks() -
                           static_cast<float>(std::max(meter.Settings.StacksRestoredAfterDamage, 1)));
    OnMeterFilled(element);
    if (const int hearts = meter.Settings.DamageAmount; hearts > 0) {
      // All hazards use this name for lost hearts.
      TakeHeartsDamage(Damage(static_cast<float>(hearts), {}, "PoisonHeartLoss"));
    }
  }
}

void RunnerPawnHealth::ClearDamageSources() {
  for (auto& [element, meter] : Meters) meter.FillPercent = 0;
}

}  // namespace Ostrel::Nembra::RunnerMode
