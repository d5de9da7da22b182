#pragma once
#include "engine/objects/component.h"
#include "engine/ui/pointer.h"
#include "game/names.h"

namespace Vantor::UI {

// Lies behind the parts of the pet's own page. The pet in the scene hops when it is touched.
class TouchedPet final : public Component, public engine::IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<TouchedPet>&) {}
  void OnPointerClick(const engine::PointerEvent& touch) override;
};

}  // namespace Vantor::UI
