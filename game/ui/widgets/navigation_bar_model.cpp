/*
 * Decides which tabs of the hub's bar can be pressed, and turns a press into a change of screen. A
 * tab is locked by the component's own list or by the unlock service, and the result is kept in
 * the tab's interactable flag. A press arrives through the view's event and is judged by that
 * flag: a locked tab answers with a tooltip that gives the reason, an open one loads its view.
 */
#include "game/ui/widgets/navigation_bar_model.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/core/services/service_locator.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor::UI {

void NavigationBarModel::Describe(TypeBuilder<NavigationBarModel>& type) {
  type.Field("NavigationBarView", &NavigationBarModel::NavigationBarView_)
      .Field("LockedTabs", &NavigationBarModel::LockedTabs_);
}

void NavigationBarModel::OnStart() {
  NavigationBarView_->RequestSwitchToTabEvent.AddNullCheckedListener(0, this, {this, &NavigationBarModel::RequestedSwitchToTab});
}

// Looked up anew on each call, so nothing is kept from a service that comes or goes. Null means
// that no level locks apply.
static const IFeatureUnlocks* Unlocks() {
  const bool known = ServiceLocator::Exists() && ServiceLocator::Current().Contains<IFeatureUnlocks>();
  return known ? &ServiceLocator::Current().Resolve<IFeatureUnlocks>() : nullptr;
}

bool NavigationBarModel::IsUnlocked(const NavigationBarTab& tab) const {
  const IFeatureUnlocks* unlocks = Unlocks();
  return tab.UnlockKey().empty() || !unlocks || unlocks->IsFeatureUnlocked(tab.UnlockKey());
}

void NavigationBarModel::LockTabs() {
  for (const Ref<NavigationBarTab>& tab : NavigationBarView_->AllTabs()) {
    if (!IsUnlocked(*tab) || std::ranges::count(LockedTabs_, tab->TabType())) tab->ToggleTab(false);
  }
}

// LockTabs only switches tabs off, so all are switched on first; otherwise a tab unlocked since
// would stay locked.
void NavigationBarModel::RefreshTabsInteractible() {
  for (const Ref<NavigationBarTab>& tab : NavigationBarView_->AllTabs()) tab->ToggleTab(true);
  LockTabs();
}

std::string NavigationBarModel::LockedMessage(const NavigationBarTab& tab) const {
  // The list is asked first: a tab that is on it and also above the player's level says "coming
  // soon" and names no level.
  if (std::ranges::count(LockedTabs_, tab.TabType())) return texts->Find("Misc_ComingSoon");
  if (IsUnlocked(tab)) return {};
  // Unlocks() is not null here, because without the service IsUnlocked has already returned true.
  return Replace(texts->Find("Misc_UnlockAtLevel"), "<value1>", std::to_string(Unlocks()->GetUnlockLevel(tab.UnlockKey())));
}

void NavigationBarModel::RequestedSwitchToTab(const void*, NavigationBarView::NavigationTabPressedArgs& args) {
  const NavigationBarTab& tab = NavigationBarView_->TabFromEnum(args.PressedButton);
  if (!tab.IsInteractible()) return NavigationBarView_->ShowToolTipOnTab(LockedMessage(tab), args.PressedButton);

  auto& views = ServiceLocator::Current().Resolve<UIManager>();
  switch (args.PressedButton) {
    case NavigationTab::Gear: views.LoadView(ViewId::GearMenu); return;
    case NavigationTab::Runner: views.LoadView(ViewId::CharacterHub); return;
    case NavigationTab::Map: views.LoadView(ViewId::MainHub); return;
    case NavigationTab::Shop: views.LoadView(ViewId::ShopPopup); return;
    case NavigationTab::Quests: views.LoadView(ViewId::DailyQuests); return;
    case NavigationTab::Undefined: break;
  }
  throw NotImplemented("The bar has no screen for this tab");
}

}  // namespace Vantor::UI
