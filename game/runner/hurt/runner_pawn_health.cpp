#include "game/runner/hurt/runner_pawn_health.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/values/global_game_values.h"
#include "game/runner/hurt/elemental_damage_helper.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

GameVariable<float>& Variable(const char* name, HazardTypes element, float unlessSet) {
  return GlobalGameValues::Get<float>(Format(name, NameOfEnum(element)), unlessSet);
}

float Speed(const GameVariable<float>& multiplier, float seconds) {
  return multiplier.Value() / (seconds == 0 ? 1 : seconds);
}

}  // namespace

ElementalDamageTracker::ElementalDamageTracker(HazardTypes element, PoisonDamageSettings::HazardSettings settings)
    : Settings(settings),
      bonusStacks_(Variable("Bonus{0}Stacks", element, 0)),
      fillMultiplier_(Variable("{0}FillMultiplier", element, 1)),
      drainMultiplier_(Variable("{0}DrainMultiplier", element, 1)) {}

float ElementalDamageTracker::DrainSpeed() const {
  return Speed(drainMultiplier_, Settings.ForObstacle(MostRecentObstacle).DrainTimeMultiplier);
}

void ElementalDamageTracker::TakeDamage(const Damage& damage) {
  float stacks = damage.ModifiedValue;
  if (damage.DamageOverTime()) {  // also makes up for the amount that drains in the same frame
    const float fillTime = Settings.ForObstacle(MostRecentObstacle).FillTimeMultiplier;
    stacks = Time::Delta() * (Speed(fillMultiplier_, fillTime) * stacks + DrainSpeed());
  }
  SetCurrentStacks(CurrentStacks() + stacks);
}

bool ElementalDamageTracker::PerFrameUpdate(float deltaTime) {
  const float stacks = CurrentStacks() - DrainSpeed() * deltaTime;
  maxStacks_ = 1 + std::max(bonusStacks_.Value(), 0.0f);
  SetCurrentStacks(std::max(stacks, 0.0f));
  return FillPercent >= 1;
}

RunnerPawnHealth::RunnerPawnHealth(int startingHitPoints, const PoisonDamageSettings* hazards)
    : Health(startingHitPoints) {
  for (const HazardTypes element : {HazardTypes::Poison, HazardTypes::Ice, HazardTypes::Fire}) {
    const auto settings = hazards ? hazards->Of(element) : PoisonDamageSettings::HazardSettings();
    Meters.emplace(element, ElementalDamageTracker(element, settings));
  }
}

void RunnerPawnHealth::TakeDamage(Damage damage) {
  if (IsDead() || damage.ShouldIgnore()) return;
  const auto meter = Meters.find(ElementalDamageHelper::GetElement(damage));
  if (meter == Meters.end()) return TakeHeartsDamage(std::move(damage));

  damage.ModifiedValue *= HazardDamage * HazardLevel;
  meter->second.TakeDamage(damage);
  if (!damage.DamageOverTime() && damage.ModifiedValue > 0) ReactToElementalDamage(damage, false, false);
}

void RunnerPawnHealth::TakeHeartsDamage(Damage damage) {
  Health::TakeDamage(damage);
  if (!IsDead()) return;
  deathReason_ = std::move(damage);
  OnDeath();
}

void RunnerPawnHealth::Tick(float deltaTime) {
  for (auto& [element, meter] : Meters) {
    if (IsDead()) return;
    if (!meter.PerFrameUpdate(deltaTime)) continue;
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
