#pragma once
#include "framework/boot/game_lifetime.h"
#include "samples/older/map/exploration_map_hud.h"
#include "samples/older/map/older_explorer.h"

namespace Vantor::ExplorationMode {

// Counts a run over the older map, from scene to scene.
class RunOnOlderMap final : public Component {
 public:
  void Begin(std::shared_ptr<const GameBoard> board);
  const GameBoardExplorer& Explorer() const { return *explorer_; }

 private:
  std::unique_ptr<GameBoardExplorer> explorer_;
};

// The map as it was at first, with today's board: all cells are open, landmarks lie where chance has put them, and a
// run wanders on by itself. No player comes here; see ./play --sample older_map.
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

  Ref<GameBoardConfiguration> GameBoardConfiguration_;  // of each region, but for the places of its landmarks
  Ref<UI::ExplorationMapHUD> HUD_;
  ExplorationSaveData saved_;
  std::shared_ptr<GameBoard> gameBoard_;
};

}  // namespace Vantor::ExplorationMode
