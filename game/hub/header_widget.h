#pragma once
#include "engine/ui/button.h"
#include "game/names.h"

namespace Vantor::Hub {

// The button with the player's level. Opens the rewards of levels. A new player has none yet, and cannot press it.
class HeaderWidget final : public Component {
 public:
  static void Describe(TypeBuilder<HeaderWidget>& type);
  void OnCreate() override;
  void OnEnable() override { ShowLevel(); }

 private:
  void OnAccountLevelClicked();
  void ShowLevel();

  Ref<Button> AccountLevelButton_;
  Ref<SceneObject> CallToAction_;  // shown while a talent can be learnt
};

}  // namespace Vantor::Hub
