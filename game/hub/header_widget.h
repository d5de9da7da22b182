#pragma once
#include "engine/ui/button.h"
#include "game/names.h"

namespace Vantor::Hub {

// Leads from the player's level to its gifts. Whoever is new has none yet and does not see it.
class HeaderWidget final : public Component {
 public:
  static void Describe(TypeBuilder<HeaderWidget>& type);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnAccountLevelClicked();
  void ShowLevel();

  Ref<Button> AccountLevelButton_;
  Ref<SceneObject> CallToAction_;  // a talent can be learnt
};

}  // namespace Vantor::Hub
