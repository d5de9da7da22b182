#pragma once
#include <memory>

#include "game/track/blueprints/track_segment_blueprint_picker.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackBlueprintInstance;

// Gives each planned node its stretch.
class ITrackSegmentBlueprintLocator {
 public:
  virtual ~ITrackSegmentBlueprintLocator() = default;
  // Its template may have another shape than the contract asks for: then none of that shape exists.
  virtual std::shared_ptr<TrackBlueprintInstance> GetBlueprintFor(const ITrackSegmentBlueprintContract& contract,
                                                                  RecentStretches& recent) = 0;
};

class TrackSegmentBlueprintLocator final : public ITrackSegmentBlueprintLocator {
 public:
  TrackSegmentBlueprintLocator(TrackSegmentBlueprintPicker& picker, Ref<TrackBlueprintTemplate> defaultBlueprint)
      : picker_(picker), defaultBlueprint_(defaultBlueprint) {}
  std::shared_ptr<TrackBlueprintInstance> GetBlueprintFor(const ITrackSegmentBlueprintContract& contract,
                                                          RecentStretches& recent) override;

 private:
  TrackSegmentBlueprintPicker& picker_;
  Ref<TrackBlueprintTemplate> defaultBlueprint_;
};

}  // namespace Ostrel::Nembra::RunnerMode
