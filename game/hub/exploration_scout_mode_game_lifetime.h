#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/hub/main_hub_view.h"

namespace Vantor {

// Opens the hub's screen when the hub's scene starts.
class ExplorationScoutModeGameLifetime final : public GameLifetime {
 public:
  void SetupHubUI();  // does nothing if the screen is open

 protected:
  Routine RunSetup() override;
  void UpdateRunning() override {}
  void UpdateEnding() override {}

 private:
  Ref<Hub::MainHubUIView> hud_;
};

}  // namespace Vantor
