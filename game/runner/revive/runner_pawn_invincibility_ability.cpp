#include "game/runner/revive/runner_pawn_invincibility_ability.h"

#include "engine/routines/waiter.h"
#include "framework/objects/part_of.h"

namespace Vantor {

void RunnerPawnInvincibilityAbility::AddInvincibilityByGear(float interval, float duration, DamageKinds kinds) {
  InvincibilityType_ = kinds;
  StartRoutine(cycle_, Cycle(interval, duration));
}

Routine RunnerPawnInvincibilityAbility::Cycle(float interval, float duration) {
  using TimerState = AbilityTimersScriptable::TimerState;
  SetInvincible(false);
  co_await Seconds(0.5f);
  const auto timer = TimersScriptable_->AddTimer(AbilityTimersScriptable::AbilityTimerType::PhaseThrough);
  for (;;) {
    SetInvincible(true);
    co_await AbilityTimersScriptable::RunPhase(timer, TimerState::Active, duration, 1, 0);
    SetInvincible(false);
    co_await AbilityTimersScriptable::RunPhase(timer, TimerState::Cooldown, interval, 0, 1);
  }
}

void RunnerPawnInvincibilityAbility::OnDisable() {
  SetInvincible(false);
  TimersScriptable_->Clear();
}

void RunnerPawnInvincibilityAbility::SetInvincible(bool on) {
  if (std::exchange(isInvincible_, on) == on) return;
  auto& runner = PartOf<RunnerPawnExtension>(Owner());
  if (on) {
    runner.AddInvincibility(InvincibilityType::NoDamage);
    runner.AddDamageInvincibility(InvincibilityType_);
  } else {
    runner.RemoveInvincibility(InvincibilityType::NoDamage);
    runner.RemoveDamageInvincibility();
  }
}

RunnerPawnInvincibilityAbility::ReviveType RunnerPawnInvincibilityAbility::GetReviveType(const Damage& damage) {
  const std::string& source = damage.DamageSource();
  if (source == "Fire" || source == "Poison" || source == "Ice" || source == "PoisonHeartLoss") {
    return ReviveType::Hazard;
  }
  if (source == "Obstacles" || source == "Wall") return ReviveType::Obstacle;
  return source == "Enemy" || source == "Chaser" ? ReviveType::Enemy : ReviveType::All;
}

int RunnerPawnInvincibilityAbility::Left(ReviveType type) const {
  const auto found = AvailableRevives_.find(type);
  return found == AvailableRevives_.end() ? 0 : found->second;
}

bool RunnerPawnInvincibilityAbility::CanRevive(const Damage& damage) const {
  return Left(GetReviveType(damage)) > 0 || Left(ReviveType::All) > 0;
}

void RunnerPawnInvincibilityAbility::DecreaseReviveCount(const Damage& damage) {
  if (!CanRevive(damage)) return;
  const ReviveType own = GetReviveType(damage);
  --AvailableRevives_[Left(own) > 0 ? own : ReviveType::All];
  ReadyToRevive_ = true;
}

}  // namespace Vantor
