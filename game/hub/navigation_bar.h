#pragma once
#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/events/prioritized_event.h"
#include "game/account/account_level_service.h"

namespace Vantor::UI {

class UI_Tooltip;

enum class ENavigationTab : std::uint8_t { Gear, Runner, Map, Shop, Quests, Undefined };
EnumNames<ENavigationTab> NamesOf(ENavigationTab);

// One tab of the hub's navigation bar.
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
  void ShowUnlockLevel(const std::string& level) { UnlockLevel_->SetText(level); }
  void PlaySwitchToAnimation() {}

 private:
  ENavigationTab TabType_ = ENavigationTab::Undefined;
  AccountLevel::FeatureUnlockKey UnlockKey_{};  // the tab is locked until this feature is unlocked; None: never locked
  Ref<engine::Button> ButtonComponent_;
  Ref<SceneObject> ActiveTab_;  // shown while the tab is unlocked
  Ref<SceneObject> LockedTab_;  // shown while the tab is locked
  Ref<Label> UnlockLevel_;  // part of LockedTab
  Ref<SceneObject> CallToAction_;  // marks a tab whose screen offers something to do
  Ref<SceneObject> OpenTab_;  // highlight behind the tab whose screen is open
  bool interactable_ = true;
};

// The bar at the bottom of the hub's screens. Shows the tabs and reports which one was pressed.
class UI_NavigationBarView final : public Component {
 public:
  static void Describe(TypeBuilder<UI_NavigationBarView>& type);

  const std::vector<Ref<UI_NavigationBarTab>>& AllTabs() const { return AllTabs_; }
  ENavigationTab ThisTab() const { return ThisTab_; }
  UI_NavigationBarTab& TabFromEnum(ENavigationTab tab) const;

  void SetTabInteractible(ENavigationTab tab, bool on) { TabFromEnum(tab).ToggleTab(on); }
  bool IsTabInteractible(ENavigationTab tab) const { return TabFromEnum(tab).IsInteractible(); }
  void SetTabCallToAction(ENavigationTab tab, bool on) { TabFromEnum(tab).ToggleCallToAction(on); }
  void ShowToolTipOnTab(const std::string& message, ENavigationTab tab);  // shows no empty message
  void ShowNews(const std::string& news);  // at home, above the large button in the middle
  bool IsShowingNews() const;

  struct NavigationTabPressedArgs {
    ENavigationTab PressedButton;
  };
  PrioritizedEvent<NavigationTabPressedArgs> RequestSwitchToTabEvent;
  void SendRequestSwitchToTabEvent(ENavigationTab tab);
  void ProcessTabClick(ENavigationTab tab) { SendRequestSwitchToTabEvent(tab); }
  void OnSwitchedToTab(ENavigationTab) {}
  void SwitchToTab(ENavigationTab tab, bool /*playEffect*/) const { TabFromEnum(tab); }  // only checks that it exists

  void OnCreate() override;
  void OnDisable() override;
  void OnEnable() override;

 private:
  Routine TellNews();

  ENavigationTab ThisTab_ = ENavigationTab::Undefined;  // the tab whose screen contains this bar
  std::vector<Ref<UI_NavigationBarTab>> AllTabs_;
  Ref<UI_Tooltip> Tooltip_;  // says why a tab is locked
  Ref<SceneObject> News_;
  Ref<Label> NewsText_;
  Event<> OnRefused_;  // called when a locked tab is pressed
  RoutineHandle telling_;
};

}  // namespace Vantor::UI
