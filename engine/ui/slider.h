#pragma once
#include "engine/data/event.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"

namespace engine {

// A value within a range, set with the finger. Without a knob it is a bar that shows progress.
class Slider final : public Selectable, public IDragHandler {
 public:
  static void Describe(TypeBuilder<Slider>& type);

  float Value() const { return value_; }
  void SetValue(float value);  // clamped to the range; calls Changed if the value is another one
  void SetWithoutEvent(float value);
  float Min() const { return min_; }
  float Max() const { return max_; }
  void SetRange(float min, float max);
  void SetWholeNumbers(bool on) { wholeNumbers_ = on; }
  void SetKnob(Ref<RectTransform> knob) { knob_ = knob; }  // its parent's rectangle is the track along which it slides
  void SetFilling(Ref<Image> filling) { filling_ = filling; }
  void Step(int way);  // a little up (1) or down (-1): a whole number, or a tenth of the range
  bool IsForProgress() const { return !knob_; }  // true: it only shows a value
  float Share() const;  // 0 at the least value, 1 at the greatest
  Event<float> Changed;

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEnable() override { Show(); }

 private:
  void Follow(const PointerEvent& event);
  void Show();

  float value_ = 0, min_ = 0, max_ = 1;
  bool wholeNumbers_ = false;
  Ref<Image> filling_;  // its fill amount follows the value
  Ref<RectTransform> knob_;  // its parent's rectangle is the track along which it slides
};

}  // namespace engine
