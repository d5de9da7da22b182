#pragma once
#include "game/damage/hazard_types.h"
#include "game/track/obstacles/obstacle_damage.h"

namespace Ostrel::Nembra::RunnerMode {

enum class OperatorTypeUnavoidable { None, Start, End };
EnumNames<OperatorTypeUnavoidable> NamesOf(OperatorTypeUnavoidable);

// A hazardous puddle or zone. It tags the damage of the obstacle on the same object as avoidable or unavoidable, for
// protections that work against only one of them.
class PoisonObstacle final : public ObstacleChanger {
 public:
  static void Describe(TypeBuilder<PoisonObstacle>& type);
  void OnEnable() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  Event<> OnCollisionWithPawn, OnCollisionExitPawn;

 private:
  void Change(ObstacleTraits& traits) const override;

  HazardTypes HazardType_ = HazardTypes::Poison;  // hazard that an unavoidable zone begins
  RunnerMode::PoisonObstacleType PoisonObstacleType_ = RunnerMode::PoisonObstacleType::Avoidable;
  Ref<SceneObject> PuddleVfx_;  // switched on with an avoidable hazard; may be null
  Ref<SceneObject> PuddlePopInGame_;  // not used
  OperatorTypeUnavoidable OperatorType_ = OperatorTypeUnavoidable::None;  // what an unavoidable zone does
};

}  // namespace Ostrel::Nembra::RunnerMode
