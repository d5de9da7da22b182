#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/math/curve.h"
#include "engine/objects/component.h"
#include "engine/ui/pointer.h"
#include "game/names.h"

namespace engine {
class Image;
}

namespace Vantor::UI {

// A button that has to be held for a while. Letting go early calls it off.
class HoldToPressButton final : public Component,
                                public IPointerDownHandler,
                                public IPointerUpHandler,
                                public IDragHandler {
 public:
  static void Describe(TypeBuilder<HoldToPressButton>& type);

  struct DynamicButtonFill {
    static void Describe(TypeBuilder<DynamicButtonFill>& type);
    Ref<Image> ButtonFill_;
    Curve FillRate_ = Curve::Line(0, 0, 1, 1);  // from the progress of the hold, 0 to 1, to the fill amount
  };

  void SetInteractable(bool canInteract);
  bool CanInteract() const { return CanInteract_; }  // its own setting, whatever the canvas groups above say
  bool IsInteractable() const;
  void SetButtonFill(float fill);
  Event<> OnHoldStarted, OnHoldFailed, OnHoldComplete;

  void OnCreate() override { SetButtonFill(0); }
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override {}  // keeps a surrounding list from taking over the drag

 private:
  Routine Hold();

  std::vector<DynamicButtonFill> ButtonFill_;
  float HoldTime_ = 1;  // seconds
  RoutineHandle ActiveHold_;
  bool HoldStarted_ = false, ActiveHoldCompleted_ = false, CanInteract_ = true;
};

}  // namespace Vantor::UI
