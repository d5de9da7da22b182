#pragma once
#include <map>
#include <optional>

#include "framework/values/game_variable.h"
#include "game/damage/health.h"
#include "game/damage/poison_damage_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// The meter of one hazard. Perks change how many stacks it holds and how fast it fills and drains.
class ElementalDamageTracker {
 public:
  ElementalDamageTracker(HazardTypes element, PoisonDamageSettings::HazardSettings settings);

  void TakeDamage(const Damage& damage);
  bool PerFrameUpdate(float deltaTime);  // drains the meter; true when it is full

  float MaxStacks() const { return maxStacks_; }
  float CurrentStacks() const { return FillPercent * maxStacks_; }
  void SetCurrentStacks(float stacks) { FillPercent = stacks / maxStacks_; }

  float FillPercent = 0;  // 1 is full
  const PoisonDamageSettings::HazardSettings Settings;

 private:
  float DrainSpeed() const;  // stacks a second

  GameVariable<float>&bonusStacks_, &fillMultiplier_, &drainMultiplier_;
  float maxStacks_ = 1;
};

// The runner's hearts, and a meter for each hazard. A full meter costs hearts.
class RunnerPawnHealth final : public Health {
 public:
  explicit RunnerPawnHealth(int startingHitPoints, const PoisonDamageSettings* hazards = nullptr);

  void TakeDamage(Damage damage) override;  // a hazard's damage fills its meter
  void Tick(float deltaTime);
  void ClearDamageSources();  // empties the meters
  // The last lethal damage; null before one.
  const Damage* DeathReason() const { return deathReason_ ? &*deathReason_ : nullptr; }

  std::map<HazardTypes, ElementalDamageTracker> Meters;  // of poison, ice and fire
  float HazardDamage = 1, HazardLevel = 1;  // factors for all hazards: of the road, and of the place on it
  Event<HazardTypes> OnMeterFilled;  // full ice freezes the runner instead of taking a heart
  Event<const Damage&, bool, bool> ReactToElementalDamage;  // damage, shake the screen, flash the body
  Event<> OnDeath;

 private:
  void TakeHeartsDamage(Damage damage);

  std::optional<Damage> deathReason_;
};

}  // namespace Ostrel::Nembra::RunnerMode
