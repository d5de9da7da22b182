#include "game/ui/framework/ui_view.h"

#include <utility>

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/entrance.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/start_events.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/choosing_frame.h"

namespace Vantor::UI {

UIView::UIView() {
  UseRealtime_ = true;
  ShowDuration_ = 0.28f;
  HideDuration_ = 0.15f;
}

void UIView::Describe(TypeBuilder<UIView>& type) { type.Base<Menu>().Operation("Close", &UIView::Close); }

void UIView::OnCreate() {
  if (!Owner().Find<CanvasGroup>()) Owner().Add<CanvasGroup>();
  if (!Owner().Find<ChoosingFrame>()) Owner().Add<ChoosingFrame>();
}

bool UIView::HasFocus() const { return manager_ ? manager_->ViewHasFocus(*this) : Shown(); }

void UIView::UpdateKeys() { SetHasFocus(HasFocus() && (role_ != UIViewRole::Special || GetsKeysFirst())); }

void UIView::OnUpdate() {
  UpdateKeys();
  Menu::OnUpdate();
}

void UIView::Close() {
  if (manager_) return manager_->Close(*this);
  Services().MenuOpener().CloseMenu(*this);  // the menu opener shows views that no UIManager made
}

// A page covers the whole screen, so the player must get home from it even if its file is damaged.
void UIView::OnNoWayBack() {
  if (role_ == UIViewRole::Page) Close();
}

static void Count(ViewId shown) {
  Analytics::ScreenViewEvent seen;
  seen.ScreenName = NameOfEnum(shown);
  seen.LogEvent();
}

void UIView::Enter() {
  if (StartsShown()) {
    Show();
    viewShownAt_ = Time::Now();
  }
  UpdateKeys();  // at once, so that a press of the back key in this frame does not reach the view below
  Count(id_);
}

void UIView::Exit() {
  leaves_ = true;
  SetCanBePressed();
  Hide();
}

void UIView::Cover() {
  if (covered_ || !Shown() || !Owner().ActiveItself()) return;  // Uncover would show a view that is switched off
  covered_ = true;
  SetHasFocus(false);  // a view that is switched off does not update its focus itself
  SetCanBePressed();
  Hide();
}

// Only for covered views.
void UIView::Uncover() {
  covered_ = false;
  Show();
  viewShownAt_ = Time::Now();
  UpdateKeys();
  Count(id_);
}

void UIView::SetCanBePressed() const {  // only while the view stands: a second tap during a fade must not count
  PartOf<CanvasGroup>(Owner()).SetInteractable(!IsShowing() && !covered_ && !leaves_ && waits_ == 0);
}

void UIView::BeginWaiting(bool showsWheel) {
  if (++waits_ == 1 && showsWheel) StartRoutine(wheelComes_, ShowWheel());
  SetCanBePressed();
}

void UIView::EndWaiting() {
  if (--waits_ == 0) {
    wheelComes_.Stop();
    Destroy(wheel_);
  }
  SetCanBePressed();
}

Routine UIView::ShowWheel() {
  co_await RealSeconds(0.6);  // most requests are answered sooner
  wheel_ = &Instantiate(assets->Get<SceneObject>("ui/widgets/waiting"), &Owner());
  TurnBy(*wheel_->Child("Wheel"), {0, 0, -360}, 1.2f).SetEase(Ease::Linear).SetLoops(-1).SetUnscaled();
  // The request may end only after its gift was shown on another view.
  for (;; co_await NextFrame()) wheel_->SetActive(HasFocus());
}

// The view itself may be switched off, but an Entrance on a panel that is switched off does not count.
static Entrance* EntranceOf(const UIView& view) {
  for (Entrance* const entrance : view.Owner().FindAllInChildren<Entrance>(Which::All)) {
    const SceneObject* part = &entrance->Owner();
    while (part != &view.Owner() && part->ActiveItself()) part = part->Parent();
    if (part == &view.Owner()) return entrance;
  }
  return nullptr;
}
static Entrance* SheetOf(const UIView& view) {
  Entrance* const entrance = EntranceOf(view);
  return entrance && entrance->Style() == EntranceStyle::Page ? entrance : nullptr;
}

// If both sheets faded, the scene behind them would flash up between the pages.
void UIView::TakeSheetOf(UIView& former) {
  if (SheetOf(*this) && SheetOf(former)) sheetStays_ = former.sheetStays_ = true;
}

Tween UIView::PlayShowTween() {
  Entrance* const sheet = SheetOf(*this);
  const bool sheetStays = std::exchange(sheetStays_, false) && sheet;
  auto& group = PartOf<CanvasGroup>(Owner());
  // The last picture of the former scene lies above this view and fades out. If the view faded in at the same time,
  // what it covers would flash up.
  if (renderer->KeptFrame()) {
    group.SetAlpha(1);
    return FadeTo(group, 1, 0);
  }
  if (!sheetStays) {
    // A new popup is opaque. Without an Entrance its background would cover the scene within one frame.
    if (role_ == UIViewRole::Secondary && !EntranceOf(*this)) group.SetAlpha(0);
    return ConstructDefaultShowTween();
  }
  group.SetAlpha(1);
  sheet->EnterOnPage();
  return FadeTo(group, 1, 0);
}

Tween UIView::PlayHideTween() {
  if (std::exchange(sheetStays_, false)) {
    auto& group = PartOf<CanvasGroup>(Owner());
    group.SetAlpha(0);
    return FadeTo(group, 0, 0);
  }
  if (auto* entrance = Owner().FindInChildren<Entrance>()) entrance->Leave();
  // Fading slowly, the screen's upper part would show under the page's title.
  if (covered_ && role_ == UIViewRole::Primary) return FadeTo(PartOf<CanvasGroup>(Owner()), 0, 0);
  return ConstructDefaultHideTween();
}

}  // namespace Vantor::UI
