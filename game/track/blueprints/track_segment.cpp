#include "game/track/blueprints/track_segment.h"

#include "game/track/blueprints/track_blueprint_instance.h"

namespace Ostrel::Nembra::RunnerMode {

void TrackSegment::CleanUpReferences() {
  for (const Ref<TrackSegment>& segment : previous_) {
    if (segment) std::erase(segment->next_, Ref<TrackSegment>(this));
  }
  for (const Ref<TrackSegment>& segment : next_) {
    if (segment) std::erase(segment->previous_, Ref<TrackSegment>(this));
  }
}

void TrackSegment::CleanUpSegment() {
  VoxelGrid = nullptr;
  looks_.clear();
  if (const auto blueprint = std::exchange(Blueprint, nullptr)) blueprint->DeInitialize();
  Destroy(&Owner());
}

}  // namespace Ostrel::Nembra::RunnerMode
