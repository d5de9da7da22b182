/*
 * Applies damage, healing and changes of the maximum to a count of hit points. Events are raised
 * after the new value is stored, so listeners see the result.
 */
#include "game/damage/health.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "engine/text/numbers.h"

namespace Ostrel::Nembra::RunnerMode {

Health::Health(int startingHitPoints, int maxHitPoints)
    : max_(std::max(maxHitPoints, 0)), hitPoints_(std::clamp(startingHitPoints, 0, max_)) {}

void Health::TakeDamage(Damage damage) {
  // Read before the modifiers run, so what they do to the damage does not alter these two
  // decisions.
  const bool lethal = damage.AlwaysLethal(), canKill = damage.OverrideNoDeath();
  if (damage.ShouldIgnore() || (HasInvincibilityOfType(InvincibilityType::NoDamage) && !lethal)) return;

  for (const auto& modifier : modifiers_) modifier->ModifyDamage(damage);
  // Replaces whatever the modifiers made of the amount, so that 0 would be left. NoDeath may still
  // keep 1, as below.
  if (lethal) damage.ModifiedValue = static_cast<float>(hitPoints_);

  const bool staysAlive = !IsDead() && !canKill && HasInvincibilityOfType(InvincibilityType::NoDeath);
  // Computed as double, so huge damage cannot overflow an int. With 3 hit points, 2.5 damage
  // rounds to 2 and leaves 1; 10 damage gives -7, which is raised to 0, or to 1 if the owner stays
  // alive.
  const double left = hitPoints_ - RoundHalfToEven(double{damage.ModifiedValue}), least = staysAlive, most = max_;
  hitPoints_ = static_cast<int>(std::min(std::max(least, left), most));
  DamageApplied(damage);
  OnHealthChanged(hitPoints_, max_);
}

void Health::AddDamageModifier(std::shared_ptr<IDamageModifier> modifier) { modifiers_.push_back(std::move(modifier)); }

// Limited, because powers may add any amount.
static int Sum(int a, int b, int most = std::numeric_limits<int>::max()) {
  // Added in 64 bits, so the sum cannot overflow before it is limited.
  return static_cast<int>(std::clamp<std::int64_t>(std::int64_t{a} + b, 0, most));
}

void Health::AddHealth(int amount) {
  hitPoints_ = Sum(hitPoints_, amount, max_);
  OnHealthChanged(hitPoints_, max_);
  Healed(amount);
}

void Health::AddMaxHealth(int amount) {
  max_ = Sum(max_, amount);
  OnHealthChanged(hitPoints_, max_);
}

void Health::RemoveMaxHealth(int amount) { AddMaxHealth(-amount); }

void Health::FullHeal() {
  const int missing = max_ - hitPoints_;
  hitPoints_ = max_;
  OnHealthChanged(hitPoints_, max_);
  Healed(missing);
}

void Health::RemoveInvincibility(InvincibilityType type) {
  // Invincibility is counted, so it lasts until each grant is removed. A surplus removal is
  // ignored, as a negative count would swallow the next grant.
  if (Counter(type) > 0) --Counter(type);
}

}  // namespace Ostrel::Nembra::RunnerMode
