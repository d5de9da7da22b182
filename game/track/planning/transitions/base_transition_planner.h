#pragma once
#include <vector>

#include "game/track/experiences/experience_sequence.h"
#include "game/track/experiences/segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

// Where the road goes on: in one other sequence, or in one for each way out of a fork.
struct SelectedTransition {
  std::vector<Ref<BaseExperienceInstigator>> Instigators;  // from the left; none: no transition now
  std::vector<Ref<Tag>> SignPostTags;  // what the signs show, one for each; may be null
  SubJunctionType TwoWayJunctionType = SubJunctionType::TShaped;
  bool LTurnLeft = false;  // the bending way of an L
  bool PauseOrchestratorMetrics = false;  // what follows counts for no distance
  std::vector<Ref<Tag>> TransitionFeatures;
};

// Decides when the road leaves what it plays, and for what. A service while a road is planned; one road at a time.
class BaseTransitionPlanner : public DataAsset {
 public:
  static void Describe(TypeBuilder<BaseTransitionPlanner>& type) {
    type.Field("EnableForceTransition", &BaseTransitionPlanner::EnableForceTransition);
  }
  virtual void Initialize(IRandomNumberGenerator& random) = 0;  // the road's own
  virtual void Teardown() = 0;
  // Right after a bend it cannot branch out.
  virtual SelectedTransition SelectTransition(const TrackContext& context, Ref<BaseExperienceInstigator> current,
                                              bool canBranchOut) = 0;
  virtual bool CanPlaceNonChoiceBeforeNextTransition(const TrackContext& context,
                                                     Ref<BaseExperienceInstigator> current) = 0;
  // For developers: the next transition, whatever the conditions say.
  virtual void ForcePlanNextTransition(SelectedTransition transition) = 0;
  virtual void GetAllReferencedInstigators(std::vector<Ref<BaseExperienceInstigator>>& instigators) const = 0;

  bool EnableForceTransition = false;  // developers may force transitions of this one
};

}  // namespace Ostrel::Nembra::RunnerMode
