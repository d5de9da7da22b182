/*
 * Opens a preview of perks when the player enters a trigger. The trigger only asks UIManager for
 * the view; once shown, the view closes itself.
 */
#include "game/perks/on_the_road/enable_ui_collider.h"

#include "engine/loop/time.h"
#include "engine/physics/collider.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void UIPreviewPerkChoice::OnUpdate() {
  UIView::OnUpdate();
  // Switches the children and not the view's own object, whose OnUpdate must go on running to show
  // them again after the pause.
  Owner().EachChild([](SceneObject& child) { child.SetActive(Time::Scale() > 0); });
}

void UIPreviewPerkChoice::HandleShowCompleted() {
  UIView::HandleShowCompleted();
  StartRoutine(CloseSoon());
}

Routine UIPreviewPerkChoice::CloseSoon() {
  co_await Seconds(2);
  Close();
}

void EnableUICollider::OnTriggerEnter(Collider& other) {
  if (other.Owner().Tag() != "Player" || !Services().Contains<UIManager>()) return;
  Services().Resolve<UIManager>().LoadView(ViewId::PerkPreview);
}

}  // namespace Vantor::UI
