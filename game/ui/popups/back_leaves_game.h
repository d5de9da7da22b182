#pragma once
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::UI {

// The back key asks whether to leave the game: for a screen that nothing lies behind.
class BackLeavesGame final : public Component {
 public:
  static void Describe(TypeBuilder<BackLeavesGame>&) {}
  void OnEnable() override;
  void OnDisable() override;

 private:
  void HandleBack();
  Routine Ask();

  Ref<Menu> screen_;  // that it belongs to
  RoutineHandle asking_;
};

}  // namespace Vantor::UI
