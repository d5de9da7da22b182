#pragma once
#include "framework/boot/game_lifetime.h"
#include "samples/older/map/exploration_map_hud.h"
#include "samples/older/map/older_explorer.h"

namespace Vantor::ExplorationMode {

// Follows a run over the older map. It hangs on the ApplicationLifetime, so that the result outlives the run's scene.
class RunOnOlderMap final : public Component {
 public:
  void Begin(std::shared_ptr<const GameBoard> board);
  const GameBoardExplorer& Explorer() const { return *explorer_; }

 private:
  std::unique_ptr<GameBoardExplorer> explorer_;
};

// The first version of the map, shown on today's board: all cells are open, landmarks lie on random cells, and a run
// moves from cell to cell by itself. Players never see it: ./play --sample older_map.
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
  Ref<UI::ExplorationMapHUD> HUD_;
  ExplorationSaveData saved_;
  std::shared_ptr<GameBoard> gameBoard_;
};

}  // namespace Vantor::ExplorationMode
