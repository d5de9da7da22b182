/*
 * Registers the conditions, the planner and the force controller of this folder with the engine,
 * each under a fixed name.
 */
#include "engine/data/register.h"
#include "game/track/planning/transitions/force_transition_controller.h"
#include "game/track/planning/transitions/track_conditions.h"
#include "game/track/planning/transitions/transition_planner.h"

// The folder path is the template argument that selects this specialization, so it must match the
// caller's spelling exactly.
template <>
void engine::RegisterFolder<"game/track/planning/transitions">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // Each string repeats the class name without its namespace, and the list is kept in alphabetical
  // order.
  Register<DifficultyCondition>("DifficultyCondition");
  Register<DistanceSinceExperienceUsedCondition>("DistanceSinceExperienceUsedCondition");
  Register<DistanceSinceLastJunctionCondition>("DistanceSinceLastJunctionCondition");
  Register<DistanceSinceLastPowerCondition>("DistanceSinceLastPowerCondition");
  Register<DistanceSinceLastTransitionCondition>("DistanceSinceLastTransitionCondition");
  Register<DistanceSinceSequenceUsedCondition>("DistanceSinceSequenceUsedCondition");
  Register<DistanceSinceTagUsedCondition>("DistanceSinceTagUsedCondition");
  // This class lives in Vantor, outside the namespace opened above, so it needs its qualifier.
  Register<Vantor::ForceTransitionController>("ForceTransitionController");
  Register<HasPerksCondition>("HasPerksCondition");
  Register<PerkMeterCompletedCondition>("PerkMeterCompletedCondition");
  Register<RandomPercentChanceCondition>("RandomPercentChanceCondition");
  Register<RunnerHealthCondition>("RunnerHealthCondition");
  Register<ScoreCondition>("ScoreCondition");
  Register<ScoreMultiplierCondition>("ScoreMultiplierCondition");
  Register<SequenceNumberOfUseCondition>("SequenceNumberOfUseCondition");
  Register<TimeSinceLastTransitionCondition>("TimeSinceLastTransitionCondition");
  Register<TotalDistanceRanCondition>("TotalDistanceRanCondition");
  Register<TransitionPlanner>("TransitionPlanner");
}
