/*
 * Switches between on and off and shows the state by knob, sprite and mark. Clicks go through
 * SetOn, which changes the state and then raises Changed; SetWithoutEvent does the same silently.
 * The knob slides if the toggle is active in the scene, and otherwise Show puts everything in its
 * final place at once.
 */
#include "engine/ui/toggle.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {

static constexpr float SlideSeconds = 0.12f;

void Toggle::Describe(TypeBuilder<Toggle>& type) {
  type.Base<Selectable>()
      .Field("IsOn", &Toggle::isOn_)
      .Field("Face", &Toggle::face_)
      .Field("OnSprite", &Toggle::onSprite_)
      .Field("OffSprite", &Toggle::offSprite_)
      .Field("Knob", &Toggle::knob_)
      .Field("Mark", &Toggle::mark_)
      .Field("Changed", &Toggle::Changed)
      .Operation("SetOn", &Toggle::SetOn);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) SetOn(!isOn_);
}

void Toggle::SetOn(bool on) {
  if (on == isOn_) return;
  // The state changes first, so listeners that ask IsOn get the new value.
  SetWithoutEvent(on);
  Changed(on);
}

void Toggle::SetWithoutEvent(bool on) {
  // Must be worked out before isOn_ is overwritten.
  const bool slides = on != isOn_ && knob_ && Owner().ActiveInScene();
  isOn_ = on;
  if (slides) {
    StartRoutine(sliding_, Slide(knob_));
  } else {
    Show();
  }
  if (face_) face_->SetSprite(on ? onSprite_ : offSprite_);
}

void Toggle::Show() {
  if (face_ && (onSprite_ || offSprite_)) face_->SetSprite(isOn_ ? onSprite_ : offSprite_);
  if (mark_) mark_->SetActive(isOn_);
  if (!knob_) return;
  const float side = isOn_ ? 1 : 0;
  knob_->SetAnchors({{side, 0.5f}, {side, 0.5f}, {side, 0.5f}});
}

Routine Toggle::Slide(Ref<RectTransform> knob) {
  if (mark_) mark_->SetActive(isOn_);
  // Starts from where the knob is, which may be halfway if an earlier slide was cut short.
  const float from = knob->Anchors().Min.x, to = isOn_ ? 1.f : 0.f;
  // The knob may be destroyed between frames, so it is tested before each use.
  for (float t = 0; t < 1 && knob; t += Time::UnscaledDelta() / SlideSeconds) {
    // Fast at first, then slower: half the time covers 0.75 of the way.
    const float side = from + (to - from) * (1 - (1 - t) * (1 - t));
    knob->SetAnchors({{side, 0.5f}, {side, 0.5f}, {side, 0.5f}});
    co_await NextFrame();
  }
  // The loop stops before placing the knob at t = 1, so Show sets the exact end.
  Show();
}

}  // namespace engine
