#include "game/ui/widgets/choosing_input.h"

#include <algorithm>
#include <limits>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/time.h"

namespace Vantor::UI {

static Owned<engine::InputActions> CopyOfActions() {
  constexpr std::string_view Address = "input/choosing";
  const auto* const authored = assets->Find<engine::InputActions>(Address);
  if (!authored) throw NotFound("There are no input actions " + std::string(Address));
  return Copy(*authored);
}

ChoosingInput::ChoosingInput() : actions_(CopyOfActions()) {
  constexpr double Never = -std::numeric_limits<double>::infinity();
  directionsBeganAt_ = pressedAt_ = pressesBeganAt_ = Never;
  directionChangedAt_ = Time::Real();
  engine::InputActionMap& map = actions_->Map("Choosing");
  const std::pair<const char*, Vec2> ways[] = {{"Left", {-1, 0}}, {"Right", {1, 0}}, {"Up", {0, 1}}, {"Down", {0, -1}}};
  for (std::size_t i = 0; i < ways_.size(); ++i) {
    engine::InputAction& action = map.Action(ways[i].first);
    ways_[i] = {&action, ways[i].second};
    action.Started.Add([this](const engine::ActionReading&) {
      constexpr double Pause = 0.25;  // seconds; longer than a finger leaves a key that it presses again and again
      if (SecondsSinceChange() >= Pause) directionsBeganAt_ = Time::Real();
      directionChangedAt_ = Time::Real();
    });
    action.Canceled.Add([this](const engine::ActionReading&) { directionChangedAt_ = Time::Real(); });
  }
  engine::InputAction& press = map.Action("Press");
  press.Started.Add([this](const engine::ActionReading&) {
    constexpr double Pause = 1;  // seconds in which another press is still meant for the same button
    if (Time::Real() - pressedAt_ >= Pause) pressesBeganAt_ = Time::Real();
    pressedAt_ = Time::Real();
  });
  press_ = &press;
  back_ = &map.Action("Back");
  resume_ = &map.Action("Resume");
  actions_->Enable();
}

Vec2 ChoosingInput::Direction() const {
  const auto pressed = std::ranges::find_if(ways_, [](const Way& way) { return way.Action->Triggered(); });
  return pressed == ways_.end() ? Vec2(0) : pressed->Direction;
}

bool ChoosingInput::IsHeld(Vec2 direction) const {
  return std::ranges::any_of(ways_, [&](const Way& w) { return w.Direction == direction && w.Action->IsPressed(); });
}

double ChoosingInput::SecondsSinceChange() const { return Time::Real() - directionChangedAt_; }

}  // namespace Vantor::UI
