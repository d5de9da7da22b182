#include "game/ui/framework/ui_view.h"

#include "engine/loop/time.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/entrance.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor::UI {

UIView::UIView() {
  UseRealtime_ = true;
  ShowDuration_ = 0.28f;
  HideDuration_ = 0.15f;
}

void UIView::Describe(TypeBuilder<UIView>& type) { type.Base<Menu>().Operation("Close", &UIView::Close); }

void UIView::OnCreate() {
  if (!Owner().Find<CanvasGroup>()) Owner().Add<CanvasGroup>();
}

bool UIView::HasFocus() const { return manager_ ? manager_->ViewHasFocus(*this) : Shown(); }

void UIView::OnUpdate() {
  SetHasFocus(HasFocus());
  Menu::OnUpdate();
}

void UIView::Close() {
  if (manager_) return manager_->Close(*this);
  ServiceLocator::Current().MenuOpener().CloseMenu(*this);  // which has opened it
}

void UIView::Enter() {
  if (!StartsShown()) return;
  Show();
  viewShownAt_ = Time::Now();
}

void UIView::Exit() {
  PartOf<CanvasGroup>(Owner()).SetInteractable(false);  // nobody presses twice while it fades
  Hide();
}

Tween UIView::PlayHideTween() {
  if (auto* entrance = Owner().FindInChildren<Entrance>()) entrance->Leave();
  return ConstructDefaultHideTween();
}

}  // namespace Vantor::UI
