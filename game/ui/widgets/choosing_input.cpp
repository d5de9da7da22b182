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

ChoosingInput::ChoosingInput() : actions_(CopyOfActions()) {
  engine::InputActionMap& map = actions_->Map("Choosing");
  const auto findSteering = [this, &map](std::string_view name) {
    engine::InputAction& action = map.Action(name);
    action.Started.Add([this](const engine::ActionReading&) {
      wasPressed_ = true;
      steering_.Add();
    });
    action.Canceled.Add([this](const engine::ActionReading&) { steering_.LastAt = Time::Real(); });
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
  for (const char* const name : {"Back", "Escape", "Resume"})
    map.Action(name).Started.Add([this](const engine::ActionReading&) { wasPressed_ = true; });
  back_ = &map.Action("Back");
  resume_ = &map.Action("Resume");
  actions_->Enable();
}

const std::string& ChoosingInput::Name() const {
  static const std::string name = "ChoosingInput";
  return name;
}

bool ChoosingInput::AreUsed() const { return !input->LastDeviceIsPointer() && wasPressed_; }

Vec2 ChoosingInput::Direction() const {
  const auto pressed = std::ranges::find_if(ways_, [](const Way& way) { return way.Action->Triggered(); });
  return pressed == ways_.end() ? Vec2(0) : pressed->Direction;
}

bool ChoosingInput::IsHeld(Vec2 direction) const {
  return std::ranges::any_of(ways_, [&](const Way& w) { return w.Direction == direction && w.Action->IsPressed(); });
}

}  // namespace Vantor::UI
