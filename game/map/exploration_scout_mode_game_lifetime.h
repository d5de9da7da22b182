#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/hub/main_hub_view.h"

namespace Vantor {

// The hub's scene from its start to its end: opens the hub's screen, and starts runs from the map's selected cell.
class ExplorationScoutModeGameLifetime final : public GameLifetime {
 public:
  static void Describe(TypeBuilder<ExplorationScoutModeGameLifetime>& type);

  void SetupHubUI();  // does nothing if the screen is open

  // Start a run on the selected cell. `configuration` replaces the cell's own.
  void HandlePlayClicked() { HandlePlayButton(nullptr); }
  void HandlePlayButton(const Ref<TrackSystemConfiguration>& configuration);  // null: the cell's own
  // The same in the scene RunnerExperimental, with the road of `configuration`.
  void HandlePlayExperimentalButtonClicked(const Ref<TrackSystemConfiguration>& configuration);

  void CloseOpenPopups();
  void ToAreaSelect();  // opens the choice of lands in place of the hub's screen

 protected:
  Routine RunSetup() override;
  void UpdateRunning() override {}
  void UpdateEnding() override {}
  Routine EnterEnding() override;

 private:
  Ref<Hub::MainHubUIView> hud_;
};

}  // namespace Vantor
