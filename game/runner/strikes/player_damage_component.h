#pragma once
#include "engine/objects/scene_object.h"
#include "framework/values/game_variable.h"
#include "game/runner/runner_pawn_settings.h"
#include "game/runner/strikes/player_damage_settings.h"
#include "game/track/runner/deals_sliding_damage.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Vantor {

// Sits on the runner and knows the damage of his strikes. Powers change it through game variables.
class PlayerDamageComponent final : public Component, public IDealsSlidingDamage {
 public:
  static void Describe(TypeBuilder<PlayerDamageComponent>& type);

  Damage GetDamage(MeleeAttackState state) const;
  Damage GetTouchAttackDamage() const;
  Damage GetSlidingAttackDamage() const override;
  Damage GetSlamDownAttackDamage() const;
  Damage GetSlamDownAttackSplashDamage() const;
  Damage GetLaneChangeAttackDamage() const;
  // For events of templates: DetectedEnemyWhenChangingLanes is true for the next half second.
  void OnPawnLaneChange();
  bool DetectedEnemyWhenChangingLanes() const { return laneChange_.Running(); }
  float GetSlamDownAttackRadius() const;  // metres
  bool DoesFastFallDestroyObstacles() const;
  bool DoesSlamDownSplashDestroyObstacles() const;

  Ref<PlayerDamageSettings> DamageSettings;
  int DamageIncrease = 0;  // added by talents to each strike that does damage
  // Percentage added by talents to each strike that does damage, at least one hit point.
  int DamageIncreasePercentage = 0;

  void OnCreate() override;
  void OnDestroy() override;

 private:
  float WithBonus(float damage) const;

  // Not used: powers and talents change the strikes.
  Ref<RunnerPawnSettings> PawnSettings_;
  float PersistentPercentMultiplier_ = 0, PersistentDamageAddition_ = 0;
  bool CanDamageEnemies_ = false;

  RoutineHandle laneChange_;
};

}  // namespace Vantor
