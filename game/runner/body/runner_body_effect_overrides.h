#pragma once
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Repeats the runner's events at the top of his body, so that the body's template can wire effects of its own to them.
class RunnerBodyEffectOverrides final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerBodyEffectOverrides>& type);
  void OnEnable() override;
  void OnDisable() override;

 private:
  template <class F>
  static void EachEvent(F call);

  Event<> OnLeftLaneChangeStarted_, OnRightLaneChangeStarted_, OnLaneChangeCompleted_;
  Event<LaneChangeDirection> OnLaneChangeStarted_;
  Event<> OnJumpDetected_, OnSlideDetected_, OnFastFallDetected_, OnLandEvent_;
  Event<bool> OnGroundEventChange_;
  Event<int> OnCoinPickUp_, OnPetFoodPickUp_;
  Event<const Damage&> OnDamageTaken_;
  Event<> OnGrantExtraCoins_, OnHeartLose_, OnDeath_, OnPawnDeath_, OnPawnRevive_;
  Event<> OnWhipAttackStarted_, OnDestroyObstacleWithBoulderPerk_;
  Event<Vec3> OnWhipAttackDamage_;
  Ref<RunnerPawnExtension> runner_;
};

}  // namespace Vantor
