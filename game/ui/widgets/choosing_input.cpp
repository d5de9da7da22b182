#include "game/ui/widgets/choosing_input.h"

#include <algorithm>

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

ChoosingInput::ChoosingInput() : actions_(CopyOfActions()), directionChangedAt_(Time::Real()) {
  engine::InputActionMap& map = actions_->Map("Choosing");
  const std::pair<const char*, Vec2> ways[] = {{"Left", {-1, 0}}, {"Right", {1, 0}}, {"Up", {0, 1}}, {"Down", {0, -1}}};
  for (std::size_t i = 0; i < directions_.size(); ++i) {
    engine::InputAction& action = map.Action(ways[i].first);
    directions_[i] = {&action, ways[i].second};
    for (auto* const event : {&action.Started, &action.Canceled})
      event->Add([this](const engine::ActionReading&) { directionChangedAt_ = Time::Real(); });
  }
  press_ = &map.Action("Press");
  back_ = &map.Action("Back");
  resume_ = &map.Action("Resume");
  actions_->Enable();
}

Vec2 ChoosingInput::Triggered(Directions among) const {
  for (std::size_t i = 0; i < directions_.size(); ++i)
    if (among[i] && directions_[i].Action->Triggered()) return directions_[i].Way;
  return Vec2(0);
}

ChoosingInput::Directions ChoosingInput::Held() const {
  Directions held;
  for (std::size_t i = 0; i < directions_.size(); ++i) held[i] = directions_[i].Action->IsPressed();
  return held;
}

bool ChoosingInput::IsHeld(Vec2 way) const {
  return std::ranges::any_of(directions_, [way](const Direction& d) { return d.Way == way && d.Action->IsPressed(); });
}

double ChoosingInput::SecondsSinceChange() const { return Time::Real() - directionChangedAt_; }

Vec2 FreshDirections::Triggered() {
  constexpr double Calm = 0.25;  // seconds; longer than a finger leaves a key that it presses again and again
  const ChoosingInput& input = ChoosingInput::Instance();
  if (!firstAskedAt_) firstAskedAt_ = Time::Real();
  const bool isCalm = input.SecondsSinceChange() >= Calm;
  if (isCalm && Time::Real() - *firstAskedAt_ >= std::max(Calm, ignoredFor_)) counting_ |= ~input.Held();
  return input.Triggered(counting_);
}

}  // namespace Vantor::UI
