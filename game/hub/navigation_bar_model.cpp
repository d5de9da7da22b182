/*
 * Decides what the tabs of the navigation bar do: which are locked, which carry a mark and which
 * screen a press opens. Enabling the bar works out locks first and marks second, because a locked
 * tab takes no mark. After that, events from the shop, quests, inventory and wallet refresh single
 * marks. A press arrives from the view in RequestedSwitchToTab, which refuses it or dismisses the
 * mark of the tab being left and opens the new screen. The dismissals and the current tab are
 * static, so the bars of all screens share them.
 */
#include "game/hub/navigation_bar_model.h"

#include <algorithm>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/number_on_record.h"
#include "game/characters/character_selection_flow.h"
#include "game/gear/gear_helper.h"
#include "game/hub/exploration_controller.h"
#include "game/quests/daily_quests_service.h"
#include "game/shop/shop_service.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

using AccountLevel::AccountLevelService;
using Quests::DailyQuestsService;
using Shop::ShopService;

void UI_NavigationBarModel::Describe(TypeBuilder<UI_NavigationBarModel>& type) {
  type.Field("UINavigationBarView", &UI_NavigationBarModel::UINavigationBarView_)
      .Field("LockedTabs", &UI_NavigationBarModel::LockedTabs_);
}

static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }

// The marks follow the services until the bar is gone, also below other pages.
void UI_NavigationBarModel::OnStart() {
  UINavigationBarView_->RequestSwitchToTabEvent.AddNullCheckedListener(
      0, this, {this, &UI_NavigationBarModel::RequestedSwitchToTab});
  const ServiceLocator& services = Services();
  services.Resolve<ShopService>().OnAttentionNeeded.Add(this, &UI_NavigationBarModel::ShowShopAttention);
  services.Resolve<DailyQuestsService>().OnAttentionNeeded.Add(this, &UI_NavigationBarModel::ShowQuestsAttention);
  services.Resolve<InventorySystem>().Observe(this, &UI_NavigationBarModel::OnInventoryChanged);
  VNTWallet& purse = Player().Wallet();
  // Coins bear on both marks, so both are worked out again; a change of shards below concerns the
  // runner's alone.
  purse.OnCoinsChange.Add(this, [this](int) {
    ShowRunnerAttention();
    ShowGearAttention();
  });
  purse.OnCharacterShardsChange.Add(this, [this](const std::string&, int) { ShowRunnerAttention(); });
}

void UI_NavigationBarModel::OnEnable() {
  // Requested before the refresh, which ends by asking GearHelper whether there is something to
  // merge.
  GearSystem::GearHelper::FetchLatestMergeCosts();  // gear is also marked once the player can pay a merge
  RefreshTabsInteractible();
}

void UI_NavigationBarModel::UpdateCallsToAction() {
  ShowShopAttention(Services().Resolve<ShopService>().ShouldShowCallToAction());
  ShowQuestsAttention(Services().Resolve<DailyQuestsService>().ShouldShowCallToAction());
  ShowRunnerAttention();
  ShowGearAttention();
}

// Lights the mark if it is needed, not dismissed and the tab is unlocked; otherwise puts it out.
// Just the first case records WasShown, so a need that arose behind a lock cannot be dismissed
// unseen.
void UI_NavigationBarModel::ShowUnlessDismissed(ENavigationTab tab, bool needed, Mark& mark) {
  const bool isShown = needed && !mark.IsDismissed && UINavigationBarView_->IsTabInteractible(tab);
  // Stays true when the need ends. A mark that went out before the player left the tab is
  // therefore dismissed as well.
  if (isShown) mark.WasShown = true;
  UINavigationBarView_->SetTabCallToAction(tab, isShown);
}

// Takes the tab being left. Copying WasShown means that a tab which was never marked can still be
// marked later in the session. The runner's mark is not dismissed while there are new pets, and
// tabs other than these two have nothing to dismiss.
void UI_NavigationBarModel::DismissMarkOf(ENavigationTab tab) {
  if (tab == ENavigationTab::Gear) onGear_.IsDismissed = onGear_.WasShown;
  if (tab == ENavigationTab::Runner && NewPets.Get() <= 0) onRunner_.IsDismissed = onRunner_.WasShown;
}

void UI_NavigationBarModel::OnInventoryChanged(InventorySystem&) {
  ShowGearAttention();
  ShowRunnerAttention();  // there may be a new pet
}

void UI_NavigationBarModel::ShowGearAttention() {
  ShowUnlessDismissed(ENavigationTab::Gear, GearSystem::GearHelper::FindToMerge() != nullptr, onGear_);
}

void UI_NavigationBarModel::ShowRunnerAttention() {
  const bool hasNewPet =
      NewPets.Get() > 0 && AccountLevelService::IsUnlocked(AccountLevel::FeatureUnlockKey::Unlocks_Pets);
  if (hasNewPet) {  // is news even after the mark was dismissed
    onRunner_.WasShown = true;
    // Goes past ShowUnlessDismissed and its check of IsDismissed. The view still leaves a locked
    // tab unmarked.
    return UINavigationBarView_->SetTabCallToAction(ENavigationTab::Runner, true);
  }
  ShowUnlessDismissed(ENavigationTab::Runner, Player().CanAffordLevelOfAnyBut(""), onRunner_);
}

// Shop and quest marks have no dismissal: they follow the value their service reports, even right
// after a visit.
void UI_NavigationBarModel::ShowShopAttention(bool needed) {
  UINavigationBarView_->SetTabCallToAction(ENavigationTab::Shop, needed);
}
void UI_NavigationBarModel::ShowQuestsAttention(bool needed) {
  UINavigationBarView_->SetTabCallToAction(ENavigationTab::Quests, needed);
}

bool UI_NavigationBarModel::IsUnlocked(const UI_NavigationBarTab& tab) const {
  return AccountLevelService::IsUnlocked(tab.UnlockKey());
}

static int UnlockLevelOf(const UI_NavigationBarTab& tab) {
  return Services().Resolve<AccountLevelService>().GetUnlockLevel(tab.UnlockKey());
}

// Only ever locks. RefreshTabsInteractible unlocks all tabs beforehand, otherwise a tab whose
// feature has since been unlocked would stay locked.
void UI_NavigationBarModel::LockTabs() {
  for (const Ref<UI_NavigationBarTab>& tab : UINavigationBarView_->AllTabs()) {
    const bool isForLater = std::ranges::count(LockedTabs_, tab->TabType()) > 0;
    // A tab in LockedTabs is locked even if its feature is unlocked.
    if (IsUnlocked(*tab) && !isForLater) continue;
    tab->ToggleTab(false);
    // Tabs in LockedTabs get an empty level text, as reaching a level would not open them.
    tab->ShowUnlockLevel(isForLater ? "" : Format(texts->Find("Runner_Level"), UnlockLevelOf(*tab)));
  }
}

void UI_NavigationBarModel::Reset() {
  onRunner_ = onGear_ = {};
  currentTab_ = ENavigationTab::Map;
}

void UI_NavigationBarModel::RefreshTabsInteractible() {
  for (const Ref<UI_NavigationBarTab>& tab : UINavigationBarView_->AllTabs()) tab->ToggleTab(true);
  // Must come before the marks, which depend on IsTabInteractible. In the reverse order a tab
  // locked here could keep a mark lit while it was briefly unlocked.
  LockTabs();
  UpdateCallsToAction();
}

std::string UI_NavigationBarModel::LockedMessage(const UI_NavigationBarTab& tab) const {
  // Checked first, as in LockTabs, so that the message fits the reason for the lock when both
  // apply.
  if (std::ranges::count(LockedTabs_, tab.TabType())) return texts->Find("Misc_ComingSoon");
  return AccountLevelService::LockedMessage(tab.UnlockKey());
}

static UIManager& Views() { return Services().Resolve<UIManager>(); }
static Task<> ShowQuests() {
  // The lesson is looked for once the switch has finished, so that the quests page is already
  // there.
  co_await Views().SwitchToPage(ViewId::DailyQuests);
  FTUE::FTUEManager::LookForLesson();
}

// Called directly, these shortcuts check no lock and leave currentTab_ and the marks alone; that
// is done in RequestedSwitchToTab.
void UI_NavigationBarModel::ToGearMenu() { Views().SwitchToPage(ViewId::GearMenu); }
void UI_NavigationBarModel::ToRunnerMenu() { Characters::CharacterSelectionFlow::Instance().GoToMainView(); }
void UI_NavigationBarModel::ToMapMenu() { Views().GoHome(); }
void UI_NavigationBarModel::ToStoreMenu() { Views().SwitchToPage(ViewId::ShopPopup); }
void UI_NavigationBarModel::ToDailyQuestsMenu() { ShowQuests(); }
void UI_NavigationBarModel::ToRunnerUpgrade() { Views().LoadView(ViewId::RunnerProgressionPopup); }

void UI_NavigationBarModel::RequestedSwitchToTab(const void*, UI_NavigationBarView::NavigationTabPressedArgs& args) {
  const auto* const hub = ExplorationController::Instance();
  // Once a run is starting, presses are dropped without a tooltip. Without a hub controller they
  // are handled as usual.
  if (hub && hub->IsStartingRun()) return;
  const UI_NavigationBarTab& tab = UINavigationBarView_->TabFromEnum(args.PressedButton);
  // Returns before currentTab_ changes, so a refused press neither counts as leaving a tab nor
  // dismisses a mark.
  if (!tab.IsInteractible()) return UINavigationBarView_->ShowToolTipOnTab(LockedMessage(tab), args.PressedButton);

  // The exchange stores the new tab and hands back the old one: a press on Map while on Gear sets
  // Map and dismisses Gear's mark. Pressing the tab that is already current dismisses its own mark
  // in the same way.
  DismissMarkOf(std::exchange(currentTab_, args.PressedButton));
  switch (args.PressedButton) {
    case ENavigationTab::Gear: return ToGearMenu();
    case ENavigationTab::Runner: return ToRunnerMenu();
    case ENavigationTab::Map: return ToMapMenu();
    case ENavigationTab::Shop: return ToStoreMenu();
    case ENavigationTab::Quests: return ToDailyQuestsMenu();
    case ENavigationTab::Undefined: break;
  }
  // Reached for Undefined, since the other cases return.
  throw NotImplemented("The bar has no screen for this tab");
}

}  // namespace Vantor::UI
