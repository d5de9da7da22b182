#include "game/track/blueprints/track_segment_blueprint_picker.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "framework/random/random_utilities.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

void TrackSegmentBlueprintPicker::SetBlueprintsToSelectFrom(
    const std::vector<Ref<TrackBlueprintTemplate>>& blueprints) {
  blueprints_ = blueprints;
  std::erase(blueprints_, nullptr);
  std::ranges::stable_sort(blueprints_, {}, [](const auto& blueprint) { return blueprint->Guid(); });
}

template <class Test>
Ref<TrackBlueprintTemplate> TrackSegmentBlueprintPicker::Draw(Test fits) {
  fitting_.clear();
  std::ranges::copy_if(blueprints_, std::back_inserter(fitting_), [&](const auto& b) { return fits(*b); });
  return fitting_.empty() ? nullptr : RandomUtilities::GetRandomItem(fitting_, random_);
}

Ref<TrackBlueprintTemplate> TrackSegmentBlueprintPicker::PickFor(const ITrackSegmentBlueprintContract& contract) {
  if (blueprints_.empty()) throw InvalidOperation("Picker has not been set up with blueprints to select from.");
  const auto satisfies = [&](const auto& blueprint) { return contract.BlueprintSatisfiesContract(blueprint); };
  if (const auto found = Draw(satisfies)) return found;
  Log("[TrackSegmentBlueprintPicker] Find intersection returned empty output list for contract");
  const TrackSegmentShape shape = contract.DetermineShape();
  if (shape == TrackSegmentShape::Straight) return nullptr;
  const auto hasAsManyWays = [&](const TrackBlueprintTemplate& blueprint) {
    return blueprint.Experience().Shape() == shape &&
           std::ranges::all_of(contract.BlueprintCriteria(), [&](const auto& criteria) {
             const auto* exits = dynamic_cast<const BranchCountBlueprintContractCriteria*>(criteria.get());
             return !exits || exits->BlueprintSatisfiesCriteria(blueprint);
           });
  };
  return Draw(hasAsManyWays);
}

}  // namespace Ostrel::Nembra::RunnerMode
