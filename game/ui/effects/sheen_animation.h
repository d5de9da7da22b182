#pragma once
#include "engine/objects/component.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Vantor::UI {

// A gleam that sweeps over a button again and again.
class SheenAnimation final : public Component {
 public:
  static void Describe(TypeBuilder<SheenAnimation>& type);
  void ShowAnimation();
  void StopAnimation();  // puts the gleam back to where its passes begin

 private:
  std::int32_t EndValue_ = 1800;  // x at the end of a pass
  float Duration_ = 2;  // seconds a pass
  Vec2 start_{0};
  Tween SheenEffect_;
};

}  // namespace Vantor::UI
