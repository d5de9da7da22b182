#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::Hub {

// The player's level, and the way to its gifts. Whoever is new has none yet and does not see it.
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
  Ref<Label> Level_;
  Ref<Image> Progress_;  // to the next one
};

}  // namespace Vantor::Hub
