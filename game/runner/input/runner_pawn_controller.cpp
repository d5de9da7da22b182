#include "game/runner/input/runner_pawn_controller.h"

#include "engine/ui/interface.h"

namespace Ostrel::Nembra::RunnerMode {

SwipeDirection RunnerPawnController::GetSwipePerformed(std::span<const Ref<IGesture>> gestures, bool& hasTap) {
  SwipeDirection direction = SwipeDirection::None;
  hasTap = false;
  for (const Ref<IGesture>& gesture : gestures) {
    const auto* swipe = dynamic_cast<const Swipe*>(gesture.Get());
    if (swipe && direction == SwipeDirection::None) direction = swipe->Direction();
    hasTap |= dynamic_cast<const Tap*>(gesture.Get()) != nullptr;
  }
  return direction;
}

RunnerPawnActions& RunnerPawnController::Think(float) {
  LastProcessedGestures = GestureProvider ? GestureProvider->GetGestures(true) : std::vector<Ref<IGesture>>();
  if (engine::ui && engine::ui->HasTakenTap()) LastProcessedGestures.clear();  // not meant for the runner
  const auto* keys = InputActions ? &InputActions->Running : nullptr;
  if (keys && keys->ActivatePet.Triggered()) LastProcessedGestures.emplace_back(keyTap_.get());
  bool hasTap;
  const SwipeDirection swipe = GetSwipePerformed(LastProcessedGestures, hasTap);

  using enum StandardRunnerAction;
  CurrentActions_.Set(ChangeLaneLeft, swipe == SwipeDirection::Left || (keys && keys->ChangeLaneLeft.Triggered()));
  CurrentActions_.Set(ChangeLaneRight, swipe == SwipeDirection::Right || (keys && keys->ChangeLaneRight.Triggered()));
  CurrentActions_.Set(Jump, swipe == SwipeDirection::Up || (keys && keys->Jump.Triggered()));
  CurrentActions_.Set(DoubleJump, swipe == SwipeDirection::Up || (keys && keys->DoubleJump.Triggered()));
  CurrentActions_.Set(Slide, swipe == SwipeDirection::Down || (keys && keys->Slide.Triggered()));
  CurrentActions_.Set(FastFall, swipe == SwipeDirection::Down || (keys && keys->FastFall.Triggered()));
  CurrentActions_.Set(StandardRunnerAction::Tap, hasTap);
  return CurrentActions_;
}

}  // namespace Ostrel::Nembra::RunnerMode
