/*
 * Turns input actions and swipes into moves, which all reach the runner through Do, so he need not
 * know where they came from. OnStart binds the four named actions and then sets up a gesture
 * recognizer that reads the Touch action of the same map.
 */
#include "samples/causeway/runner_controls.h"

#include "engine/input/actions.h"
#include "engine/objects/scene_object.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/gestures/swipe.h"
#include "samples/causeway/runner.h"

namespace samples {

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

void RunnerControls::Describe(TypeBuilder<RunnerControls>& type) { type.Field("Actions", &RunnerControls::Actions_); }

void RunnerControls::OnStart() {
  runner_ = Owner().Find<Runner>();
  Actions_->Enable();
  const InputActionMap& map = Actions_->Map("Running");
  for (const auto& [name, move] : {std::pair("Left", RunnerMove::Left), std::pair("Right", RunnerMove::Right),
                                   std::pair("Jump", RunnerMove::Jump), std::pair("Slide", RunnerMove::Slide)}) {
    // The move is captured by value, since the loop's own variable is gone when the action is
    // performed.
    map.Action(name).Performed.Add(this, [this, move](const ActionReading&) { runner_->Do(move); });
  }

  auto& recognizer = Owner().Add<GestureRecognizer>();
  std::vector<Ref<IGesture>> swipes;
  for (const char* way : {"left", "right", "up", "down"}) {
    swipes.push_back(assets->Find<IGesture>(std::string("input/gestures/swipe_") + way));
  }
  // Gestures and handler are in place before tracking begins, so the first touch already finds
  // them.
  recognizer.SetGestures(std::move(swipes));
  recognizer.GesturesReadFromTouch.Add(this, &RunnerControls::TakeSwipes);
  recognizer.BeginTracking(map.Action("Touch"));
}

void RunnerControls::OnDisable() {
  if (Actions_) Actions_->Disable();
}

void RunnerControls::TakeSwipes(GestureRecognizer& recognizer) {
  for (const Ref<IGesture>& gesture : recognizer.GetGestures(true)) {
    // The cast to a reference throws for any other kind of gesture, so the assets loaded in
    // OnStart must all be swipes.
    switch (dynamic_cast<const Swipe&>(*gesture).Direction()) {
      case SwipeDirection::Left: runner_->Do(RunnerMove::Left); break;
      case SwipeDirection::Right: runner_->Do(RunnerMove::Right); break;
      case SwipeDirection::Up: runner_->Do(RunnerMove::Jump); break;
      case SwipeDirection::Down: runner_->Do(RunnerMove::Slide); break;
      case SwipeDirection::None: break;
    }
  }
}

}  // namespace samples
