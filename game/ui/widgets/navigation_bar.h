#pragma once
#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/utilities/events/prioritized_event.h"
#include "game/names.h"

namespace Vantor::UI {

enum class NavigationTab : std::uint8_t { Gear, Runner, Map, Shop, Quests, Undefined };
EnumNames<NavigationTab> NamesOf(NavigationTab);

// One tab of the hub's bar, as the player sees it.
class NavigationBarTab final : public Component {
 public:
  static void Describe(TypeBuilder<NavigationBarTab>& type);

  NavigationTab TabType() const { return TabType_; }
  const std::string& UnlockKey() const { return UnlockKey_; }
  engine::Button& Button() const { return *ButtonComponent_; }

  bool IsInteractible() const { return interactable_; }
  void ToggleTab(bool interactable);
  void ToggleCallToAction(bool on);
  void ShowAsOpen(bool open);

 private:
  NavigationTab TabType_ = NavigationTab::Undefined;
  std::string UnlockKey_;              // of the account level's feature that opens it; empty: always open
  Ref<engine::Button> ButtonComponent_;
  Ref<SceneObject> ActiveTab_;         // what it looks like unlocked
  Ref<SceneObject> LockedTab_;         // and locked
  Ref<SceneObject> CallToAction_;      // says that something can be done there
  Ref<SceneObject> OpenTab_;           // lies behind the tab whose screen is open
  bool interactable_ = true;
};

// The bar at the bottom of the hub's screens: shows the tabs and passes on which one was pressed.
class NavigationBarView final : public Component {
 public:
  static void Describe(TypeBuilder<NavigationBarView>& type);

  const std::vector<Ref<NavigationBarTab>>& AllTabs() const { return AllTabs_; }
  NavigationBarTab& TabFromEnum(NavigationTab tab) const;

  void SetTabInteractible(NavigationTab tab, bool on) { TabFromEnum(tab).ToggleTab(on); }
  bool IsTabInteractible(NavigationTab tab) const { return TabFromEnum(tab).IsInteractible(); }
  void SetTabCallToAction(NavigationTab tab, bool on) { TabFromEnum(tab).ToggleCallToAction(on); }
  void ShowToolTipOnTab(std::string message, NavigationTab tab);

  struct NavigationTabPressedArgs {
    NavigationTab PressedButton;
  };
  PrioritizedEvent<NavigationTabPressedArgs> RequestSwitchToTabEvent;

  void OnCreate() override;
  void OnEnable() override;

 private:
  Routine ShowTooltip(Ref<RectTransform> tab);

  NavigationTab ThisTab_ = NavigationTab::Undefined;  // whose screen this bar stands on
  std::vector<Ref<NavigationBarTab>> AllTabs_;
  Ref<SceneObject> Tooltip_;   // above the tab it speaks of
  Ref<Label> TooltipText_;
  RoutineHandle tooltip_;
};

}  // namespace Vantor::UI
