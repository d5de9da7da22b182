#pragma once
#include "framework/boot/game_lifetime.h"
#include "samples/older/map/exploration_map_hud.h"
#include "samples/older/map/exploration_mode_camera.h"
#include "samples/older/map/older_explorer.h"

namespace Vantor::ExplorationMode {

// Follows the next run over the older map, and stores its progress in the save file. It is a part of the
// ApplicationLifetime, because the run's scene knows nothing of the older map.
class RunOnOlderMap final : public Component {
 public:
  void OnStart() override { StartRoutine(Follow()); }

 private:
  Routine Follow();
};

// The first version of the map: all cells are open, landmarks lie on random cells, and a run moves from cell to cell by
// itself. Players never see it: ./play --sample older_map.
class ExplorationModeGameLifetime final : public GameLifetime {
 public:
  static void Describe(TypeBuilder<ExplorationModeGameLifetime>& type);

 protected:
  Routine RunSetup() override;
  void UpdateRunning() override {}
  void UpdateEnding() override {}

 private:
  void ApplyRunnerResultsToSave();
  std::shared_ptr<GameBoard> RegenerateRegionForUser();
  void LoadSaveDataIntoBoard();
  void HandlePlayButton(const std::string& sceneName);

  Ref<GameBoardConfiguration> GameBoardConfiguration_;  // the board of every region, before landmarks are placed
  Ref<GameBoardView> BoardView_;
  Ref<ExplorationModeCamera> Camera_;
  Ref<UI::ExplorationMapHUD> HUD_;
  std::shared_ptr<GameBoard> gameBoard_;
  std::optional<GameBoardController> controller_;
};

}  // namespace Vantor::ExplorationMode
