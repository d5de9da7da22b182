#pragma once
#include "game/damage/hazard_types.h"
#include "game/track/obstacles/obstacle_damage.h"

namespace Ostrel::Nembra::RunnerMode {

// One can run around an avoidable hazard. An unavoidable one begins and ends at zones across the whole road.
enum class PoisonObstacleType { Regular, Avoidable, Unavoidable };
EnumNames<PoisonObstacleType> NamesOf(PoisonObstacleType);
enum class OperatorTypeUnavoidable { None, Start, End };
EnumNames<OperatorTypeUnavoidable> NamesOf(OperatorTypeUnavoidable);

// A puddle, or a zone. Marks the damage of the obstacle beside it, for those whom only one kind spares.
class PoisonObstacle final : public ObstacleChanger {
 public:
  static void Describe(TypeBuilder<PoisonObstacle>& type);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  Event<> OnCollisionWithPawn, OnCollisionExitPawn;

 private:
  void Change(ObstacleTraits& traits) const override;

  HazardTypes HazardType_ = HazardTypes::Poison;  // that an unavoidable one begins
  RunnerMode::PoisonObstacleType PoisonObstacleType_ = RunnerMode::PoisonObstacleType::Avoidable;
  OperatorTypeUnavoidable OperatorType_ = OperatorTypeUnavoidable::None;  // what an unavoidable one does
};

}  // namespace Ostrel::Nembra::RunnerMode
