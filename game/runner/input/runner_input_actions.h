#pragma once
#include "game/runner/input/input_actions_instance.h"

namespace Ostrel::Nembra::RunnerMode {

// The player's actions during a run. One key may trigger several of them at once; the runner's state decides which it
// takes.
class RunnerInputActions final : public InputActionsCollection {
 public:
  static constexpr std::string_view TypeName = "RunnerInputActions";
  RunnerInputActions() : InputActionsCollection("input/runner") {}

  struct RunningActions {
    InputAction &ChangeLaneLeft, &ChangeLaneRight;
    InputAction &Jump, &DoubleJump;
    InputAction &Slide, &FastFall;
    InputAction& Movement;  // position of the finger, as a TouchSample
    InputAction& FrontAttack;
    InputAction& ActivatePet;
    InputAction& GlideEditor;  // a held key, like a finger that rests on the screen
  };
  const RunningActions Running{Find("Running", "Change Lane Left"),
                               Find("Running", "Change Lane Right"),
                               Find("Running", "Jump"),
                               Find("Running", "DoubleJump"),
                               Find("Running", "Slide"),
                               Find("Running", "FastFall"),
                               Find("Running", "Movement"),
                               Find("Running", "FrontAttack"),
                               Find("Running", "ActivatePet"),
                               Find("Running", "GlideEditor")};

  struct UIActions {
    InputAction& Pause;
    InputAction& TakeOffer;  // watches the video that is offered at the start of a run
  };
  const UIActions UI{Find("UI", "Pause"), Find("UI", "TakeOffer")};
};

}  // namespace Ostrel::Nembra::RunnerMode
