/*
 * Counts what a run achieves on its current cell and carries the run across the board.
 * UpdateProgress turns distance into points and gathers them in onCell_ beside coins and enemies.
 * On completion it hands them to the board, which may open further cells, and then moves here_ on.
 * Coins and enemies are merely counted when they come in; the next UpdateProgress finds out
 * whether they completed the cell. CompleteRun stores what is left on the last cell.
 */
#include "game/map/game_board_explorer.h"

namespace Vantor::ExplorationScoutMode {

// Members are initialised in the order of their declaration: the targets come from multipliers_,
// and here_ has to read board_, as gameBoard has been moved from by then.
GameBoardExplorer::GameBoardExplorer(std::shared_ptr<GameBoard> gameBoard,
                                     const ScoutGameBoardExplorerSettings& gameBoardSettings)
    : board_(std::move(gameBoard)),
      multipliers_(gameBoardSettings),
      global_(multipliers_.GenerateOperationTarget(gameBoardSettings.StartingGlobalMultiplier)),
      player_(multipliers_.GenerateOperationTarget(gameBoardSettings.StartingPlayerMultiplier)),
      distance_(multipliers_.GenerateOperationTarget(gameBoardSettings.StartingDistanceMetricMultiplier)),
      here_(board_->Selection) {}

// ---- counting ----

GameBoardExplorer::MoveResults GameBoardExplorer::UpdateProgress(float totalDistanceRan) {
  // The caller passes a running total, so a rise from 100 to 120 gives 20 metres; with multipliers
  // of 2, 1 and 1.5 these earn 60 points.
  const float metres = totalDistanceRan - std::exchange(lastDistance_, totalDistanceRan);
  const float points = global_->Value() * player_->Value() * distance_->Value() * metres;
  points_ += points;
  if (Cell().CompletionCriteria.AsksFor(Kind::Meters, Progress())) {
    onCell_.TotalPointsAccrued += points;
    onCell_.MaxPointsInOneRun += points;
  }
  if (Cell().GetPredictedCompletionStatus(onCell_) != CellCompletionStatus::Completed) return {};

  const bool wasDone = Cell().IsCompleted();  // on a completed cell the run only moves on to the next one
  // With nowhere to go the run stays here. Without this return pointsBeforeCell_ would be reset at
  // each step, and CellCompletionAmount would stay at 0.
  if (wasDone && board_->FindNext(here_) == here_) return {};
  // Filled before the progress is stored and here_ moves, because Cell() follows here_ and
  // IsCompleted() follows the board.
  MoveResults results{.Completed = wasDone ? nullptr : &Cell(), .ShouldEndRun = !wasDone && Cell().EndRunOnCompletion};
  StoreCellProgress();
  if (results.ShouldEndRun) return results;
  // Asked again only after StoreCellProgress, so that cells opened by this completion are taken
  // into account.
  const GameBoardSelection next = board_->FindNext(here_);
  results.MovedToNewCell = next != here_;
  here_ = next;
  // A surplus is not carried over: with 1990 of 2000 points and a step of 30, the extra 20 stay
  // with the old cell.
  pointsBeforeCell_ = points_;
  return results;
}

void GameBoardExplorer::CoinsAmountChange(int /*coins*/) {
  if (!Cell().CompletionCriteria.AsksFor(Kind::Coins, Progress())) return;
  ++onCell_.TotalCoins;
  ++onCell_.MaxCoinsInOneRun;
}

void GameBoardExplorer::EnemiesAmountChange() {
  if (!Cell().CompletionCriteria.AsksFor(Kind::Enemies, Progress())) return;
  ++onCell_.TotalEnemies;
  ++onCell_.MaxEnemiesInOneRun;
}

CellProgress GameBoardExplorer::OnCellAtEndOfRun() const {
  CellProgress progress = onCell_;
  const auto& asks = Cell().CompletionCriteria;
  // A run counts for the cell on which it ends, not for those it passed through, so UpdateProgress
  // never adds one.
  if (asks.AsksFor(Kind::TotalAmountRuns, Progress()) || asks.AsksFor(Kind::FTUX, Progress())) ++progress.TotalRuns;
  return progress;
}

void GameBoardExplorer::CompleteRun() {
  onCell_ = OnCellAtEndOfRun();
  StoreCellProgress();
}

// Without the cells that the last one may open: the board opens them itself once it reads that the cell is complete.
ExplorationScoutRunnerResults GameBoardExplorer::ResultsIfCompletedNow() const {
  ExplorationScoutRunnerResults results{
      .ProgressAtSelections = cells_, .ScoutedCells = scouted_, .ExplorationPointsGained = points_};
  if (const CellProgress last = OnCellAtEndOfRun(); last != CellProgress())
    results.ProgressAtSelections.push_back({here_, last});
  return results;
}

void GameBoardExplorer::StoreCellProgress() {
  // Emptied before the board takes the progress over, since Progress() adds onCell_ to the cell's
  // own progress and would count it twice.
  const CellProgress progress = std::exchange(onCell_, {});
  if (progress == CellProgress()) return;
  cells_.push_back({here_, progress});
  for (const Coordinates opened : board_->AddProgress(here_, progress)) scouted_.push_back({.Coordinates = opened});
}

// ---- queries ----

const LandmarkObjectives* GameBoardExplorer::CurrentObjective() const {
  return Cell().CompletionCriteria.Next(Progress());
}
float GameBoardExplorer::ObjectiveProgress() const {
  const LandmarkObjectives* const objective = CurrentObjective();
  if (!objective) return 0;
  // With 300 points from earlier runs and 200 from this one, an objective for a single run shows
  // 200 and another one 500.
  return CellCompletionCriteria::Counted(*objective, objective->CompleteInOneRun ? onCell_ : Progress());
}

float GameBoardExplorer::CellCompletionCriteria() const {
  return static_cast<float>(Cell().CompletionCriteria.Objectives().front().NeededPoints);
}
float GameBoardExplorer::CellProgressAmount() const {
  const auto& criteria = Cell().CompletionCriteria;
  return criteria.Counted(criteria.Objectives().front(), Cell().Progress);
}

int GameBoardExplorer::LandmarksScoutedCount() const {
  int scouted = 0;
  for (const auto& [place, cell] : std::as_const(board_->Grid))
    scouted += cell.HasLandmark && cell.IsOpen() && !cell.IsCompleted();
  return scouted;
}

// One table serves both lookups, so they stay inverse to each other.
static constexpr std::pair<MoveDirection, Coordinates> Steps[] = {{MoveDirection::North, Coordinates::Right},
                                                                  {MoveDirection::East, Coordinates::Back},
                                                                  {MoveDirection::South, Coordinates::Left},
                                                                  {MoveDirection::West, Coordinates::Forward}};

Coordinates GameBoardExplorer::CellOffsetFromDirection(MoveDirection moveDirection) {
  for (const auto& [direction, step] : Steps)
    if (direction == moveDirection) return step;
  return Coordinates::Zero;
}
MoveDirection GameBoardExplorer::DirectionFromCellOffset(Coordinates moveCoordinates) {
  for (const auto& [direction, step] : Steps)
    if (step == moveCoordinates) return direction;
  return MoveDirection::None;
}

}  // namespace Vantor::ExplorationScoutMode
