#pragma once
#include <memory>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"

namespace Ostrel::Nembra::RunnerMode {

// Draws random stretches that satisfy a contract.
class TrackSegmentBlueprintPicker {
 public:
  explicit TrackSegmentBlueprintPicker(IRandomNumberGenerator& random) : random_(random) {}
  void SetBlueprintsToSelectFrom(const std::vector<Ref<TrackBlueprintTemplate>>& blueprints);

  // Criteria for one stretch, the number of ways and a tag come first; if no stretch meets them, they are dropped. One
  // for a stretch that is not to select from is dropped alone. Null if nothing meets the others, or if the contract
  // asks for several exact stretches at once.
  // Takes one random number for each call that finds a stretch.
  Ref<TrackBlueprintTemplate> PickFor(const ITrackSegmentBlueprintContract& contract);

 private:
  IRandomNumberGenerator& random_;  // the road's own generator
  std::vector<Ref<TrackBlueprintTemplate>> blueprints_;  // sorted by GUID, so that equal seeds draw equal stretches
  std::vector<Ref<TrackBlueprintTemplate>> fitting_;  // candidates during a call of PickFor
};

}  // namespace Ostrel::Nembra::RunnerMode
