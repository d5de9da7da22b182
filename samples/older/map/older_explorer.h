#pragma once
#include "framework/random/random_utilities.h"
#include "game/account/records/exploration_save_data.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationMode {

using ExplorationScoutMode::BoardPlace, ExplorationScoutMode::GameBoard, ExplorationScoutMode::GameBoardConfiguration;
using ProgressAtSelection = ExplorationRunnerResults::ProgressAtSelection;

// Follows one run over the older map. When a cell is completed, the run goes on with another one: the one on which
// earlier runs came furthest, else a random neighbour, else any.
class GameBoardExplorer {
 public:
  struct MoveResults {
    bool LandmarkFound = false;  // the cell that was just completed has a landmark
    bool ShouldEndRun = false;  // the cell that was just completed ends the run
  };
  // `random` chooses among cells that are equally good.
  explicit GameBoardExplorer(std::shared_ptr<const GameBoard> gameBoard,
                             IRandomNumberGenerator& random = *RandomUtilities::sharedRandomNumberGenerator);

  MoveResults MoveOrEndRun(float metersRan);  // `metersRan`: metres since the run began
  const GameBoardSelection& CurrentSelection() const { return selection_; }
  bool GrandVorholdCompleted() const { return goalIsDone_; }  // by this run
  std::vector<ProgressAtSelection> GetAllCellProgress() const;  // in the order of the run; the current cell comes last

 private:
  void MoveToNewCell();
  const ExplorationScoutMode::GameBoardCell& Cell() const { return board_->GetCellForSelection(selection_); }

  std::shared_ptr<const GameBoard> board_;
  IRandomNumberGenerator& random_;
  GameBoardSelection selection_;
  std::vector<ProgressAtSelection> completed_;
  float start_ = 0, distance_ = 0;  // metres of the run when it came to the current cell, and now
  bool goalIsDone_ = false;
  bool stays_;  // the run began on a completed cell, or all cells are completed: it stays where it is
};

// Progress in metres as progress in points, which today's board counts.
ExplorationScoutMode::CellProgress OnBoard(const CellProgress& progress);

}  // namespace Vantor::ExplorationMode
