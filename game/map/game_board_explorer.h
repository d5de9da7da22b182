#pragma once
#include "game/hub/black_board.h"
#include "game/map/explorer_settings.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationScoutMode {

// The part of GameBoardExplorer that a run's display needs.
class IReadOnlyGameBoardExplorer {
 public:
  virtual ~IReadOnlyGameBoardExplorer() = default;
  virtual bool RunningOnLandmark() const = 0;
  virtual bool RunningOnGrandVorhold() const = 0;
  virtual const LandmarkObjectives* CurrentObjective() const = 0;  // null if the cell is complete
  // Progress of the current objective: the sum of all runs, or that of this run if one run has to complete it.
  virtual float ObjectiveProgress() const = 0;
  virtual float CellCompletionAmount() const = 0;  // points that the run has earned since it came to the current cell
  // Of the cell's first objective: what it asks for, and what former runs have done for it.
  virtual float CellCompletionCriteria() const = 0;
  virtual float CellProgressAmount() const = 0;
  virtual Colour CellColor() const = 0;
  virtual const std::string& CellTitle() const = 0;
  virtual const GameBoard& Board() const = 0;
  virtual int LandmarksScoutedCount() const = 0;  // open landmarks that are not complete
};

// Tracks one run over the map: counts progress on the current cell, and moves on to the next cell when it is complete.
class GameBoardExplorer final : public IReadOnlyGameBoardExplorer {
 public:
  struct MoveResults {
    // The cell that this step completed; the explorer is already on the next one.
    const GameBoardCell* Completed = nullptr;
    bool ShouldEndRun = false;
    bool MovedToNewCell = false;
  };

  GameBoardExplorer(std::shared_ptr<GameBoard> gameBoard, const ScoutGameBoardExplorerSettings& gameBoardSettings);

  MoveResults UpdateProgress(float totalDistanceRan);  // metres since the start of the run
  void CoinsAmountChange(int coins);  // one coin for the map, whatever it is worth
  void EnemiesAmountChange();
  void CompleteRun();  // called once at the end of the run

  // The run's progress on each cell, in order. Includes the last cell only after CompleteRun.
  const std::vector<ExplorationScoutRunnerResults::ProgressAtSelection>& GetAllCellProgress() const { return cells_; }
  ExplorationScoutRunnerResults ResultsIfCompletedNow() const;
  const std::vector<GameBoardSelection>& ScoutedCells() const { return scouted_; }
  const GameBoardSelection& CurrentSelection() const { return here_; }
  float CurrentRunPointsEarned() const { return points_; }
  float DistanceMetricMultiplier() const { return distance_->Value(); }
  bool GrandVorholdCompleted() const { return board_->IsComplete(); }
  ModifiableOperations& ProgressMultipliers() { return multipliers_; }

  bool RunningOnLandmark() const override { return Cell().HasLandmark; }
  bool RunningOnGrandVorhold() const override { return Cell().IsGrandVorhold; }
  const LandmarkObjectives* CurrentObjective() const override;
  float ObjectiveProgress() const override;
  float CellCompletionAmount() const override { return points_ - pointsBeforeCell_; }
  float CellCompletionCriteria() const override;
  float CellProgressAmount() const override;
  Colour CellColor() const override { return Cell().CellColor; }
  const std::string& CellTitle() const override { return Cell().CellTitle; }
  const AssetLink<TrackOrchestratorConfiguration>& CellRoad() const { return Cell().OrchestratorConfiguration; }
  const GameBoard& Board() const override { return *board_; }
  int LandmarksScoutedCount() const override;

  static Coordinates CellOffsetFromDirection(MoveDirection moveDirection);
  static MoveDirection DirectionFromCellOffset(Coordinates moveCoordinates);  // None unless the offset is a single step

 private:
  using Kind = LandmarkObjectives::ObjectiveEnum;
  const GameBoardCell& Cell() const { return std::as_const(*board_).GetCellForSelection(here_); }
  CellProgress Progress() const { return CellProgress::Combine(Cell().Progress, onCell_); }
  CellProgress OnCellAtEndOfRun() const;
  void StoreCellProgress();

  std::shared_ptr<GameBoard> board_;
  ModifiableOperations multipliers_;
  std::shared_ptr<const ReadOnlyOperationTarget<float>> global_, player_, distance_;
  GameBoardSelection here_;
  CellProgress onCell_;  // progress of this run since it entered the current cell
  float lastDistance_ = 0, points_ = 0, pointsBeforeCell_ = 0;
  std::vector<ExplorationScoutRunnerResults::ProgressAtSelection> cells_;
  std::vector<GameBoardSelection> scouted_;
};

}  // namespace Vantor::ExplorationScoutMode
