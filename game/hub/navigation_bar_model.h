#pragma once
#include <vector>

#include "game/account/player/vnt_player_data.h"
#include "game/hub/navigation_bar.h"

namespace Vantor::UI {

// The rules of the hub's bar: which tabs are locked, what each one opens, and where something waits.
class UI_NavigationBarModel final : public Component {
 public:
  static void Describe(TypeBuilder<UI_NavigationBarModel>& type);

  void RefreshTabsInteractible();  // after something was unlocked

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  // Whoever was there while something waited is not told again in this game, unless there is more of it.
  struct Visit {
    Ref<const VNTPlayerData> By;
    Ref<const UI_NavigationBarModel> Bar;  // that he saw it in
    std::size_t Things;  // that there were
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
  std::vector<ENavigationTab> LockedTabs_;  // locked whatever the player's level: shown as coming soon
  inline static constinit Visit toRunner_{}, toGear_{};
};

}  // namespace Vantor::UI
