#pragma once
#include <map>

#include "engine/objects/component.h"
#include "game/damage/damage.h"
#include "game/names.h"
#include "game/runner/powers/ability_timers_scriptable.h"

namespace Vantor {

// Abilities that gear may give the runner: to be invincible in turns, and to get up for free.
class RunnerPawnInvincibilityAbility final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnInvincibilityAbility>& type) {
    type.Field("TimersScriptable", &RunnerPawnInvincibilityAbility::TimersScriptable_);
  }

  enum class ReviveType { None, All, Enemy, Hazard, Obstacle };  // by what killed the runner

  // Seconds: nothing hurts for so long, then everything does in between.
  void AddInvincibilityByGear(float interval, float duration);

  void SetupReviveAbility(ReviveType type, int amount) { AvailableRevives_[type] += amount; }
  static ReviveType GetReviveType(const Damage& damage);
  bool CanRevive(const Damage& damage) const;
  void DecreaseReviveCount(const Damage& damage);  // uses up one revive that fits the damage
  bool ReadyToRevive() const { return ReadyToRevive_; }
  void AlreadyRevived() { ReadyToRevive_ = false; }

  void OnDisable() override;

 private:
  Routine Cycle(float interval, float duration);
  void SetInvincible(bool on);
  int Left(ReviveType type) const;

  Ref<AbilityTimersScriptable> TimersScriptable_;  // null: the run's display shows no timer
  std::shared_ptr<AbilityTimersScriptable::Timer> timer_;
  RoutineHandle cycle_;
  bool isInvincible_ = false, ReadyToRevive_ = false;
  std::map<ReviveType, int> AvailableRevives_;
};

}  // namespace Vantor
