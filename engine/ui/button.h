#pragma once
#include "engine/data/event.h"
#include "engine/ui/selectable.h"

namespace engine {

class Button final : public Selectable, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<Button>& type);

  Event<> Clicked;  // listeners may remove themselves or each other
  void Click();  // like a press; does nothing while the button is not interactable

  void OnPointerClick(const PointerEvent&) override { Click(); }
};

}  // namespace engine
