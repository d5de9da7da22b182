#pragma once
#include <vector>

#include "game/hub/navigation_bar.h"
#include "services/backend/inventory_system.h"

namespace Vantor::UI {

// The rules of the hub's navigation bar: which tabs are locked, which screen each one opens, and which are marked.
class UI_NavigationBarModel final : public Component {
 public:
  static void Describe(TypeBuilder<UI_NavigationBarModel>& type);
  static void Reset();  // called at each start of the game

  void RefreshTabsInteractible();  // to be called after a feature was unlocked

  static void ToGearMenu();
  static void BackGearFromFusion() { ToGearMenu(); }
  static void ToRunnerMenu();
  static void ToMapMenu();
  static void ToStoreMenu();
  static void ToDailyQuestsMenu();
  static void ToRunnerUpgrade();

  void OnStart() override;
  void OnEnable() override;

 private:
  // Once the player has left a marked tab, no bar marks it again before the next start of the game.
  struct Mark {
    bool WasShown, IsDismissed;
  };
  void ShowUnlessDismissed(ENavigationTab tab, bool needed, Mark& mark);
  static void DismissMarkOf(ENavigationTab tab);
  void RequestedSwitchToTab(const void* sender, UI_NavigationBarView::NavigationTabPressedArgs& args);
  void LockTabs();
  void UpdateCallsToAction();
  void ShowRunnerAttention();
  void OnInventoryChanged(InventorySystem&);
  void ShowGearAttention();
  void ShowShopAttention(bool needed);
  void ShowQuestsAttention(bool needed);
  bool IsUnlocked(const UI_NavigationBarTab& tab) const;
  std::string LockedMessage(const UI_NavigationBarTab& tab) const;

  Ref<UI_NavigationBarView> UINavigationBarView_;
  std::vector<ENavigationTab> LockedTabs_;  // locked at every level, with the message "coming soon"
  inline static constinit Mark onRunner_{}, onGear_{};
  inline static constinit ENavigationTab currentTab_ = ENavigationTab::Map;  // the one pressed last, on any screen
};

}  // namespace Vantor::UI
