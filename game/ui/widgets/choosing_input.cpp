#include "game/ui/widgets/choosing_input.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/ui/interface.h"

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
  press.Started.Add([this](const engine::ActionReading&) { keys_.Add(); });
  press_ = &press;
  back_ = &map.Action("Back");
  resume_ = &map.Action("Resume");
  actions_->Enable();
  ui->Pressed.Add(this, &ChoosingInput::AddTap);
}

const std::string& ChoosingInput::Name() const {
  static const std::string name = "ChoosingInput";
  return name;
}

bool ChoosingInput::Presses::GoOn() const {
  constexpr double Pause = 0.6;  // seconds; a press before they are over is still meant for the same button
  return Time::Real() - LastAt < Pause;
}

void ChoosingInput::Presses::Add() {
  if (!GoOn()) BeganAt = Time::Real();
  LastAt = Time::Real();
}

void ChoosingInput::AddTap(Vec2 place) {
  constexpr float Near = 0.08f;  // share of the screen's longer side; a tap farther away is meant for another button
  if (place.x < 0) return;  // no finger: ChoosingFrame raises the event for keys, too
  const Vec2 screen = ui->ScreenSize();
  if (glm::distance(place, tapped_) > Near * std::max(screen.x, screen.y)) taps_.LastAt = Never;
  tapped_ = place;
  taps_.Add();
}

bool ChoosingInput::AreUsed() const {
  return !input->LastDeviceIsPointer() && std::max(steeringBeganAt_, keys_.LastAt) > Never;
}

bool ChoosingInput::PressesGoOnSince(double time) const {
  const Presses& presses = input->LastDeviceIsPointer() ? taps_ : keys_;
  return presses.BeganAt <= time && presses.GoOn();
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
