#pragma once
#include <map>

#include "engine/objects/component.h"
#include "game/damage/damage.h"
#include "game/names.h"
#include "game/runner/powers/ability_timers_scriptable.h"

namespace Vantor {

// Beside the runner: gear may make it safe again and again for a while, and may help it up for free.
class RunnerPawnInvincibilityAbility final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnInvincibilityAbility>& type) {
    type.Field("TimersScriptable", &RunnerPawnInvincibilityAbility::TimersScriptable_);
  }

  enum class ReviveType { None, All, Enemy, Hazard, Obstacle };  // what it died of

  // Seconds: nothing hurts for so long, then everything does in between.
  void AddInvincibilityByGear(float interval, float duration);

  void SetupReviveAbility(ReviveType type, int amount) { AvailableRevives_[type] += amount; }
  static ReviveType GetReviveType(const Damage& damage);
  bool CanRevive(const Damage& damage) const;
  void DecreaseReviveCount(const Damage& damage);  // takes one that fits; then it is ready, until it was used
  bool ReadyToRevive() const { return ReadyToRevive_; }
  void AlreadyRevived() { ReadyToRevive_ = false; }

  void OnDisable() override;

 private:
  Routine Cycle(float interval, float duration);
  Routine Wait(float seconds, bool isActive);  // and shows it
  void SetInvincible(bool on);
  int Left(ReviveType type) const;

  Ref<AbilityTimersScriptable> TimersScriptable_;  // null: nobody shows when it protects
  std::shared_ptr<AbilityTimersScriptable::Timer> timer_;
  RoutineHandle cycle_;
  bool isInvincible_ = false, ReadyToRevive_ = false;
  std::map<ReviveType, int> AvailableRevives_;
};

}  // namespace Vantor
