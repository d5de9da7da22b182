/*
 * Keeps a value within a range and shows it through a filling, a knob or both. The pointer, Step
 * and SetRange all go through SetValue, which limits the value, updates the picture and then
 * raises Changed; SetWithoutEvent does the same in silence.
 */
#include "engine/ui/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {

void Slider::Describe(TypeBuilder<Slider>& type) {
  type.Base<Selectable>()
      .Field("Value", &Slider::value_)
      .Field("Min", &Slider::min_)
      .Field("Max", &Slider::max_)
      .Field("WholeNumbers", &Slider::wholeNumbers_)
      .Field("Filling", &Slider::filling_)
      .Field("Knob", &Slider::knob_)
      .Field("Changed", &Slider::Changed)
      .Operation("SetValue", &Slider::SetValue);
}

// An empty or reversed range gives 0 instead of a division by zero.
float Slider::Share() const { return max_ > min_ ? std::clamp((value_ - min_) / (max_ - min_), 0.f, 1.f) : 0; }

void Slider::SetValue(float value) {
  const float former = value_;
  SetWithoutEvent(value);
  // Compares after limiting and rounding, so pushing further at an end raises nothing.
  if (value_ != former) Changed(value_);
}

// A listener of Changed may set the value back to the nearest one that it allows. Then longer steps are tried, until
// one reaches the next allowed value.
void Slider::Step(int way) {
  const float before = value_, end = way > 0 ? max_ : min_;
  const float step = wholeNumbers_ ? 1 : (max_ - min_) / 10;
  // If a listener allows only tens and the value is 10, the tries 11 to 14 fall back to 10, and 15
  // or 16 gets to 20. Each try starts from the former value.
  for (int steps = 1; value_ == before && before != end && steps <= 10; ++steps)
    SetValue(before + static_cast<float>(way * steps) * step);
}

// The order of the arguments matters: min and max return their first one when a comparison with
// not-a-number fails.
void Slider::SetWithoutEvent(float value) {
  // Not-a-number counts as the least value.
  value_ = std::max(min_, std::min(wholeNumbers_ ? std::round(value) : value, max_));
  Show();
}

void Slider::SetRange(float min, float max) {
  min_ = min;
  max_ = max;
  SetValue(value_);
}

void Slider::Show() {
  if (filling_) filling_->SetFillAmount(Share());
  if (knob_) knob_->SetAnchors({{Share(), 0.5f}, {Share(), 0.5f}, {0.5f, 0.5f}});
}

void Slider::OnPointerDown(const PointerEvent& event) {
  // Must come first, as Follow does nothing unless the slider is pressed.
  Selectable::OnPointerDown(event);
  Follow(event);
}
void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  if (!knob_ || !Pressed() || !IsInteractable()) return;
  const RectTransform* path = knob_->Parent();
  if (!path || path->Width() <= 0) return;
  // On a track from -100 to 100, a local x of 50 gives a share of 0.75.
  SetValue(min_ + (max_ - min_) *
                      std::clamp((path->LocalPoint(event.Position).x - path->Rect().Min.x) / path->Width(), 0.f, 1.f));
}

}  // namespace engine
