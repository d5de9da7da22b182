/*
 * Follows the distance of a run and divides it among the cells it passes. MoveOrEndRun measures
 * the metres since the current cell was entered; when they complete the cell, it either asks for
 * the end of the run or records the cell and lets MoveToNewCell choose the next. The board itself
 * is never changed: progress is collected here and handed out by GetAllCellProgress.
 */
#include "samples/older/map/older_explorer.h"

#include <algorithm>

namespace Vantor::ExplorationMode {

ExplorationScoutMode::CellProgress OnBoard(const CellProgress& progress) {
  return {.TotalPointsAccrued = progress.TotalMetersRan, .MaxPointsInOneRun = progress.MaxMetersRanInOneRun};
}

// Cell() reads board_ and selection_, so both must stay declared before stays_.
GameBoardExplorer::GameBoardExplorer(std::shared_ptr<const GameBoard> gameBoard, IRandomNumberGenerator& random)
    : board_(std::move(gameBoard)), random_(random), selection_(board_->Selection), stays_(Cell().IsCompleted()) {}

std::vector<ProgressAtSelection> GameBoardExplorer::GetAllCellProgress() const {
  std::vector<ProgressAtSelection> all = completed_;
  // The run crosses a cell in one piece, so the total and the best attempt are the same number.
  all.push_back({selection_, {distance_ - start_, distance_ - start_}});
  return all;
}

GameBoardExplorer::MoveResults GameBoardExplorer::MoveOrEndRun(float metersRan) {
  using ExplorationScoutMode::CellCompletionStatus;
  distance_ = metersRan;
  // If the cell was entered at 300 metres and the run is now at 450, 150 metres count for it.
  const float here = distance_ - start_;
  // Taken before MoveToNewCell changes the selection, so the result below still speaks of the
  // completed cell.
  const auto& cell = Cell();
  if (stays_ || cell.GetPredictedCompletionStatus(OnBoard({here, here})) != CellCompletionStatus::Completed) return {};
  goalIsDone_ = cell.IsGrandVorhold;
  if (cell.EndRunOnCompletion) return {cell.HasLandmark, true};
  // Has to come before MoveToNewCell, which resets start_ and uses this list to leave out cells
  // that the run has completed.
  completed_ = GetAllCellProgress();
  MoveToNewCell();
  return {cell.HasLandmark, false};
}

void GameBoardExplorer::MoveToNewCell() {
  start_ = distance_;
  std::vector<Coordinates> preferred, others;
  Coordinates furthest;
  float most = 0;
  for (const auto& [place, cell] : board_->Grid) {
    const auto isHere = [place](const ProgressAtSelection& done) {
      return Coordinates(done.Selection.Coordinates) == place;
    };
    if (cell.IsCompleted() || std::ranges::any_of(completed_, isHere)) continue;
    const Coordinates step = place - selection_.Coordinates;
    // Diagonal cells are neighbours too: from (2, 2), place (3, 1) is one and (4, 2) is not.
    const bool isNeighbour = std::abs(step.X) <= 1 && std::abs(step.Z) <= 1;
    (isNeighbour ? preferred : others).push_back(place);
    // Cells without progress never pass, and of two equal ones the first stays chosen. With 80 and
    // 120 metres on two open cells the run goes to the second, however far away it lies.
    if (cell.Progress.TotalPointsAccrued <= most) continue;
    most = cell.Progress.TotalPointsAccrued;
    furthest = place;
  }
  stays_ = preferred.empty() && others.empty();
  if (stays_) return;
  selection_.Coordinates =
      most > 0 ? furthest : RandomUtilities::GetRandomItem(preferred.empty() ? others : preferred, random_);
}

}  // namespace Vantor::ExplorationMode
