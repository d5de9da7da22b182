// Stand-in: hits cost hearts, nothing else does yet.
#include "game/damage/health.h"

#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

void Health::TakeDamage(Damage damage) {
  hitPoints_ = damage.AlwaysLethal() ? 0 : std::max(hitPoints_ - static_cast<int>(damage.ModifiedValue), 0);
  DamageApplied(damage);
  OnHealthChanged(hitPoints_, max_);
}
void Health::AddHealth(int amount) {
  hitPoints_ = std::clamp(hitPoints_ + amount, 0, max_);
  OnHealthChanged(hitPoints_, max_);
}
void Health::AddMaxHealth(int amount) { max_ += amount; }

RunnerPawnHealth::RunnerPawnHealth(int startingHitPoints, bool) : Health(startingHitPoints) {}
void RunnerPawnHealth::Tick(float) {}
const Damage* RunnerPawnHealth::DeathReason() const { return nullptr; }

}  // namespace Ostrel::Nembra::RunnerMode
