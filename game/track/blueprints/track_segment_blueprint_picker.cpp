/*
 * Narrows the list of stretches by one group of criteria after another, then draws one of those
 * left. SetBlueprintsToSelectFrom has to run first with at least one stretch that is not null.
 * PickFor uses the member fitting_ as its working list and refills it on each call.
 */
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
  // Nulls must go before the sort, which dereferences each element to get its GUID.
  std::erase(blueprints_, nullptr);
  std::ranges::stable_sort(blueprints_, {}, [](const auto& blueprint) { return blueprint->Guid(); });
}

Ref<TrackBlueprintTemplate> TrackSegmentBlueprintPicker::PickFor(const ITrackSegmentBlueprintContract& contract) {
  if (blueprints_.empty()) throw InvalidOperation("Picker has not been set up with blueprints to select from.");
  using Criteria = ITrackSegmentBlueprintContract::Criteria;
  const auto keep = [this](const Criteria& criteria) {
    std::erase_if(fitting_, [&](const auto& blueprint) {
      return !std::ranges::all_of(criteria, [&](const auto& c) { return c->BlueprintSatisfiesCriteria(*blueprint); });
    });
  };
  const auto [exact, branchCount, experienceTags, generic] = contract.GetCriteriaByType();
  if (exact.size() > 1) return nullptr;
  fitting_ = blueprints_;
  keep(exact);
  const bool isAmongThem = !exact.empty() && !fitting_.empty();
  // An exact stretch that is not in the list leaves nothing, so the other criteria start again
  // from the full list.
  if (!isAmongThem) fitting_ = blueprints_;
  keep(branchCount);
  keep(experienceTags);
  const bool namesNothing = !isAmongThem && branchCount.empty() && experienceTags.empty();
  if (namesNothing) Log("[TrackSegmentBlueprintPicker] FindIntersection sorted Input Lists is empty");
  if (namesNothing || fitting_.empty()) {
    Log("[TrackSegmentBlueprintPicker] Find intersection returned empty output list for contract");
    // This also drops an exact stretch that was found but fails the branch count or a tag. The
    // generic criteria below still apply to the full list.
    fitting_ = blueprints_;
  }
  keep(generic);
  return fitting_.empty() ? nullptr : RandomUtilities::GetRandomItem(fitting_, random_);
}

}  // namespace Ostrel::Nembra::RunnerMode
