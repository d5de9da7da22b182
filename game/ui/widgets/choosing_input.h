#pragma once
#include <array>

#include "engine/data/event.h"
#include "engine/input/actions.h"
#include "engine/loop/time.h"
#include "engine/math/vector.h"
#include "framework/objects/singleton.h"
#include "game/names.h"
#include "game/ui/widgets/press_series.h"

namespace Vantor::UI {

// The keys and gamepad buttons by which the player chooses and presses buttons, as input/choosing.json binds them.
class ChoosingInput final : public Object, public Singleton<ChoosingInput> {
 public:
  ChoosingInput();
  const std::string& Name() const override;
  // Whether the player chooses by keys or a gamepad instead of pointing; false until the first such press.
  bool AreUsed() const;
  // Enter, space, or the lower button of a gamepad, in this frame.
  bool PressTriggered() const { return press_->Triggered(); }
  bool PressHeld() const { return press_->IsPressed(); }  // the same keys and buttons, now
  // The lower button of a gamepad or the space bar, in this frame, which during a run make the runner jump.
  bool PressOrJumpTriggered() const { return pressOrJump_->Triggered(); }
  // The right button of a gamepad, in this frame. Escape reaches menus by itself.
  bool BackTriggered() const { return back_->Triggered(); }
  // The key or button that also pauses a run, in this frame.
  bool ResumeTriggered() const { return resume_->Triggered(); }
  Vec2 Direction() const;  // pressed in this frame: {-1, 0} is left, {0, 1} is up, {0, 0} none
  bool IsHeld(Vec2 direction) const;
  // Seconds since what steers the runner was last pressed or released.
  double SecondsSinceChange() const { return Time::Real() - steering_.LastAt; }

  // Whether directions and the buttons for a jump, pressed quickly one after the other since that real time or before,
  // are still pressed on.
  bool SteeringGoesOnSince(double time) const { return steering_.GoesOnSince(time); }

  Event<> Pressed;  // raised for these keys and buttons, before PressTriggered tells of them

 private:
  struct Way {
    const engine::InputAction* Action;
    Vec2 Direction;
  };
  Owned<engine::InputActions> actions_;
  std::array<Way, 4> ways_;
  const engine::InputAction *press_, *pressOrJump_, *back_, *resume_;
  // Directions and the buttons for a jump, also when released. The pause is longer than a finger leaves a key that it
  // presses again and again.
  PressSeries steering_{.Pause = 0.4};
  bool wasPressed_ = false;  // any of these keys and buttons, at least once
};

}  // namespace Vantor::UI
