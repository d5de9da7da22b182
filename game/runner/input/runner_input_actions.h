/*
 * Gives the player's actions from "input/runner" typed names, grouped as Running and UI. The base
 * class is constructed first, then each group binds its references by name and builds its
 * Receivers from them. Actions reach their users in two ways: a receiver implements
 * IRunningActions or IUIActions, or code polls an action, as RunnerPawnController does each frame
 * with Triggered.
 */
#pragma once
#include "game/runner/input/action_callbacks.h"
#include "game/runner/input/input_actions_instance.h"

namespace Ostrel::Nembra::RunnerMode {

// A receiver has to implement every method, also for actions it has no use for, because none has a
// default body.
class IRunningActions {
 public:
  virtual ~IRunningActions() = default;
  virtual void OnChangeLaneLeft(const ActionReading& reading) = 0;
  virtual void OnChangeLaneRight(const ActionReading& reading) = 0;
  virtual void OnJump(const ActionReading& reading) = 0;
  virtual void OnDoubleJump(const ActionReading& reading) = 0;
  virtual void OnSlide(const ActionReading& reading) = 0;
  virtual void OnFastFall(const ActionReading& reading) = 0;
  virtual void OnMovement(const ActionReading& reading) = 0;
  virtual void OnFrontAttack(const ActionReading& reading) = 0;
  virtual void OnActivatePet(const ActionReading& reading) = 0;
  virtual void OnGlideEditor(const ActionReading& reading) = 0;
};

class IUIActions {
 public:
  virtual ~IUIActions() = default;
  virtual void OnPause(const ActionReading& reading) = 0;
};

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
    // Uses the references above, so it must be declared after them. A new action needs a
    // reference, a row here if receivers shall hear of it, and a Find at the matching position in
    // Running.
    ActionCallbacks<IRunningActions> Receivers{{ChangeLaneLeft, &IRunningActions::OnChangeLaneLeft},
                                               {ChangeLaneRight, &IRunningActions::OnChangeLaneRight},
                                               {Jump, &IRunningActions::OnJump},
                                               {DoubleJump, &IRunningActions::OnDoubleJump},
                                               {Slide, &IRunningActions::OnSlide},
                                               {FastFall, &IRunningActions::OnFastFall},
                                               {Movement, &IRunningActions::OnMovement},
                                               {FrontAttack, &IRunningActions::OnFrontAttack},
                                               {ActivatePet, &IRunningActions::OnActivatePet},
                                               {GlideEditor, &IRunningActions::OnGlideEditor}};
  };
  // The order must be that of the members in RunningActions, not of the asset. Exchanging Jump and
  // DoubleJump here would compile and exchange the two actions.
  RunningActions Running{Find("Running", "Change Lane Left"),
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
    // TakeOffer has no row here, so an IUIActions receiver isn't told of it. Code that needs it
    // has to use the action itself.
    ActionCallbacks<IUIActions> Receivers{{Pause, &IUIActions::OnPause}};
  };
  UIActions UI{Find("UI", "Pause"), Find("UI", "TakeOffer")};

  // Returns a reference to the first scheme, so the asset must define at least one, and its order
  // matters.
  const engine::InputActions::SchemeText& AllControlSchemesScheme() const { return Actions().ControlSchemes().at(0); }
};

}  // namespace Ostrel::Nembra::RunnerMode
