/*
 * Scales the target to 95% on a press, and back to its scale at creation on release or when
 * enabled.
 */
#include "game/ui/effects/button_scale_behaviour.h"

#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"

namespace Vantor::UI {

void ButtonScaleBehaviour::Describe(TypeBuilder<ButtonScaleBehaviour>& type) {
  type.Field("ScaleOnPress", &ButtonScaleBehaviour::ScaleOnPress_)
      .Field("TargetTransform", &ButtonScaleBehaviour::TargetTransform_, "TargetTrasform");
}

void ButtonScaleBehaviour::OnCreate() {
  if (!TargetTransform_) TargetTransform_ = &Owner();
  defaultScale_ = TargetTransform_->LocalScale();
}

// An object without a button still reacts; a button that is not interactable does not.
void ButtonScaleBehaviour::OnPointerDown(const PointerEvent&) {
  const auto* button = Owner().Find<Button>();
  if (ScaleOnPress_ && (!button || button->IsInteractable()))
    TargetTransform_->SetLocalScale(defaultScale_ * PressedScale);
}

// Does not ask for interactability, so a button disabled during the press grows back, too.
void ButtonScaleBehaviour::OnPointerUp(const PointerEvent&) {
  if (ScaleOnPress_) TargetTransform_->SetLocalScale(defaultScale_);
}

}  // namespace Vantor::UI
