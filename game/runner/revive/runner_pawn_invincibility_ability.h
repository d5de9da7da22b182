#pragma once
#include <map>

#include "engine/objects/component.h"
#include "game/damage/damage.h"
#include "game/names.h"
#include "game/runner/powers/ability_timers_scriptable.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// What gear gives the runner: phases of invincibility that come again and again, and free revives.
class RunnerPawnInvincibilityAbility final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnInvincibilityAbility>& type) {
    type.Field("TimersScriptable", &RunnerPawnInvincibilityAbility::TimersScriptable_);
  }

  enum class ReviveType { None, All, Enemy, Hazard, Obstacle };  // causes of death that a free revive covers

  // Alternates between `duration` seconds of invincibility and `interval` seconds without. `kinds` is what the runner
  // then gives as his DamageInvincibility.
  using DamageKinds = RunnerPawnExtension::InvincibilityDamageType;
  void AddInvincibilityByGear(float interval, float duration, DamageKinds kinds = DamageKinds::Obstacles);

  void SetupReviveAbility(ReviveType type, int amount) { AvailableRevives_[type] += amount; }
  static ReviveType GetReviveType(const Damage& damage);
  bool CanRevive(const Damage& damage) const;
  void DecreaseReviveCount(const Damage& damage);  // uses up a free revive; ReadyToRevive is true until AlreadyRevived
  bool ReadyToRevive() const { return ReadyToRevive_; }
  void AlreadyRevived() { ReadyToRevive_ = false; }

  void OnDisable() override;

 private:
  Routine Cycle(float interval, float duration);
  void SetInvincible(bool on);
  int Left(ReviveType type) const;

  Ref<AbilityTimersScriptable> TimersScriptable_;  // shows these phases
  RoutineHandle cycle_;
  DamageKinds InvincibilityType_ = DamageKinds::Obstacles;
  bool isInvincible_ = false, ReadyToRevive_ = false;
  std::map<ReviveType, int> AvailableRevives_;
};

}  // namespace Vantor
