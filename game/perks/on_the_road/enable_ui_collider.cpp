#include "game/perks/on_the_road/enable_ui_collider.h"

#include "engine/loop/time.h"
#include "engine/physics/collider.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void UIPreviewPerkChoice::OnUpdate() {
  UIView::OnUpdate();
  Owner().EachChild([](SceneObject& child) { child.SetActive(Time::Scale() > 0); });
}

void EnableUICollider::OnTriggerEnter(Collider& other) {
  if (other.Owner().Tag() != "Player" || showing_.Running()) return;
  if (Services().Contains<UIManager>()) showing_ = StartRoutine(ShowForAMoment());
}

Routine EnableUICollider::ShowForAMoment() {
  const Ref<UIManager> views = &Services().Resolve<UIManager>();
  co_await views->LoadView(ViewId::PerkPreview);
  co_await Seconds(2);
  if (views) views->PopDownTo(ViewId::PerkPreview, true);
}

}  // namespace Vantor::UI
