#pragma once
#include "engine/data/event.h"
#include "engine/ui/button.h"
#include "game/names.h"

namespace Vantor::Hub {

// Lies behind the hub's buttons. A touch on the runner, the pet or the nest in the scene opens its page.
class TouchedFigures final : public Component, public engine::IPointerClickHandler, public engine::IDragHandler {
 public:
  static void Describe(TypeBuilder<TouchedFigures>& type);
  void OnPointerClick(const engine::PointerEvent& touch) override;
  void OnDrag(const engine::PointerEvent&) override {}  // a swipe opens nothing

  // Whether the finger is on a visible part of the figure, which may be null.
  static bool IsOn(const SceneObject* figure, const engine::PointerEvent& touch);

 private:
  Ref<Button> NestButton_;  // pressed for the nest, unless it is hidden
  Event<> OnTouched_;
};

}  // namespace Vantor::Hub
