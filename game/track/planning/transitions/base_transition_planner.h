#pragma once
#include <vector>

#include "game/track/experiences/experience_sequence.h"
#include "game/track/experiences/segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

// The sequences with which the road continues: one, or one for each way out of a fork.
struct SelectedTransition {
  std::vector<Ref<BaseExperienceInstigator>> Instigators;  // from the left; empty: no transition now
  std::vector<Ref<Tag>> SignPostTags;  // the signs for the ways, one for each; may be null
  SubJunctionType TwoWayJunctionType = SubJunctionType::TShaped;
  bool LTurnLeft = false;  // whether an L-shaped fork bends to the left
  bool PauseOrchestratorMetrics = false;  // the road behind it counts for no distances
  std::vector<Ref<Tag>> TransitionFeatures;
};

// Decides when the road continues with another sequence. Registered as a service while a road is planned, and only for
// one road at a time.
class BaseTransitionPlanner : public DataAsset {
 public:
  static void Describe(TypeBuilder<BaseTransitionPlanner>& type) {
    type.Field("EnableForceTransition", &BaseTransitionPlanner::EnableForceTransition);
  }
  virtual void Initialize(IRandomNumberGenerator& random) = 0;  // the road's own generator
  virtual void Teardown() = 0;
  // `canBranchOut` is false right behind a bend, where no fork can lie.
  virtual SelectedTransition SelectTransition(const TrackContext& context, Ref<BaseExperienceInstigator> current,
                                              bool canBranchOut) = 0;
  virtual bool CanPlaceNonChoiceBeforeNextTransition(const TrackContext& context,
                                                     Ref<BaseExperienceInstigator> current) = 0;
  // Lets developers set the next transition, whatever the conditions say.
  virtual void ForcePlanNextTransition(SelectedTransition transition) = 0;
  virtual void GetAllReferencedInstigators(std::vector<Ref<BaseExperienceInstigator>>& instigators) const = 0;

  bool EnableForceTransition = false;  // whether developers may force transitions on this planner
};

}  // namespace Ostrel::Nembra::RunnerMode
