#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/hub/main_hub_view.h"

namespace Vantor {

// Brings the map scene to life: opens the hub's screen.
class ExplorationScoutModeGameLifetime final : public GameLifetime {
 public:
  void SetupHubUI();  // unless it is open

 protected:
  Routine RunSetup() override;
  void UpdateRunning() override {}
  void UpdateEnding() override {}

 private:
  Ref<Hub::MainHubUIView> hud_;
};

}  // namespace Vantor
