#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// For a full page without moving parts: without input it is drawn only a few times a second.
class RestingPage final : public Component {
 public:
  static void Describe(TypeBuilder<RestingPage>&) {}
  void OnEnable() override;
  void OnUpdate() override;

 private:
  double lastTouch_ = 0;  // real time of the last input
};

}  // namespace Vantor::UI
