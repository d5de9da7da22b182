#pragma once
#include <unordered_map>

#include "framework/tags/tag.h"

namespace Ostrel::Nembra::RunnerMode {

class BaseExperience;
class BaseExperienceInstigator;

// The uses of a sequence or a generator so far.
struct ExperienceInstigatorUsageData {
  int NumberOfUse = 0;
  float distanceSinceLastUse = 0;  // metres from the start of the road to the end of the last use
};

// The state of the road at the place that is being planned. The planner fills it before each stretch, and conditions
// read it through the ServiceLocator. All distances are metres.
struct TrackContext {
  float DistanceFromStart = 0;  // metres from the start of the road to the place that is being planned
  float DistanceFromStartingAreaEnd = 0;
  float DistanceToLastPowerPickupSegment = 0;  // metres from that place back to the last power
  // From the end of the starting area to the last transition or junction.
  float DistanceToLastTransition = 0, DistanceToLastJunction = 0;
  float TimeOfLastTransition = 0;  // seconds of the run when the last experience was chosen, not the last transition
  int BranchIndex = 0;  // way out of the stretch before, counted from the left
  Ref<Tag> Difficulty;

  // From the start of the road to the end of the last use. Copies of an experience count as the asset they come from.
  std::unordered_map<Ref<const BaseExperience>, float> DistanceToUsedExperiences;
  std::unordered_map<Ref<Tag>, float> DistanceToUsedTags;
  std::unordered_map<Ref<BaseExperienceInstigator>, ExperienceInstigatorUsageData> UsedExperienceInstigatorData;
};

}  // namespace Ostrel::Nembra::RunnerMode
