#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::Expo {

// Tells a visitor of the fair how far he has come.
class FinishRunPopup final : public Menu {
 public:
  static void Describe(TypeBuilder<FinishRunPopup>& type);
  void OnCreate() override;

  void Initialize(float score, float distance);
  Event<> FinishRunClosed;  // raised by both buttons

 private:
  Ref<Button> CloseButton_, FinishButton_;
  Ref<Label> ScoreText_, DistanceText_;
};

}  // namespace Vantor::Expo
