#pragma once
#include "game/hub/black_board.h"
#include "game/map/explorer_settings.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationScoutMode {

// What a run's display may ask.
class IReadOnlyGameBoardExplorer {
 public:
  virtual ~IReadOnlyGameBoardExplorer() = default;
  virtual bool RunningOnLandmark() const = 0;
  virtual bool RunningOnGrandVorhold() const = 0;
  virtual const LandmarkObjectives* CurrentObjective() const = 0;  // null when the cell asks for nothing more
  virtual float CellCompletionAmount() const = 0;  // of that, all runs together unless one has to do it
  virtual Colour CellColor() const = 0;
  virtual const std::string& CellTitle() const = 0;
};

// Follows one run over the map: counts what the cell underfoot asks for, and leads on to the next one once it is done.
class GameBoardExplorer final : public IReadOnlyGameBoardExplorer {
 public:
  struct MoveResults {
    const GameBoardCell* Completed = nullptr;  // by this step; the explorer has moved on
    bool ShouldEndRun = false;
    bool MovedToNewCell = false;
  };

  GameBoardExplorer(std::shared_ptr<GameBoard> gameBoard, const ScoutGameBoardExplorerSettings& gameBoardSettings);

  MoveResults UpdateProgress(float totalDistanceRan);  // metres since the run began
  void CoinsAmountChange(int coins);
  void EnemiesAmountChange();
  void CompleteRun();  // once, at its end

  // Each cell that the run has brought something, in order; after the run the last one, too.
  const std::vector<ExplorationScoutRunnerResults::ProgressAtSelection>& GetAllCellProgress() const { return cells_; }
  const std::vector<GameBoardSelection>& ScoutedCells() const { return scouted_; }
  float CurrentRunPointsEarned() const { return points_; }
  bool GrandVorholdCompleted() const { return board_->IsComplete(); }
  ModifiableOperations& ProgressMultipliers() { return multipliers_; }

  bool RunningOnLandmark() const override { return Cell().HasLandmark; }
  bool RunningOnGrandVorhold() const override { return Cell().IsGrandVorhold; }
  const LandmarkObjectives* CurrentObjective() const override;
  float CellCompletionAmount() const override;
  Colour CellColor() const override { return Cell().CellColor; }
  const std::string& CellTitle() const override { return Cell().CellTitle; }

  static Coordinates CellOffsetFromDirection(MoveDirection moveDirection);
  static MoveDirection DirectionFromCellOffset(Coordinates moveCoordinates);  // None unless it is one step

 private:
  using Kind = LandmarkObjectives::ObjectiveEnum;
  const GameBoardCell& Cell() const { return std::as_const(*board_).GetCellForSelection(here_); }
  CellProgress Progress() const { return CellProgress::Combine(Cell().Progress, onCell_); }
  void StoreCellProgress();

  std::shared_ptr<GameBoard> board_;
  ModifiableOperations multipliers_;
  std::shared_ptr<const ReadOnlyOperationTarget<float>> global_, player_, distance_;
  GameBoardSelection here_;
  CellProgress onCell_;  // by this run, since it came there
  float lastDistance_ = 0, points_ = 0;
  std::vector<ExplorationScoutRunnerResults::ProgressAtSelection> cells_;
  std::vector<GameBoardSelection> scouted_;
};

}  // namespace Vantor::ExplorationScoutMode
