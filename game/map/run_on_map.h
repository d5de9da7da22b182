#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/map/game_board_explorer.h"
#include "game/task_of_run.h"

namespace Vantor::ExplorationScoutMode {

// Accompanies a run that began on the map until its end: tells the player the cell's objective, and stores the run's
// progress on the map.
class RunOnMap final : public Component {
 public:
  static void Describe(TypeBuilder<RunOnMap>&) {}

  void Begin(std::shared_ptr<GameBoard> board);
  void OnCoinPickUp(int coins);  // a coin from the road; no other coins of the run count for the map
  // Stores the progress in the save file, and destroys this component. Returns the cell that the run has completed
  // last, or else the current objective, if any is left.
  std::optional<TaskOfRun> Finish(int score, const std::string& runId);

  ExplorationScoutRunnerResults ResultsIfFinishedNow() const { return explorer_->ResultsIfCompletedNow(); }
  const IReadOnlyGameBoardExplorer* Explorer() const { return explorer_.get(); }

  // A line for the player, and the objective's progress from 0 to 1.
  Event<const std::string&, float> ObjectiveProgressed;
  // Raised when the run has completed its cell; passes the title for the run's result.
  Event<const std::string&> CellCompleted;
  // Raised when the run has moved on to a cell with another road.
  Event<TrackOrchestratorConfiguration&> RoadChanged;

 private:
  void OnDistanceChanged(float metres);
  void ShowObjective();
  void TakeRoadOfCell();

  std::unique_ptr<GameBoardExplorer> explorer_;
  const LandmarkObjectives* shown_ = nullptr;  // the objective that the player was told last
  AssetLink<TrackOrchestratorConfiguration> road_;
  std::optional<TaskOfRun> reached_;  // the cell that this run has completed last
  float doneBefore_ = 0;  // progress of shown_ when it was announced
};

}  // namespace Vantor::ExplorationScoutMode
