#pragma once
#include <memory>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"

namespace Ostrel::Nembra::RunnerMode {

// Draws stretches that satisfy a contract. One that was drawn lately, or its mirror image, comes only when no other
// fits.
class TrackSegmentBlueprintPicker {
 public:
  explicit TrackSegmentBlueprintPicker(IRandomNumberGenerator& random) : random_(random) {}
  void SetBlueprintsToSelectFrom(const std::vector<Ref<TrackBlueprintTemplate>>& blueprints);

  // One draw for each call that finds any; null when none fits. A fork is never replaced by what is no such fork, but
  // any with as many ways out will do when none fits all else.
  Ref<TrackBlueprintTemplate> PickFor(const ITrackSegmentBlueprintContract& contract);

 private:
  template <class Test>
  Ref<TrackBlueprintTemplate> Draw(Test fits);
  void LeaveOutTheLatest();

  IRandomNumberGenerator& random_;  // the road's own
  std::vector<Ref<TrackBlueprintTemplate>> blueprints_;  // by GUID: equal seeds draw equal ones
  std::vector<Ref<TrackBlueprintTemplate>> fitting_;  // of the current call
  std::vector<Ref<TrackBlueprintTemplate>> latest_;  // the last one first
};

}  // namespace Ostrel::Nembra::RunnerMode
