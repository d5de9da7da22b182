#pragma once
#include <map>
#include <optional>

#include "framework/values/game_variable.h"
#include "game/damage/health.h"
#include "game/damage/poison_damage_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// How full of one hazard the runner is. Perks make it hold more stacks, and fill or drain at another pace.
class ElementalDamageTracker {
 public:
  ElementalDamageTracker(HazardTypes element, PoisonDamageSettings::HazardSettings settings);

  void TakeDamage(const Damage& damage);
  bool PerFrameUpdate(float deltaTime);  // drains it; whether it is full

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

// The runner's: hearts, and a meter for each hazard that costs hearts when it is full.
class RunnerPawnHealth final : public Health {
 public:
  explicit RunnerPawnHealth(int startingHitPoints, const PoisonDamageSettings* hazards = nullptr);

  void TakeDamage(Damage damage) override;  // of a hazard: into its meter
  void Tick(float deltaTime);
  void ClearDamageSources();  // empties the meters
  const Damage* DeathReason() const { return deathReason_ ? &*deathReason_ : nullptr; }  // the last; null before

  std::map<HazardTypes, ElementalDamageTracker> Meters;  // of poison, ice and fire
  float HazardDamage = 1, HazardLevel = 1;  // times as much of every hazard: on this road, and at this place of it
  Event<HazardTypes> OnMeterFilled;  // ice costs no heart then, but covers the runner
  Event<const Damage&, bool, bool> ReactToElementalDamage;  // whether the screen shakes, whether the body flashes
  Event<> OnDeath;

 private:
  void TakeHeartsDamage(Damage damage);

  std::optional<Damage> deathReason_;
};

}  // namespace Ostrel::Nembra::RunnerMode
