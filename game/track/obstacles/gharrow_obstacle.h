#pragma once
#include "game/damage/health.h"
#include "game/track/obstacles/animator_controller_obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// The young Gharrow: waits beside the road, runs in when the runner comes near, and swipes at him. A runner who slides
// into it knocks it out.
class GharrowObstacle final : public AnimatorControllerObstacle {
 public:
  static void Describe(TypeBuilder<GharrowObstacle>& type);
  void CheckContent(const Reader& reader) const;
  void SetUp(ObstacleTraits traits, Ref<const PartTemplate> source) override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void TakeDamage(const Damage& damage);
  bool IsKnockedOut() const { return health_.IsDead(); }

  Event<> KnockedOut;

 private:
  const AnimatorControllerState& GetAnimatorControllerStateByCategory(SubStateCategory category) const override;
  bool ShouldTransitionFromReady(float deltaTime) override;
  Routine RunIn();
  bool WithinDistanceOfPawn(float distance) const;

  float PawnDistanceToStartMoving_ = 20;  // metres
  Vec3 StartingOffset_{6, 0, 0};  // metres from its place on the road to where it waits
  float MoveDuration_ = 0.5f;  // seconds to run from there to its place
  float PawnDistanceToStrike_ = 8;  // metres
  Ref<SceneObject> Character_;  // the visible model, which moves

  RoutineHandle approach_;  // runs until the creature stands in the lane
  Health health_{1};
};

}  // namespace Ostrel::Nembra::RunnerMode
