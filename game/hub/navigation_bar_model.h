#pragma once
#include <vector>

#include "game/account/player/vnt_player_data.h"
#include "game/hub/navigation_bar.h"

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
  // Remembers the player's last visit to a tab. The tab is not marked again for the same things in this session, only
  // for more of them.
  struct Visit {
    Ref<const VNTPlayerData> By;
    Ref<const UI_NavigationBarModel> Bar;  // the bar of the visited screen
    std::size_t Things;  // number of things that waited at that time
  };
  void ShowUnlessSeen(ENavigationTab tab, std::size_t things, Visit& visit);
  void RequestedSwitchToTab(const void* sender, UI_NavigationBarView::NavigationTabPressedArgs& args);
  void LockTabs();
  void UpdateCallsToAction();
  void ShowRunnerAttention();
  void ShowGearAttention(InventorySystem&);
  void ShowShopAttention(bool needed);
  void ShowQuestsAttention(bool needed);
  bool IsUnlocked(const UI_NavigationBarTab& tab) const;
  std::string LockedMessage(const UI_NavigationBarTab& tab) const;

  Ref<UI_NavigationBarView> UINavigationBarView_;
  std::vector<ENavigationTab> LockedTabs_;  // locked at every level, with the message "coming soon"
  inline static constinit Visit toRunner_{}, toGear_{};
};

}  // namespace Vantor::UI
