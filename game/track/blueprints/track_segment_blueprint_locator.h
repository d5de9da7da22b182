#pragma once
#include <memory>

#include "game/track/blueprints/track_segment_blueprint_picker.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackBlueprintInstance;

// Finds the stretch for each planned node.
class ITrackSegmentBlueprintLocator {
 public:
  virtual ~ITrackSegmentBlueprintLocator() = default;
  // If no stretch of the contract's shape exists, the result has another shape.
  virtual std::shared_ptr<TrackBlueprintInstance> GetBlueprintFor(const ITrackSegmentBlueprintContract& contract) = 0;
};

class TrackSegmentBlueprintLocator final : public ITrackSegmentBlueprintLocator {
 public:
  TrackSegmentBlueprintLocator(TrackSegmentBlueprintPicker& picker, Ref<TrackBlueprintTemplate> defaultBlueprint)
      : picker_(picker), defaultBlueprint_(defaultBlueprint) {}
  std::shared_ptr<TrackBlueprintInstance> GetBlueprintFor(const ITrackSegmentBlueprintContract& contract) override;

 private:
  TrackSegmentBlueprintPicker& picker_;
  Ref<TrackBlueprintTemplate> defaultBlueprint_;
};

}  // namespace Ostrel::Nembra::RunnerMode
