#include "game/hub/navigation_bar.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/entrance.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "game/ui/framework/screen_fitting.h"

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
      .Field("TooltipText", &UI_NavigationBarView::TooltipText_)
      .Field("OnRefused", &UI_NavigationBarView::OnRefused_);
}

void UI_NavigationBarView::OnCreate() {
  for (const Ref<UI_NavigationBarTab>& tab : AllTabs_) {
    tab->Button().Clicked.Add(this, [this, type = tab->TabType()] {
      NavigationTabPressedArgs args{type};
      RequestSwitchToTabEvent.Invoke(this, args);
    });
  }
}

void UI_NavigationBarView::OnEnable() {
  for (const Ref<UI_NavigationBarTab>& tab : AllTabs_) tab->ShowAsOpen(tab->TabType() == ThisTab_);
}

UI_NavigationBarTab& UI_NavigationBarView::TabFromEnum(ENavigationTab tab) const {
  for (const Ref<UI_NavigationBarTab>& known : AllTabs_) {
    if (known->TabType() == tab) return *known;
  }
  throw NotImplemented(Format("'{0}' is not in AllTabs", tab));
}

void UI_NavigationBarView::OnDisable() {  // the tooltip must not reappear with the screen
  tooltip_.Stop();
  if (Tooltip_) Tooltip_->SetActive(false);
}

bool UI_NavigationBarView::IsShowingMessage() const { return Tooltip_->ActiveItself(); }

void UI_NavigationBarView::ShowToolTipOnTab(std::string message, ENavigationTab tab) {
  if (message.empty()) return;
  OnRefused_();
  ShowMessage(std::move(message), tab, true);
}
void UI_NavigationBarView::ShowNews(std::string news) { ShowMessage(std::move(news), ENavigationTab::Map, false); }

void UI_NavigationBarView::ShowMessage(std::string message, ENavigationTab tab, bool isLocked) {
  constexpr float AboveTab = 4, AboveLargeButton = 248;  // canvas units from the bar
  auto& place = PartOf<RectTransform>(*Tooltip_);
  place.SetAnchoredPosition({place.AnchoredPosition().x, isLocked ? AboveTab : AboveLargeButton});
  Tooltip_->Child("Toast/Icon")->SetActive(isLocked);
  TooltipText_->SetText(std::move(message));
  StartRoutine(tooltip_, ShowTooltip(TabFromEnum(tab).Owner().Find<RectTransform>()));
}

Routine UI_NavigationBarView::ShowTooltip(Ref<RectTransform> tab) {
  constexpr float Margin = 32;  // canvas units to the edge of the screen
  Tooltip_->SetActive(false);  // restarts the opening animation
  Tooltip_->SetActive(true);
  TooltipText_->Canvas()->Refresh();  // the tooltip's width depends on the text
  SceneObject& toast = *Tooltip_->Child(0);
  auto& place = PartOf<RectTransform>(*Tooltip_);
  const RectTransform& row = *place.Parent();
  const float half = PartOf<RectTransform>(toast).Width() / 2 + Margin;
  const float centre = row.LocalPoint(Vec2(tab->WorldCentre())).x - row.Rect().Min.x;
  float from = 0, to = row.Width();
  if (const auto* const page = Owner().FindInParents<BesideScene>(); page && page->Width() > 0) {
    // Beside a docked page the tooltip lies either on the scene or on the page, not across the page's edge.
    const Vec2 corner(PartOf<RectTransform>(page->Owner()).WorldCorners()[0]);
    const float edge = row.LocalPoint(corner).x - row.Rect().Min.x;
    centre < edge ? to = std::min(to, edge) : from = std::max(from, edge);
  }
  const float x = std::max(std::min(centre, to - half), from + half);
  place.SetAnchoredPosition({x, place.AnchoredPosition().y});

  constexpr double Shortest = 1.6, PerLetter = 0.08;  // seconds to read it
  co_await RealSeconds(std::max(Shortest, PerLetter * static_cast<double>(TooltipText_->Text().size())));
  co_await PartOf<Entrance>(toast).Leave();
  Tooltip_->SetActive(false);
}

}  // namespace Vantor::UI
