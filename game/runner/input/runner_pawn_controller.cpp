/*
 * Merges gestures and keys into the runner's actions once per frame. Think fetches the gestures,
 * drops them if the interface took the tap, adds the key tap and then sets each action from a
 * swipe or its key.
 */
#include "game/runner/input/runner_pawn_controller.h"

#include "engine/ui/interface.h"

namespace Ostrel::Nembra::RunnerMode {

SwipeDirection RunnerPawnController::GetSwipePerformed(std::span<const Ref<IGesture>> gestures, bool& hasTap) {
  SwipeDirection direction = SwipeDirection::None;
  hasTap = false;
  // Looks at all gestures even after a swipe is found, because a tap may follow it.
  for (const Ref<IGesture>& gesture : gestures) {
    const auto* swipe = dynamic_cast<const Swipe*>(gesture.Get());
    if (swipe && direction == SwipeDirection::None) direction = swipe->Direction();
    hasTap |= dynamic_cast<const Tap*>(gesture.Get()) != nullptr;
  }
  return direction;
}

RunnerPawnActions& RunnerPawnController::Think(float) {
  LastProcessedGestures = GestureProvider->GetGestures(true);
  if (engine::ui && engine::ui->HasTakenTap()) LastProcessedGestures.clear();  // not meant for the runner
  const auto& keys = InputActions->Running;
  // Must come after the clearing above, so that the key works even while the interface takes a
  // tap.
  if (keys.ActivatePet.Triggered()) LastProcessedGestures.emplace_back(keyTap_.get());
  bool hasTap;
  const SwipeDirection swipe = GetSwipePerformed(LastProcessedGestures, hasTap);

  // Writes false as well, which removes the previous frame's request. One swipe up sets both Jump
  // and DoubleJump.
  const auto set = [&](StandardRunnerAction action, const InputAction& key, SwipeDirection expected) {
    CurrentActions_.Set(action, GetInputActionTriggered(key, swipe, expected));
  };
  using enum StandardRunnerAction;
  set(ChangeLaneLeft, keys.ChangeLaneLeft, SwipeDirection::Left);
  set(ChangeLaneRight, keys.ChangeLaneRight, SwipeDirection::Right);
  set(Jump, keys.Jump, SwipeDirection::Up);
  set(DoubleJump, keys.DoubleJump, SwipeDirection::Up);
  set(Slide, keys.Slide, SwipeDirection::Down);
  set(FastFall, keys.FastFall, SwipeDirection::Down);
  CurrentActions_.Set(StandardRunnerAction::Tap, hasTap);
  return CurrentActions_;
}

}  // namespace Ostrel::Nembra::RunnerMode
