#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/ui/pointer.h"

namespace engine {

// What buttons, toggles, sliders and the like share: they can be switched off, and sink while they are pressed.
class Selectable : public Component, public IPointerDownHandler, public IPointerUpHandler {
 public:
  static void Describe(TypeBuilder<Selectable>& type);

  bool Interactable() const { return interactable_; }  // its own setting
  void SetInteractable(bool on);
  bool IsInteractable() const;  // and enabled, and no canvas group above says otherwise
  bool Pressed() const { return pressed_; }

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnDisable() override;

 protected:
  virtual void ShowState() {}  // pressed or interactable changed

 private:
  bool interactable_ = true, pressed_ = false;
};

class Button final : public Selectable, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<Button>& type);

  Event<> Clicked;  // listeners may remove themselves or all
  void Click();     // as if it was pressed; nothing happens while it is not interactable

  void OnPointerClick(const PointerEvent&) override { Click(); }
};

}  // namespace engine
