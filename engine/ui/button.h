#pragma once
#include "engine/data/event.h"
#include "engine/ui/selectable.h"

namespace engine {

class Button final : public Selectable, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<Button>& type);

  Event<> Clicked;  // listeners may remove themselves or all
  void Click();  // as if it was pressed; nothing happens while it is not interactable

  void OnPointerClick(const PointerEvent&) override { Click(); }
};

}  // namespace engine
