/*
 * Draws the hub's tab bar and turns presses into events, without deciding what a press leads to. A
 * click on a tab's button goes through ProcessTabClick to RequestSwitchToTabEvent, and a listener
 * then opens a screen or asks for a tooltip. Locks and marks are likewise set from outside,
 * through TabFromEnum. The bar itself runs one thing over time, the news line, whose routine is
 * kept in telling_ so that it can be stopped.
 */
#include "game/hub/navigation_bar.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/ui/entrance.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

EnumNames<ENavigationTab> NamesOf(ENavigationTab) {
  using enum ENavigationTab;
  static constexpr std::pair<std::string_view, ENavigationTab> names[] = {
      {"Gear", Gear}, {"Runner", Runner}, {"Map", Map}, {"Shop", Shop}, {"Quests", Quests}, {"Undefined", Undefined}};
  return names;
}

// ---- one tab ----

void UI_NavigationBarTab::Describe(TypeBuilder<UI_NavigationBarTab>& type) {
  type.Field("TabType", &UI_NavigationBarTab::TabType_)
      .Field("UnlockKey", &UI_NavigationBarTab::UnlockKey_)
      .Field("ButtonComponent", &UI_NavigationBarTab::ButtonComponent_)
      .Field("ActiveTab", &UI_NavigationBarTab::ActiveTab_)
      .Field("LockedTab", &UI_NavigationBarTab::LockedTab_)
      .Field("UnlockLevel", &UI_NavigationBarTab::UnlockLevel_)
      .Field("CallToAction", &UI_NavigationBarTab::CallToAction_)
      .Field("OpenTab", &UI_NavigationBarTab::OpenTab_);
}

// Leaves the call-to-action mark as it is. After a change of lock, ToggleCallToAction must be
// called again, since it reads interactable_ at the time of the call.
void UI_NavigationBarTab::ToggleTab(bool interactable) {
  interactable_ = interactable;
  ActiveTab_->SetActive(interactable);
  LockedTab_->SetActive(!interactable);
}

// Locked tabs are never marked.
void UI_NavigationBarTab::ToggleCallToAction(bool on) { CallToAction_->SetActive(on && interactable_); }
void UI_NavigationBarTab::ShowAsOpen(bool open) { OpenTab_->SetActive(open); }

// ---- the bar ----

void UI_NavigationBarView::Describe(TypeBuilder<UI_NavigationBarView>& type) {
  type.Field("ThisTab", &UI_NavigationBarView::ThisTab_)
      .Field("AllTabs", &UI_NavigationBarView::AllTabs_)
      .Field("Tooltip", &UI_NavigationBarView::Tooltip_)
      .Field("News", &UI_NavigationBarView::News_)
      .Field("NewsText", &UI_NavigationBarView::NewsText_)
      .Field("OnRefused", &UI_NavigationBarView::OnRefused_);
}

void UI_NavigationBarView::OnCreate() {
  for (const Ref<UI_NavigationBarTab>& tab : AllTabs_) {
    // The type is copied when the listener is added, so the press reports the type the tab had at
    // creation.
    tab->Button().Clicked.Add(this, [this, type = tab->TabType()] { ProcessTabClick(type); });
  }
}

void UI_NavigationBarView::SendRequestSwitchToTabEvent(ENavigationTab tab) {
  NavigationTabPressedArgs args{tab};
  RequestSwitchToTabEvent.Invoke(this, args);
}

void UI_NavigationBarView::OnEnable() {
  for (const Ref<UI_NavigationBarTab>& tab : AllTabs_) tab->ShowAsOpen(tab->TabType() == ThisTab_);
}

UI_NavigationBarTab& UI_NavigationBarView::TabFromEnum(ENavigationTab tab) const {
  for (const Ref<UI_NavigationBarTab>& known : AllTabs_) {
    // If two tabs have the same type, the first in AllTabs is the one found.
    if (known->TabType() == tab) return *known;
  }
  throw NotImplemented(Format("'{0}' is not in AllTabs", tab));
}

void UI_NavigationBarView::OnDisable() {  // the news must not reappear with the screen
  telling_.Stop();
  if (News_) News_->SetActive(false);
}

void UI_NavigationBarView::ShowToolTipOnTab(const std::string& message, ENavigationTab tab) {
  if (message.empty()) return;
  OnRefused_();
  // Throws if the tab is not in AllTabs, by which time OnRefused has already been called.
  Tooltip_->Show(Vec2(PartOf<RectTransform>(TabFromEnum(tab).Owner()).WorldCentre()), "", message);
}

void UI_NavigationBarView::ShowNews(const std::string& news) {
  // The text has to be set before the routine starts, because TellNews takes the reading time from
  // the label.
  NewsText_->SetText(news);
  StartRoutine(telling_, TellNews());
}

bool UI_NavigationBarView::IsShowingNews() const { return News_->ActiveItself(); }

Routine UI_NavigationBarView::TellNews() {
  News_->SetActive(false);  // restarts the opening animation
  News_->SetActive(true);
  constexpr double Shortest = 1.6, PerLetter = 0.08;  // seconds to read it
  // The two limits meet at a size of 20: a text of size 10 would get 0.8 seconds and is raised to
  // 1.6, while one of size 50 stays for 4 seconds.
  co_await RealSeconds(std::max(Shortest, PerLetter * static_cast<double>(NewsText_->Text().size())));
  // Waits for the leaving animation; hiding the object first would cut it off.
  co_await PartOf<Entrance>(*News_).Leave();
  News_->SetActive(false);
}

}  // namespace Vantor::UI
