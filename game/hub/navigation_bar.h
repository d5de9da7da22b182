#pragma once
#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/events/prioritized_event.h"
#include "game/account/account_level_service.h"

namespace Vantor::UI {

enum class ENavigationTab : std::uint8_t { Gear, Runner, Map, Shop, Quests, Undefined };
EnumNames<ENavigationTab> NamesOf(ENavigationTab);

// One tab of the hub's bar, as the player sees it.
class UI_NavigationBarTab final : public Component {
 public:
  static void Describe(TypeBuilder<UI_NavigationBarTab>& type);

  ENavigationTab TabType() const { return TabType_; }
  AccountLevel::FeatureUnlockKey UnlockKey() const { return UnlockKey_; }
  engine::Button& Button() const { return *ButtonComponent_; }

  bool IsInteractible() const { return interactable_; }
  void ToggleTab(bool interactable);
  void ToggleCallToAction(bool on);
  void ShowAsOpen(bool open);

 private:
  ENavigationTab TabType_ = ENavigationTab::Undefined;
  AccountLevel::FeatureUnlockKey UnlockKey_{};  // the feature of the account level that opens it; None: always open
  Ref<engine::Button> ButtonComponent_;
  Ref<SceneObject> ActiveTab_;  // what it looks like unlocked
  Ref<SceneObject> LockedTab_;  // and locked
  Ref<SceneObject> CallToAction_;  // says that something can be done there
  Ref<SceneObject> OpenTab_;  // lies behind the tab whose screen is open
  bool interactable_ = true;
};

// The bar at the bottom of the hub's screens: shows the tabs and passes on which one was pressed.
class UI_NavigationBarView final : public Component {
 public:
  static void Describe(TypeBuilder<UI_NavigationBarView>& type);

  const std::vector<Ref<UI_NavigationBarTab>>& AllTabs() const { return AllTabs_; }
  ENavigationTab ThisTab() const { return ThisTab_; }
  UI_NavigationBarTab& TabFromEnum(ENavigationTab tab) const;

  void SetTabInteractible(ENavigationTab tab, bool on) { TabFromEnum(tab).ToggleTab(on); }
  bool IsTabInteractible(ENavigationTab tab) const { return TabFromEnum(tab).IsInteractible(); }
  void SetTabCallToAction(ENavigationTab tab, bool on) { TabFromEnum(tab).ToggleCallToAction(on); }
  void ShowToolTipOnTab(std::string message, ENavigationTab tab);
  void TellOnTab(std::string message, ENavigationTab tab, bool isLocked = false);  // good news, without a sound

  struct NavigationTabPressedArgs {
    ENavigationTab PressedButton;
  };
  PrioritizedEvent<NavigationTabPressedArgs> RequestSwitchToTabEvent;

  void OnCreate() override;
  void OnDisable() override;
  void OnEnable() override;

 private:
  Routine ShowTooltip(Ref<RectTransform> tab);

  ENavigationTab ThisTab_ = ENavigationTab::Undefined;  // whose screen this bar stands on
  std::vector<Ref<UI_NavigationBarTab>> AllTabs_;
  Ref<SceneObject> Tooltip_;  // above the tab it speaks of
  Ref<Label> TooltipText_;
  Event<> OnRefused_;  // a locked tab was pressed
  RoutineHandle tooltip_;
};

}  // namespace Vantor::UI
