#pragma once
#include <memory>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"

namespace Ostrel::Nembra::RunnerMode {

// What was drawn last on one way, the last one first.
using RecentStretches = std::vector<Ref<TrackBlueprintTemplate>>;

// Draws stretches that satisfy a contract. A recent one, or its mirror image, comes only when no other fits.
class TrackSegmentBlueprintPicker {
 public:
  explicit TrackSegmentBlueprintPicker(IRandomNumberGenerator& random) : random_(random) {}
  void SetBlueprintsToSelectFrom(const std::vector<Ref<TrackBlueprintTemplate>>& blueprints);

  // One draw for each call that finds any; null when none fits. A fork is never replaced by what is no such fork, but
  // any with as many ways out will do when none fits all else.
  Ref<TrackBlueprintTemplate> PickFor(const ITrackSegmentBlueprintContract& contract, RecentStretches& recent);

 private:
  template <class Test>
  Ref<TrackBlueprintTemplate> Draw(Test fits, RecentStretches& recent);
  void LeaveOut(const RecentStretches& recent);

  IRandomNumberGenerator& random_;  // the road's own
  std::vector<Ref<TrackBlueprintTemplate>> blueprints_;  // by GUID: equal seeds draw equal ones
  std::vector<Ref<TrackBlueprintTemplate>> fitting_;  // of the current call
};

}  // namespace Ostrel::Nembra::RunnerMode
