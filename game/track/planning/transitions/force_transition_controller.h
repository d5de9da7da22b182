#pragma once
#include <vector>

#include "game/names.h"
#include "game/track/planning/transitions/base_transition_planner.h"

namespace Vantor {

enum class TransitionType { Straight, Branching, StraightAndBranching };
EnumNames<TransitionType> NamesOf(TransitionType);

// Forces a transition to another sequence, from a button or a trigger. Does nothing unless the planner has
// EnableForceTransition.
class ForceTransitionController final : public Component {
 public:
  static void Describe(TypeBuilder<ForceTransitionController>& type);

  void ForceStraightTransition();
  void ForceBranchingTransition();
  void ForceStraightAndBranchingTransition();  // a straight transition, and one second later a fork

 private:
  Ref<BaseExperienceInstigator> StraightTarget() const;
  Routine ForceStraightAndBranchingTransitionRoutine();

  Ref<BaseExperienceInstigator> MossvaleStraightTransitionSequence_;  // used in Mossvale
  Ref<BaseExperienceInstigator> CindergorgeStraightTransitionSequence_;  // used in all other themes
  // Used in every theme if UseGenericTransition_ is set.
  Ref<BaseExperienceInstigator> GenericStraightTransitionSequence_;
  bool UseGenericTransition_ = false;
  std::vector<Ref<BaseExperienceInstigator>> BranchingTransitionSequences_;  // the ways out of a fork, from the left
  std::vector<Ref<Tag>> SignPostTags_;  // the signs for those ways
  TransitionType TransitionType_ = TransitionType::Straight;  // only tells designers which function to connect
};

}  // namespace Vantor
