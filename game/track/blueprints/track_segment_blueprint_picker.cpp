#include "game/track/blueprints/track_segment_blueprint_picker.h"

#include <algorithm>
#include <functional>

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

static bool LookAlike(const Ref<TrackBlueprintTemplate>& a, const Ref<TrackBlueprintTemplate>& b) {
  return a == b || a->Twin() == b || b->Twin() == a;
}

// Leaves out as many recent stretches as still leave a choice of two: with one left, the road would repeat itself in a
// circle.
void TrackSegmentBlueprintPicker::LeaveOut(const RecentStretches& recent) {
  for (std::size_t count = recent.size(); count > 0; --count) {
    const auto isNew = [&](const Ref<TrackBlueprintTemplate>& blueprint) {
      return std::none_of(recent.begin(), recent.begin() + static_cast<std::ptrdiff_t>(count),
                          [&](const auto& before) { return LookAlike(blueprint, before); });
    };
    if (std::ranges::count_if(fitting_, isNew) < (count > 1 ? 2 : 1)) continue;
    std::erase_if(fitting_, std::not_fn(isNew));
    return;
  }
}

template <class Test>
Ref<TrackBlueprintTemplate> TrackSegmentBlueprintPicker::Draw(Test fits, RecentStretches& recent) {
  constexpr std::size_t Remembered = 4;
  fitting_.clear();
  std::ranges::copy_if(blueprints_, std::back_inserter(fitting_), [&](const auto& b) { return fits(*b); });
  if (fitting_.empty()) return nullptr;
  const bool hadChoice = std::ranges::any_of(fitting_, [&](const auto& b) { return !LookAlike(b, fitting_[0]); });
  LeaveOut(recent);
  const Ref<TrackBlueprintTemplate> drawn = RandomUtilities::GetRandomItem(fitting_, random_);
  // Forks and merging lanes often have only one stretch that fits: it must not push others out of the recent ones.
  if (!hadChoice) return drawn;
  recent.insert(recent.begin(), drawn);
  if (recent.size() > Remembered) recent.pop_back();
  return drawn;
}

Ref<TrackBlueprintTemplate> TrackSegmentBlueprintPicker::PickFor(const ITrackSegmentBlueprintContract& contract,
                                                                 RecentStretches& recent) {
  if (blueprints_.empty()) throw InvalidOperation("Picker has not been set up with blueprints to select from.");
  const auto satisfies = [&](const auto& blueprint) { return contract.BlueprintSatisfiesContract(blueprint); };
  if (const auto found = Draw(satisfies, recent)) return found;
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
  return Draw(hasAsManyWays, recent);
}

}  // namespace Ostrel::Nembra::RunnerMode
