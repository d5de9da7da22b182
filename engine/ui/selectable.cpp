/*
 * Keeps the pressed state that widgets share, and the button built on it. Pointer events set only
 * a flag and a time; State works out from these, whenever it is asked, how deep the widget looks
 * pressed, so no update per frame is needed.
 */
#include "engine/ui/selectable.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"

namespace engine {

static constexpr float PressSeconds = 0.05f, ReleaseSeconds = 0.16f, Overshoot = 0.25f;

void Selectable::Describe(TypeBuilder<Selectable>& type) { type.Field("Interactable", &Selectable::interactable_); }

bool Selectable::IsInteractable() const {
  if (!interactable_ || !ActiveAndEnabled()) return false;
  // The search begins at the widget's own object. One enabled group that is not interactable is
  // enough to refuse, however far up it is.
  for (const SceneObject* o = &Owner(); o; o = o->Parent()) {
    const auto* group = o->Find<CanvasGroup>();
    if (group && group->Enabled() && !group->Interactable()) return false;
  }
  return true;
}

void Selectable::OnPointerDown(const PointerEvent&) {
  if (!IsInteractable()) return;
  pressed_ = true;
  switched_ = Time::Real();
}

void Selectable::OnPointerUp(const PointerEvent&) {
  if (!pressed_) return;
  pressed_ = false;
  // Pressed at 10.00 and released at 10.01, the release counts from 10.05. Until then t is
  // negative and State returns 1.
  switched_ = std::max(Time::Real(), switched_ + PressSeconds);  // lets a quick tap look fully pressed, too
}

WidgetState Selectable::State() const {
  const bool off = !interactable_ || !Enabled();
  if (switched_ < 0) return {0, off};
  const auto since = static_cast<float>(Time::Real() - switched_);
  if (pressed_) return {std::clamp(since / PressSeconds, 0.f, 1.f), off};
  const float t = since / ReleaseSeconds;
  if (t < 0) return {1, off};
  if (t >= 1) return {0, off};
  // Halfway this gives 0.25 - 0.125 = 0.125; at t = 0.75 it is about -0.07, so users of the state
  // must expect values below 0.
  return {(1 - t) * (1 - t) - Overshoot * std::sin(t * Pi) * t, off};  // springs a little above its place
}

void Button::Describe(TypeBuilder<Button>& type) {
  type.Base<Selectable>().Field("Clicked", &Button::Clicked).Operation("Click", &Button::Click);
}

void Button::Click() {
  if (IsInteractable()) Clicked();
}

}  // namespace engine
