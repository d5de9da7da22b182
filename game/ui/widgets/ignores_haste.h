#pragma once
#include "engine/objects/component.h"
#include "engine/ui/canvas_group.h"
#include "game/names.h"

namespace Vantor::UI {

// Makes a button ignore presses for a moment after it has appeared. They were meant for the button that was in its
// place before.
class IgnoresHaste final : public Component {
 public:
  static void Describe(TypeBuilder<IgnoresHaste>& type) { type.Field("Seconds", &IgnoresHaste::Seconds_); }
  void OnEnable() override;
  void OnUpdate() override;

 private:
  engine::CanvasGroup& Group() const;

  float Seconds_ = 0.4f;
  double appearedAt_ = 0;  // seconds of Time::Real
};

}  // namespace Vantor::UI
