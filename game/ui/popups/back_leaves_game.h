#pragma once
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::UI {

// For the lowest screen: the back key asks whether to quit the game.
class BackLeavesGame final : public Component {
 public:
  static void Describe(TypeBuilder<BackLeavesGame>&) {}
  void OnCreate() override;

 private:
  void HandleBack();
  Routine Ask();

  Ref<Menu> screen_;  // the screen that this component is on
  RoutineHandle asking_;
};

}  // namespace Vantor::UI
