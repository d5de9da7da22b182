/*
 * Runs a hold from pointer down to pointer up and reports it through three events. OnPointerDown
 * starts the routine Hold, which fills the button frame by frame and raises OnHoldComplete at the
 * end. OnPointerUp stops it and uses ActiveHoldCompleted_ to tell an early release from a finished
 * hold.
 */
#include "game/ui/widgets/hold_to_press_button.h"

#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

void HoldToPressButton::DynamicButtonFill::Describe(TypeBuilder<DynamicButtonFill>& type) {
  type.Field("ButtonFill", &DynamicButtonFill::ButtonFill_).Field("FillRate", &DynamicButtonFill::FillRate_);
}

void HoldToPressButton::Describe(TypeBuilder<HoldToPressButton>& type) {
  type.Field("ButtonFill", &HoldToPressButton::ButtonFill_)
      .Field("HoldTime", &HoldToPressButton::HoldTime_)
      .Field("OnHoldStarted", &HoldToPressButton::OnHoldStarted)
      .Field("OnHoldFailed", &HoldToPressButton::OnHoldFailed)
      .Field("OnHoldComplete", &HoldToPressButton::OnHoldComplete);
}

void HoldToPressButton::SetInteractable(bool canInteract) {
  CanInteract_ = canInteract;
  SetButtonFill(0);
}

void HoldToPressButton::SetButtonFill(float fill) {
  for (const DynamicButtonFill& part : ButtonFill_) part.ButtonFill_->SetFillAmount(part.FillRate_.At(fill));
}

// While a screen waits for an answer, none of its buttons can be pressed.
static bool ScreenWaits(const Component& part) {
  // A button outside a UIView, or in one without a CanvasGroup, never waits.
  const auto* const screen = part.Owner().FindInParents<UIView>();
  const auto* const group = screen ? screen->Owner().Find<CanvasGroup>() : nullptr;
  return group && !group->Interactable();
}

bool HoldToPressButton::IsInteractable() const { return CanInteract_ && !ScreenWaits(*this); }

void HoldToPressButton::OnPointerDown(const PointerEvent&) {
  if (!IsInteractable()) return;
  HoldStarted_ = true;
  StartRoutine(ActiveHold_, Hold());
  OnHoldStarted();
}

void HoldToPressButton::OnPointerUp(const PointerEvent&) {
  // A release whose press was refused finds HoldStarted_ false and raises no event; the fill is
  // emptied all the same.
  if (std::exchange(HoldStarted_, false)) {
    ActiveHold_.Stop();
    if (!ActiveHoldCompleted_) OnHoldFailed();
  }
  SetButtonFill(0);
}

Routine HoldToPressButton::Hold() {
  ActiveHoldCompleted_ = false;
  // With HoldTime_ = 1 and frames of 0.25 s the fill goes 0.25, 0.5, 0.75, 1. A HoldTime_ of 0
  // skips the loop, and so the division.
  for (float held = 0; held < HoldTime_;) {
    co_await NextFrame();
    // SetInteractable(false) during a hold ends it here without completing, and letting go then
    // raises OnHoldFailed.
    if (!CanInteract_) co_return;
    held += Time::Delta();
    SetButtonFill(held / HoldTime_);
  }
  // Set before the event, so that a release while listeners run does not count as failed.
  ActiveHoldCompleted_ = true;
  OnHoldComplete();
}

}  // namespace Vantor::UI
