/*
 * Shows a row of tabs, reports clicks on them and points a tooltip at one of them. The bar does
 * not switch pages itself: a click only raises RequestSwitchToTabEvent with the type of the tab.
 * Which tab looks open follows from ThisTab_ each time the bar is enabled. ShowToolTipOnTab finds
 * the tab by its type and leaves placing, waiting and hiding to the routine ShowTooltip.
 */
#include "game/ui/widgets/navigation_bar.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/entrance.h"
#include "engine/ui/rect_transform.h"

namespace Vantor::UI {

EnumNames<NavigationTab> NamesOf(NavigationTab) {
  using enum NavigationTab;
  static constexpr std::pair<std::string_view, NavigationTab> names[] = {
      {"Gear", Gear}, {"Runner", Runner}, {"Map", Map}, {"Shop", Shop}, {"Quests", Quests}, {"Undefined", Undefined}};
  return names;
}

// ---- one tab ----

void NavigationBarTab::Describe(TypeBuilder<NavigationBarTab>& type) {
  type.Field("TabType", &NavigationBarTab::TabType_)
      .Field("UnlockKey", &NavigationBarTab::UnlockKey_)
      .Field("ButtonComponent", &NavigationBarTab::ButtonComponent_)
      .Field("ActiveTab", &NavigationBarTab::ActiveTab_)
      .Field("LockedTab", &NavigationBarTab::LockedTab_)
      .Field("CallToAction", &NavigationBarTab::CallToAction_)
      .Field("OpenTab", &NavigationBarTab::OpenTab_);
}

// Exactly one of the two looks is active afterwards.
void NavigationBarTab::ToggleTab(bool interactable) {
  interactable_ = interactable;
  ActiveTab_->SetActive(interactable);
  LockedTab_->SetActive(!interactable);
}

void NavigationBarTab::ToggleCallToAction(bool on) { CallToAction_->SetActive(on); }
void NavigationBarTab::ShowAsOpen(bool open) { OpenTab_->SetActive(open); }

// ---- the bar ----

void NavigationBarView::Describe(TypeBuilder<NavigationBarView>& type) {
  type.Field("ThisTab", &NavigationBarView::ThisTab_)
      .Field("AllTabs", &NavigationBarView::AllTabs_)
      .Field("Tooltip", &NavigationBarView::Tooltip_)
      .Field("TooltipText", &NavigationBarView::TooltipText_);
}

void NavigationBarView::OnCreate() {
  for (const Ref<NavigationBarTab>& tab : AllTabs_) {
    // The type is copied into the listener, which outlives the loop. It does not ask whether the
    // tab is locked, so whoever handles the request has to decide that.
    tab->Button().Clicked.Add(this, [this, type = tab->TabType()] {
      NavigationTabPressedArgs args{type};
      RequestSwitchToTabEvent.Invoke(this, args);
    });
  }
}

void NavigationBarView::OnEnable() {
  for (const Ref<NavigationBarTab>& tab : AllTabs_) tab->ShowAsOpen(tab->TabType() == ThisTab_);
}

NavigationBarTab& NavigationBarView::TabFromEnum(NavigationTab tab) const {
  for (const Ref<NavigationBarTab>& known : AllTabs_) {
    if (known->TabType() == tab) return *known;
  }
  throw NotImplemented(Format("'{0}' is not in AllTabs", tab));
}

void NavigationBarView::ShowToolTipOnTab(std::string message, NavigationTab tab) {
  // Without a message nothing happens, not even the search for the tab, which throws if the bar
  // lacks it.
  if (message.empty()) return;
  TooltipText_->SetText(std::move(message));
  StartRoutine(tooltip_, ShowTooltip(TabFromEnum(tab).Owner().Find<RectTransform>()));
}

// Takes the Ref by value, because the routine goes on after its caller has returned.
Routine NavigationBarView::ShowTooltip(Ref<RectTransform> tab) {
  constexpr float margin = 32;  // to the edge of the screen
  Tooltip_->SetActive(false);   // it comes in anew for another tab
  Tooltip_->SetActive(true);
  TooltipText_->Canvas()->Refresh();  // its toast is as wide as the text
  SceneObject& toast = *Tooltip_->Child(0);
  auto& place = *Tooltip_->Find<RectTransform>();
  const RectTransform& row = *place.Parent();
  // The nearest that the toast's centre may come to either end of the row. In a row 1000 wide, a
  // toast of 400 gives 232: a tab at 100 puts the toast at 232, one at 500 at 500, and one at 950
  // at 768.
  const float half = toast.Find<RectTransform>()->Width() / 2 + margin;
  // Subtracting the row's left edge turns the local x into a distance from that edge, which the
  // clamp below expects.
  const float centre = row.LocalPoint(Vec2(tab->WorldCentre())).x - row.Rect().Min.x;
  // The row must be at least 64 wider than the toast, since clamp needs its lower bound not to
  // exceed the upper.
  place.SetAnchoredPosition({std::clamp(centre, half, row.Width() - half), place.AnchoredPosition().y});

  co_await RealSeconds(1.6);
  // Waits until the toast has left; switching it off at once would cut the movement short.
  co_await toast.Find<Entrance>()->Leave();
  Tooltip_->SetActive(false);
}

}  // namespace Vantor::UI
