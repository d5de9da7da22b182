#include "game/ui/framework/ui_view.h"

#include "engine/loop/time.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/entrance.h"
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

bool UIView::HasFocus() const { return manager_ && manager_->ViewHasFocus(*this); }

// One press of the back key closes one view: the one below it hears the next.
void UIView::OnUpdate() {
  const bool hasFocus = HasFocus();
  SetHasFocus(hasFocus && hadFocus_);
  hadFocus_ = hasFocus;
  Menu::OnUpdate();
}

void UIView::Close() { Manager().Close(*this); }

void UIView::Enter() {
  if (!StartsShown()) return;
  Show();
  viewShownAt_ = Time::Now();
}

void UIView::Exit() {
  Owner().Find<CanvasGroup>()->SetInteractable(false);  // nobody presses twice while it fades
  Hide();
}

Tween UIView::PlayHideTween() {
  if (auto* entrance = Owner().FindInChildren<Entrance>()) entrance->Leave();
  return ConstructDefaultHideTween();
}

}  // namespace Vantor::UI
