/*
 * Turns a contract into an instance of a stretch: the picker draws a template, and a new instance
 * is made from it and initialized. When the picker returns null, an error is logged and the
 * default template takes over. The caller thus gets an instance either way, but the default one is
 * not checked against the contract.
 */
#include "game/track/blueprints/track_segment_blueprint_locator.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/blueprints/blueprint_contract_criteria.h"
#include "game/track/blueprints/track_blueprint_instance.h"

namespace Ostrel::Nembra::RunnerMode {

std::shared_ptr<TrackBlueprintInstance> TrackSegmentBlueprintLocator::GetBlueprintFor(
    const ITrackSegmentBlueprintContract& contract) {
  constexpr Vec3 OutOfSight{0, -500, -500};
  Ref<TrackBlueprintTemplate> blueprint = picker_.PickFor(contract);
  if (!blueprint) {
    const auto isExact = [](const auto& criteria) {
      return dynamic_cast<const ExactBlueprintBlueprintContractCriteria*>(criteria.get()) != nullptr;
    };
    // The picker returns null both for several exact criteria and for no match, so the cause is
    // worked out again here, for the message alone.
    const bool hasTwo = std::ranges::count_if(contract.BlueprintCriteria(), isExact) > 1;
    LogError(
        Format("TrackSegmentBlueprintLocator forcing node to build default blueprint because contract {0} is "
               "unfulfillable: {1} contract: {2}",
               contract.Name(),
               hasTwo ? "ExactBlueprintBlueprintContractCriteria cannot have more than one element for"
                      : "Could not find a blueprint that satisfied",
               contract.ToString()));
    blueprint = defaultBlueprint_;
  }
  auto instance = std::make_shared<TrackBlueprintInstance>(blueprint);
  instance->Initialize(OutOfSight);
  return instance;
}

}  // namespace Ostrel::Nembra::RunnerMode
