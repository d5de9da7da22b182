#pragma once
#include <array>
#include <optional>

#include "engine/input/actions.h"
#include "engine/math/vector.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::UI {

// The keys and gamepad buttons by which the player chooses and presses buttons, as input/choosing.json binds them.
class ChoosingInput final : public Singleton<ChoosingInput> {
 public:
  ChoosingInput();
  bool PressTriggered() const;  // Enter, or the lower button of a gamepad, in this frame
  bool ResumeTriggered() const;  // the key or button that also pauses a run, in this frame
  Vec2 DirectionTriggered() const;  // in this frame: {-1, 0} is left, {0, 1} is up, {0, 0} none
  double SecondsSinceChange() const;  // since a direction was last pressed or let go

 private:
  struct Direction {
    const engine::InputAction* Action;
    Vec2 Way;
  };
  Owned<engine::InputActions> actions_;
  std::array<Direction, 4> directions_;
  double directionChangedAt_;  // real time at which a direction was last pressed or let go
};

// The directions as one popup reads them. A popup may come up while the player still steers the runner by the same
// keys: directions count only after he has pressed and let go none for a moment. One that is held until then has to be
// let go before it counts; a worn stick that always leans to one side does not hold up the others.
class PopupDirections {
 public:
  void Begin() { firstAskedAt_.reset(), isCalm_ = false; }  // the popup comes up
  // As ChoosingInput::DirectionTriggered. To be asked in each frame in which the popup can be answered.
  Vec2 Triggered();

 private:
  std::optional<double> firstAskedAt_;  // real time
  bool isCalm_ = false;
};

}  // namespace Vantor::UI
