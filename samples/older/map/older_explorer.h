#pragma once
#include "game/map/game_board.h"
#include "samples/older/map/exploration_save_data.h"

namespace Vantor::ExplorationMode {

// Follows one run over the older map, which has no ways: when a cell is done, the run goes on with another one by
// itself. First come those that earlier runs have begun, then neighbours, then any.
class GameBoardExplorer {
 public:
  struct MoveResults {
    bool LandmarkFound = false;  // on the cell that was done just now
    bool ShouldEndRun = false;  // the goal is reached
  };
  explicit GameBoardExplorer(std::shared_ptr<const GameBoard> gameBoard);

  MoveResults MoveOrEndRun(float metersRan);  // since the run began
  const GameBoardSelection& CurrentSelection() const { return selection_; }
  std::vector<ProgressAtSelection> GetAllCellProgress() const;  // in order; the cell that it is on comes last

 private:
  void MoveToNewCell();
  const ExplorationScoutMode::GameBoardCell& Cell() const { return board_->GetCellForSelection(selection_); }

  std::shared_ptr<const GameBoard> board_;
  GameBoardSelection selection_;
  std::vector<ProgressAtSelection> completed_;
  float start_ = 0, distance_ = 0;  // metres of the run when it came to this cell, and now
  bool stays_;  // it began on a finished cell, or nothing is left
};

// Metres as the board of today counts them.
ExplorationScoutMode::CellProgress OnBoard(const CellProgress& progress);

}  // namespace Vantor::ExplorationMode
