#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class Label;
}

namespace Vantor::UI {

// A label that counts up to its number.
class NumberCounterAnimation final : public Component {
 public:
  static void Describe(TypeBuilder<NumberCounterAnimation>& type);

  std::int32_t TargetValue() const { return TargetValue_; }
  void SetTargetValue(std::int32_t value) { TargetValue_ = value; }

  void StartAnimation();  // counts from 0 to the target, after the delay
  // Counts from the former target to the new one, without the delay.
  void PlayAnimationToTargetValue(std::int32_t targetValue);
  void PlayAnimationFromEvent();  // counts from 0 to the number that the label shows
  void EndAnimation();  // shows the target at once
  static std::string FormatNumberWithCommas(std::int32_t number);

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void Count(std::int32_t from, float timer);
  void Show(std::int32_t value);

  Ref<Label> NumberLabel_;  // null: the label beside this component
  std::int32_t TargetValue_ = 100;
  float Duration_ = 2;  // seconds of the count
  bool UseUnscaledTime_ = false;  // counts during a pause, too
  bool StartAutomatically_ = false;
  float StartDelay_ = 0;  // seconds before the count starts
  std::string TrailingText_, PrecedingText_;
  Event<> OnAnimationEnd_, OnValueChanged_;
  float Timer_ = 0, StartValue_ = 0;
  bool IsCounting_ = false;
};

}  // namespace Vantor::UI
