#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/hub/main_hub_view.h"

namespace Vantor {

// Starts the map's scene and opens the hub's screen.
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
