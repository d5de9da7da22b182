#pragma once
#include <vector>

#include "game/names.h"
#include "game/track/experiences/linear_experience_sequence.h"
#include "game/track/planning/transitions/base_transition_planner.h"

namespace Vantor {

enum class TransitionType { Straight, Branching, StraightAndBranching };
EnumNames<TransitionType> NamesOf(TransitionType);

// Makes the road go on in another sequence next, at the press of a button or when a trigger fires. Does nothing unless
// the road's planner allows it.
class ForceTransitionController final : public Component {
 public:
  static void Describe(TypeBuilder<ForceTransitionController>& type);

  void ForceStraightTransition();
  void ForceBranchingTransition();
  void ForceStraightAndBranchingTransition();  // the fork a second after the other

 private:
  Ref<BaseExperienceSequence> StraightTarget() const;
  Routine ForceStraightAndBranchingTransitionRoutine();

  Ref<BaseExperienceSequence> MossvaleStraightTransitionSequence_;  // where one goes on from Mossvale …
  Ref<BaseExperienceSequence> CindergorgeStraightTransitionSequence_;  // … and from all other lands
  Ref<BaseExperienceSequence> GenericStraightTransitionSequence_;  // from everywhere, if the next one is set
  bool UseGenericTransition_ = false;
  std::vector<Ref<BaseExperienceSequence>> BranchingTransitionSequences_;  // of a fork, from the left
  std::vector<Ref<Tag>> SignPostTags_;  // what its signs show
  TransitionType TransitionType_ = TransitionType::Straight;  // for whoever wires the button
};

}  // namespace Vantor
