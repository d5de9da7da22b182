#pragma once
#include <array>

#include "engine/input/actions.h"
#include "engine/math/vector.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::UI {

// The keys and gamepad buttons by which the player chooses and presses buttons, as input/choosing.json binds them.
class ChoosingInput final : public Object, public Singleton<ChoosingInput> {
 public:
  ChoosingInput();
  const std::string& Name() const override;
  // Whether the player chooses by keys or a gamepad instead of pointing; false until the first such press.
  bool AreUsed() const;
  double LastPressAt() const { return lastPressAt_; }  // real time
  // Enter, space, or the lower button of a gamepad, in this frame.
  bool PressTriggered() const { return press_->Triggered(); }
  bool PressHeld() const { return press_->IsPressed(); }  // the same keys and buttons, now
  // The right button of a gamepad, in this frame. Escape reaches menus by itself.
  bool BackTriggered() const { return back_->Triggered(); }
  // The key or button that also pauses a run, in this frame.
  bool ResumeTriggered() const { return resume_->Triggered(); }
  // Pressed in this frame, or held for long enough to go on: {-1, 0} is left, {0, 1} is up, {0, 0} none.
  Vec2 Direction() const;

 private:
  struct Way {
    const engine::InputAction* Action;
    Vec2 Direction;
  };
  Owned<engine::InputActions> actions_;
  std::array<Way, 4> ways_;
  const engine::InputAction *press_, *back_, *resume_;
  double lastPressAt_ = -1;  // real time; below 0 before the first press
};

}  // namespace Vantor::UI
