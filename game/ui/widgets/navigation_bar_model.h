#pragma once
#include <vector>

#include "game/ui/widgets/navigation_bar.h"

namespace Vantor::UI {

// Knows which features the player's account level has opened. A service; without one, everything is open.
class IFeatureUnlocks {
 public:
  virtual ~IFeatureUnlocks() = default;
  virtual bool IsFeatureUnlocked(std::string_view unlockKey) const = 0;
  virtual int GetUnlockLevel(std::string_view unlockKey) const = 0;
};

// The rules of the hub's bar: which tabs are locked and what each one opens.
class NavigationBarModel final : public Component {
 public:
  static void Describe(TypeBuilder<NavigationBarModel>& type);

  void RefreshTabsInteractible();  // after something was unlocked

  void OnStart() override;
  void OnEnable() override { LockTabs(); }

 private:
  void RequestedSwitchToTab(const void* sender, NavigationBarView::NavigationTabPressedArgs& args);
  void LockTabs();
  bool IsUnlocked(const NavigationBarTab& tab) const;
  std::string LockedMessage(const NavigationBarTab& tab) const;

  Ref<NavigationBarView> NavigationBarView_;
  std::vector<NavigationTab> LockedTabs_;  // locked whatever the player's level: shown as coming soon
};

}  // namespace Vantor::UI
