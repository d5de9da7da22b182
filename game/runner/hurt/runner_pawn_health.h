#pragma once
#include <map>
#include <optional>

#include "framework/values/game_variable.h"
#include "game/damage/health.h"
#include "game/runner/hurt/poison_damage_settings.h"

namespace Ostrel::Nembra::RunnerMode {

// The meter of one hazard. Perks change how many stacks it holds and how fast it fills and drains.
class ElementalDamageTracker {
 public:
  ElementalDamageTracker(HazardTypes element, PoisonDamageSettings::HazardSettings settings);

  void TakeDamage(const Damage& damage);
  bool PerFrameUpdate(float deltaTime);  // drains the meter; returns whether it was full

  float MaxStacks() const { return maxStacks_; }
  void SetMaxStacks(float stacks);  // keeps the current stacks; ignores what is no number
  void SetMaxStacksRaw(float stacks) { maxStacks_ = stacks; }  // keeps FillPercent
  float CurrentStacks() const { return FillPercent * maxStacks_; }
  void SetCurrentStacks(float stacks) { FillPercent = maxStacks_ == 0 ? 0 : stacks / maxStacks_; }

  // Stacks a second.
  float FillSpeed(PoisonObstacleType obstacle) const;
  float DrainSpeed(PoisonObstacleType obstacle) const;

  float FillPercent = 0;  // 1 is full
  PoisonObstacleType MostRecentObstacle = PoisonObstacleType::Regular;  // the kind whose times apply
  const HazardTypes Element;
  const PoisonDamageSettings::HazardSettings Settings;

 private:
  GameVariable<float>&bonusStacks_, &fillMultiplier_, &drainMultiplier_;
  float maxStacks_ = 1;
};

// A meter at one moment, for tools that record it.
struct HealthMeterState {
  HazardTypes Element = HazardTypes::Hearts;
  const ElementalDamageTracker* Values = nullptr;
  PoisonObstacleType MostRecentObstacle = PoisonObstacleType::Regular;
};

// The runner's hearts, and a meter for each hazard. A full meter costs hearts.
class RunnerPawnHealth final : public Health, public Object {
 public:
  // Without hazard damage the meters only fill: they never drain, and cost no hearts.
  explicit RunnerPawnHealth(int startingHitPoints, const PoisonDamageSettings* hazards = nullptr,
                            bool enableHazardDamage = true);

  const std::string& Name() const override;
  void TakeDamage(Damage damage) override;  // damage by a hazard fills the hazard's meter
  void Tick(float deltaTime);
  void ClearDamageSources();  // empties the meters
  // The last lethal damage, or null if there was none.
  const Damage* DeathReason() const { return deathReason_ ? &*deathReason_ : nullptr; }

  std::map<HazardTypes, ElementalDamageTracker> Meters;  // one meter each for poison, ice and fire
  // Factors for the damage of all hazards. HazardDamage comes from the road, HazardLevel from the runner's place on it.
  float HazardDamage = 1, HazardLevel = 1;
  bool HasHazardDamageOfRoad = false;  // true: places on the road don't change HazardLevel
  Event<HazardTypes> OnMeterFilled;  // a full ice meter freezes the runner instead of taking a heart
  // Passes the damage, whether to shake the screen, and whether the body flashes.
  Event<const Damage&, bool, bool> ReactToElementalDamage;
  Event<> OnDeath;

 private:
  void TakeHeartsDamage(Damage damage);

  bool enableHazardDamage_;
  std::optional<Damage> deathReason_;
};

}  // namespace Ostrel::Nembra::RunnerMode
