#include "game/track/blueprints/track_segment_blueprint_locator.h"

#include "engine/log/log.h"
#include "game/track/blueprints/track_blueprint_instance.h"

namespace Ostrel::Nembra::RunnerMode {

std::shared_ptr<TrackBlueprintInstance> TrackSegmentBlueprintLocator::GetBlueprintFor(
    const ITrackSegmentBlueprintContract& contract, RecentStretches& recent) {
  constexpr Vec3 OutOfSight{0, -500, -500};
  Ref<TrackBlueprintTemplate> blueprint = picker_.PickFor(contract, recent);
  if (!blueprint) {
    LogError("TrackSegmentBlueprintLocator forcing node to build default blueprint because contract " +
             contract.Name() +
             " is unfulfillable: Could not find a blueprint that satisfied contract: " + contract.ToString());
    blueprint = defaultBlueprint_;
  }
  auto instance = std::make_shared<TrackBlueprintInstance>(blueprint);
  instance->Initialize(OutOfSight);
  return instance;
}

}  // namespace Ostrel::Nembra::RunnerMode
