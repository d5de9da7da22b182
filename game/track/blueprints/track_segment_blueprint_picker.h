#pragma once
#include <memory>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"

namespace Ostrel::Nembra::RunnerMode {

// The stretches last drawn for one way, the latest first.
using RecentStretches = std::vector<Ref<TrackBlueprintTemplate>>;

// Draws random stretches that satisfy a contract. A recent stretch or its mirror image comes only if nothing else fits.
class TrackSegmentBlueprintPicker {
 public:
  explicit TrackSegmentBlueprintPicker(IRandomNumberGenerator& random) : random_(random) {}
  void SetBlueprintsToSelectFrom(const std::vector<Ref<TrackBlueprintTemplate>>& blueprints);

  // Null if nothing fits. For a fork without an exact match any fork with as many ways out will do, but no other shape.
  // Takes one random number for each call that finds a stretch.
  Ref<TrackBlueprintTemplate> PickFor(const ITrackSegmentBlueprintContract& contract, RecentStretches& recent);

 private:
  template <class Test>
  Ref<TrackBlueprintTemplate> Draw(Test fits, RecentStretches& recent);
  void LeaveOut(const RecentStretches& recent);

  IRandomNumberGenerator& random_;  // the road's own generator
  std::vector<Ref<TrackBlueprintTemplate>> blueprints_;  // sorted by GUID, so that equal seeds draw equal stretches
  std::vector<Ref<TrackBlueprintTemplate>> fitting_;  // candidates during a call of PickFor
};

}  // namespace Ostrel::Nembra::RunnerMode
