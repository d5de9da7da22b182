#include "game/ui/widgets/choosing_input.h"

#include <algorithm>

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

static constexpr double PauseOfSteering = 0.4;  // longer than a finger leaves a key that it presses again and again

ChoosingInput::ChoosingInput() : actions_(CopyOfActions()) {
  steeringChangedAt_ = Time::Real();
  engine::InputActionMap& map = actions_->Map("Choosing");
  const auto findSteering = [this, &map](std::string_view name) {
    engine::InputAction& action = map.Action(name);
    action.Started.Add([this](const engine::ActionReading&) {
      if (SecondsSinceChange() >= PauseOfSteering) steeringBeganAt_ = Time::Real();
      steeringChangedAt_ = Time::Real();
    });
    action.Canceled.Add([this](const engine::ActionReading&) { steeringChangedAt_ = Time::Real(); });
    return &action;
  };
  ways_ = {{{findSteering("Left"), {-1, 0}},
            {findSteering("Right"), {1, 0}},
            {findSteering("Up"), {0, 1}},
            {findSteering("Down"), {0, -1}}}};
  pressOrJump_ = findSteering("PressOrJump");
  engine::InputAction& press = map.Action("Press");
  press.Started.Add([this](const engine::ActionReading&) {
    wasPressed_ = true;
    Pressed();
  });
  press_ = &press;
  back_ = &map.Action("Back");
  resume_ = &map.Action("Resume");
  actions_->Enable();
}

const std::string& ChoosingInput::Name() const {
  static const std::string name = "ChoosingInput";
  return name;
}

bool ChoosingInput::AreUsed() const {
  return !input->LastDeviceIsPointer() && (wasPressed_ || steeringBeganAt_ > Never);
}

bool ChoosingInput::SteeringGoesOnSince(double time) const {
  return steeringBeganAt_ <= time && SecondsSinceChange() < PauseOfSteering;
}

Vec2 ChoosingInput::Direction() const {
  const auto pressed = std::ranges::find_if(ways_, [](const Way& way) { return way.Action->Triggered(); });
  return pressed == ways_.end() ? Vec2(0) : pressed->Direction;
}

bool ChoosingInput::IsHeld(Vec2 direction) const {
  return std::ranges::any_of(ways_, [&](const Way& w) { return w.Direction == direction && w.Action->IsPressed(); });
}

double ChoosingInput::SecondsSinceChange() const { return Time::Real() - steeringChangedAt_; }

}  // namespace Vantor::UI
