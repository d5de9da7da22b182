/*
 * Turns a click on a row into a selection and reports changes of selection as one event. The click
 * itself tells the listeners nothing: it asks the UI to select the owner, and OnSelect and
 * OnDeselect then raise the event, so that it follows the selection and not the touch.
 */
#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointer.h"
#include "game/names.h"

namespace Vantor::UI {

// Lets a touch select a row of a ProgressScroll.
class ProgressBarElementSelectionHandler final : public Component,
                                                 public engine::IPointerClickHandler,
                                                 public engine::ISelectHandler {
 public:
  static void Describe(TypeBuilder<ProgressBarElementSelectionHandler>& type) {
    type.Field("OnElementSelected", &ProgressBarElementSelectionHandler::OnElementSelected);
  }
  void OnPointerClick(const engine::PointerEvent&) override { engine::ui->Select(&Owner()); }
  void OnSelect(const engine::PointerEvent&) override { OnElementSelected(true); }
  void OnDeselect(const engine::PointerEvent&) override { OnElementSelected(false); }

  Event<bool> OnElementSelected;  // false: something else is selected now
};

}  // namespace Vantor::UI
