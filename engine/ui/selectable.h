#pragma once
#include "engine/objects/component.h"
#include "engine/ui/painter.h"
#include "engine/ui/pointer.h"

namespace engine {

// Base of buttons, toggles, sliders and the like: they can be disabled, and sink while they are pressed.
class Selectable : public Component, public IPointerDownHandler, public IPointerUpHandler {
 public:
  static void Describe(TypeBuilder<Selectable>& type);

  bool Interactable() const { return interactable_; }  // the widget's own setting, whatever the canvas groups above say
  void SetInteractable(bool on) { interactable_ = on; }
  bool IsInteractable() const;  // whether it is interactable, enabled, and in no canvas group that disables it
  bool Pressed() const { return pressed_; }
  WidgetState State() const;  // how the widget looks now

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnDisable() override { pressed_ = false; }

 private:
  bool interactable_ = true, pressed_ = false;
  double switched_ = -1;  // seconds of Time::Real at which it was pressed or released; -1: never
};

}  // namespace engine
