#pragma once
#include <array>
#include <bitset>
#include <optional>

#include "engine/input/actions.h"
#include "engine/math/vector.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::UI {

// The keys and gamepad buttons by which the player chooses and presses buttons, as input/choosing.json binds them.
class ChoosingInput final : public Singleton<ChoosingInput> {
 public:
  using Directions = std::bitset<4>;  // left, right, up, down

  ChoosingInput();
  bool PressTriggered() const { return press_->Triggered(); }  // Enter, or the lower button of a gamepad, in this frame
  bool PressHeld() const { return press_->IsPressed(); }  // the same keys and buttons, now
  // The right button of a gamepad, in this frame. Escape reaches menus by itself.
  bool BackTriggered() const { return back_->Triggered(); }
  // The key or button that also pauses a run, in this frame.
  bool ResumeTriggered() const { return resume_->Triggered(); }
  // Returns which of these directions was pressed in this frame: {-1, 0} is left, {0, 1} is up, {0, 0} none.
  Vec2 Triggered(Directions among) const;
  Directions Held() const;
  bool IsHeld(Vec2 way) const;
  double SecondsSinceChange() const;  // seconds since a direction was last pressed or released

 private:
  struct Direction {
    const engine::InputAction* Action;
    Vec2 Way;
  };
  Owned<engine::InputActions> actions_;
  std::array<Direction, 4> directions_;
  const engine::InputAction *press_, *back_, *resume_;
  double directionChangedAt_;  // real time at which a direction was last pressed or let go
};

// The directions that are meant for one screen or popup. It may come up while the player still steers the runner by the
// same keys: each direction counts once it has been let go and the player has pressed none for a moment. A worn stick
// that always leans to one side does not hold up the other directions.
class FreshDirections {
 public:
  static constexpr double LateForRunner = 1;  // seconds in which a press may still be meant for the runner

  // Call it when the screen comes up. From the first call of Triggered on, no direction counts for `ignoredFor`
  // seconds.
  void Begin(double ignoredFor = 0) {
    ignoredFor_ = ignoredFor;
    firstAskedAt_.reset();
    counting_.reset();
  }
  // Like ChoosingInput::Triggered. Call it in each frame in which the screen can be answered.
  Vec2 Triggered();

 private:
  double ignoredFor_ = 0;  // seconds
  std::optional<double> firstAskedAt_;  // real time of the first call of Triggered
  ChoosingInput::Directions counting_;
};

}  // namespace Vantor::UI
