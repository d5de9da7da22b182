/*
 * Reads the choosing actions and derives repeated steps from the time of the last press. One time
 * is shared by all actions of the map, so any new press restarts the delay before a held direction
 * repeats.
 */
#include "game/ui/widgets/choosing_input.h"

#include <cmath>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"

namespace Vantor::UI {

static Owned<engine::InputActions> CopyOfActions() {
  constexpr std::string_view Address = "input/choosing";
  const auto* const authored = assets->Find<engine::InputActions>(Address);
  if (!authored) throw NotFound("There are no input actions " + std::string(Address));
  return Copy(*authored);
}

ChoosingInput::ChoosingInput() : actions_(CopyOfActions()) {
  const engine::InputActionMap& map = actions_->Map("Choosing");
  for (const auto& action : map.Actions())
    action->Started.Add([this](const engine::ActionReading&) { lastPressAt_ = Time::Real(); });
  ways_ = {{{&map.Action("Left"), {-1, 0}},
            {&map.Action("Right"), {1, 0}},
            {&map.Action("Up"), {0, 1}},
            {&map.Action("Down"), {0, -1}}}};
  press_ = &map.Action("Press");
  back_ = &map.Action("Back");
  resume_ = &map.Action("Resume");
  actions_->Enable();
}

const std::string& ChoosingInput::Name() const {
  static const std::string name = "ChoosingInput";
  return name;
}

bool ChoosingInput::AreUsed() const { return !input->LastDeviceIsPointer() && lastPressAt_ > 0; }

Vec2 ChoosingInput::Direction() const {
  constexpr double UntilRepeated = 0.4, BetweenRepeats = 0.08;  // seconds that a key is held
  const double held = Time::Real() - lastPressAt_;
  // True in about one frame per 0.08 seconds once 0.4 have passed. With frames of 0.016, a key
  // held for 0.405 leaves a remainder of 0.005 and repeats; at 0.421 the remainder is 0.021 and it
  // does not.
  const bool isRepeated = held > UntilRepeated && std::fmod(held, BetweenRepeats) < Time::UnscaledDelta();
  // If several directions apply, the first in the order left, right, up, down wins.
  for (const Way& way : ways_)
    if (way.Action->Triggered() || (isRepeated && way.Action->IsPressed())) return way.Direction;
  return Vec2(0);
}

}  // namespace Vantor::UI
