/*
 * Keeps the runner's actions as bits and decides which of them may be set or taken over from
 * another set. Set and ConsolidateActions both heed the allowed actions, but the merge also lets
 * through what the road asks for. ToString reads the bits back through the name table.
 */
#include "game/track/runner/runner_pawn_actions.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/text/text.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum StandardRunnerAction;
constexpr StandardRunnerAction LaneChanges[] = {ChangeLaneLeft, ChangeLaneRight, ForceChangeLaneLeft,
                                                ForceChangeLaneRight};
constexpr StandardRunnerAction AskedByTheRoad[] = {ForceChangeLaneLeft, ForceChangeLaneRight, Ascend};

}  // namespace

EnumNames<StandardRunnerAction> NamesOf(StandardRunnerAction) {
  static constexpr std::pair<std::string_view, StandardRunnerAction> names[] = {
      {"ChangeLaneLeft", ChangeLaneLeft},
      {"ChangeLaneRight", ChangeLaneRight},
      {"Jump", Jump},
      {"Slide", Slide},
      {"DoubleJump", DoubleJump},
      {"FastFall", FastFall},
      {"ForceChangeLaneLeft", ForceChangeLaneLeft},
      {"ForceChangeLaneRight", ForceChangeLaneRight},
      {"Ascend", Ascend},
      {"Tap", Tap}};
  // A name left out would make ToString drop its action silently, so the sizes are compared at
  // compile time.
  static_assert(std::size(names) == RunnerPawnActions::Count, "A new action is counted at RunnerPawnActions");
  return names;
}

void RunnerPawnActions::ConsolidateActions(const BasePawnActions& other) {
  const auto* same = dynamic_cast<const RunnerPawnActions*>(&other);
  // Actions of another type have no matching bits and are ignored.
  if (!same) return;
  std::bitset<Count> passes = allowed_;
  for (const StandardRunnerAction action : AskedByTheRoad) passes.set(static_cast<int>(action));
  // The merge only adds bits. If Jump alone is allowed here, merging Slide and Ascend adds just
  // Ascend.
  current_ |= same->current_ & passes;
}

void RunnerPawnActions::Set(StandardRunnerAction action, bool value) {
  // Setting an action that isn't allowed clears its bit, as passing false does, and leaves the
  // other lane changes alone.
  value = value && IsActionAllowed(action);
  if (value && std::ranges::count(LaneChanges, action)) {
    // A new lane change replaces the earlier one: ChangeLaneRight after ChangeLaneLeft leaves only
    // the right one set.
    for (const StandardRunnerAction other : LaneChanges) current_[static_cast<int>(other)] = false;
  }
  current_[static_cast<int>(action)] = value;
}

bool RunnerPawnActions::ShouldLaneChange() const {
  return std::ranges::any_of(LaneChanges, [this](StandardRunnerAction action) { return (*this)[action]; });
}

std::string RunnerPawnActions::ToString() const {
  std::vector<std::string_view> names;
  for (const auto& [name, action] : NamesOf(StandardRunnerAction())) {
    if ((*this)[action]) names.push_back(name);
  }
  return Join(names, ", ");
}

}  // namespace Ostrel::Nembra::RunnerMode
