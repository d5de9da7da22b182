#pragma once
#include <unordered_map>

#include "framework/random/random_number_generator.h"
#include "framework/tags/tag.h"

namespace Ostrel::Nembra::RunnerMode {

class BaseExperience;
class BaseExperienceInstigator;

// How often a sequence or a generator was in use.
struct ExperienceInstigatorUsageData {
  int NumberOfUse = 0;
  float distanceSinceLastUse = 0;  // metres from the start of the road to where its last use ended
};

// What is known at the place that is being planned: the planner fills it before each stretch, and conditions read it as
// a service. All distances are metres.
struct TrackContext {
  float DistanceFromStart = 0;  // of the road
  float DistanceFromStartingAreaEnd = 0;
  float DistanceToLastPowerPickupSegment = 0;  // back to the last gift
  // From the end of the starting area to the last one.
  float DistanceToLastTransition = 0, DistanceToLastJunction = 0;
  float TimeOfLastTransition = 0;  // seconds of the run
  int BranchIndex = 0;  // the way out of the stretch before, from the left
  Ref<Tag> Difficulty;
  IRandomNumberGenerator* Random = nullptr;  // the road's own, for conditions that draw

  // From the start of the road to where the last use ended. Copies of an experience count as the authored one.
  std::unordered_map<Ref<const BaseExperience>, float> DistanceToUsedExperiences;
  std::unordered_map<Ref<Tag>, float> DistanceToUsedTags;
  std::unordered_map<Ref<BaseExperienceInstigator>, ExperienceInstigatorUsageData> UsedExperienceInstigatorData;
};

}  // namespace Ostrel::Nembra::RunnerMode
