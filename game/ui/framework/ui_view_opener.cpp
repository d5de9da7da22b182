/*
 * Lets a button's data open one view or close the views above it, by passing the id from its own
 * data on to the UIManager.
 */
#include "game/ui/framework/ui_view_opener.h"

#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void UIViewOpener::Describe(TypeBuilder<UIViewOpener>& type) {
  type.Field("OpenableUIViewId", &UIViewOpener::OpenableUIViewId_)
      .Operation("ShowUIView", &UIViewOpener::ShowUIView)
      .Operation("HideUI", &UIViewOpener::HideUI);
}

// The manager is resolved at each call, so the component holds no reference that could go stale.
void UIViewOpener::ShowUIView() { Services().Resolve<UIManager>().LoadView(OpenableUIViewId_); }
void UIViewOpener::HideUI(bool hideAmongOthers) {
  Services().Resolve<UIManager>().PopDownTo(OpenableUIViewId_, hideAmongOthers);
}

}  // namespace Vantor::UI
