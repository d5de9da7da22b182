#pragma once
#include <vector>

#include "game/hub/navigation_bar.h"
#include "game/hub/seen_things.h"

namespace Vantor::UI {

// The rules of the hub's navigation bar: which tabs are locked, which screen each one opens, and which are marked.
class UI_NavigationBarModel final : public Component {
 public:
  static void Describe(TypeBuilder<UI_NavigationBarModel>& type);

  void RefreshTabsInteractible();  // to be called after a feature was unlocked

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Visit {  // the player's last visit to a tab
    Hub::SeenThings Seen;
    Ref<const UI_NavigationBarModel> Bar;  // the bar of the visited screen
  };
  void ShowUnlessSeen(ENavigationTab tab, std::size_t things, Visit& visit);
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
  inline static constinit Visit toRunner_{}, toGear_{};
};

}  // namespace Vantor::UI
