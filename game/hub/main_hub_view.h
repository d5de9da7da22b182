#pragma once
#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Hub {

// The screen over the runner who waits on the road.
class MainHubUIView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<MainHubUIView>& type);

  Event<> ExploreButtonClicked;  // the player wants to run
  void ToggleExploreButton(bool isOn) { RunButton_->SetInteractable(isOn); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnExploreButtonClicked();
  void OpenOptions();
  void SayComingSoon(std::string text);  // for buttons whose screens do not exist yet
  void HandleShowStarted() override;

  Ref<Button> RunButton_;
};

}  // namespace Vantor::Hub
