/*
 * Names the fields of the map's data for saving, and changes that data when runs end, cells
 * progress or a region is completed. Results of runs form a log in which the order counts, while
 * GameBoardProgress holds one combined state for each cell and lists without duplicates. The texts
 * in the Describe methods are the keys of the save file: a member can be renamed freely, but a
 * changed key no longer matches files that are saved already.
 */
#include "game/account/records/scout_save_data.h"

#include <algorithm>
#include <iterator>

namespace Vantor::ExplorationScoutMode {

void GameBoardSelection::Describe(TypeBuilder<GameBoardSelection>& type) {
  type.Field("_Coordinates", &GameBoardSelection::Coordinates)
      .Field("_IsGrandVorhold", &GameBoardSelection::IsGrandVorhold);
}

void ExplorationScoutRunnerResults::ProgressAtSelection::Describe(TypeBuilder<ProgressAtSelection>& type) {
  type.Field("_Selection", &ProgressAtSelection::Selection).Field("_Progress", &ProgressAtSelection::Progress);
}

void ExplorationScoutRunnerResults::Describe(TypeBuilder<ExplorationScoutRunnerResults>& type) {
  using Results = ExplorationScoutRunnerResults;
  type.Field("_ProgressAtSelections", &Results::ProgressAtSelections)
      .Field("_ScoutedCells", &Results::ScoutedCells)
      .Field("_ExplorationPointsGained", &Results::ExplorationPointsGained, "ExplorationPointsGained")
      .Field("_Score", &Results::Score)
      .Field("_GrandVorholdCompleted", &Results::GrandVorholdCompleted);
}

// Appends the lists and sums the points, but takes the score from the later run: 30 points with
// score 500, then 20 points with score 400, give 50 points and score 400. Runs must be added in
// the order in which they were played, since CurrentSelection takes the last entry. Do not pass
// the object itself: appending to a vector while copying from it invalidates the iterators.
void ExplorationScoutRunnerResults::Add(const ExplorationScoutRunnerResults& run) {
  std::ranges::copy(run.ProgressAtSelections, std::back_inserter(ProgressAtSelections));
  std::ranges::copy(run.ScoutedCells, std::back_inserter(ScoutedCells));
  ExplorationPointsGained += run.ExplorationPointsGained;
  Score = run.Score;
  GrandVorholdCompleted = run.GrandVorholdCompleted;
}

// Without entries this is a default selection, which is a cell and not the goal.
GameBoardSelection ExplorationScoutRunnerResults::CurrentSelection() const {
  return ProgressAtSelections.empty() ? GameBoardSelection() : ProgressAtSelections.back().Selection;
}

void GameBoardProgress::Describe(TypeBuilder<GameBoardProgress>& type) {
  type.Field("_Progress", &GameBoardProgress::Progress_)
      .Field("_GrandVorholdProgress", &GameBoardProgress::GrandVorholdProgress_)
      .Field("_ScoutedCells", &GameBoardProgress::ScoutedCells_)
      .Field("_OpenedTreasureChests", &GameBoardProgress::OpenedTreasureChests_);
}

// The goal has no usable coordinates, so its progress lies in a field of its own. In both cases
// new progress is combined with the stored one, never put in its place.
void GameBoardProgress::CombineCellProgress(const GameBoardSelection& selection, const CellProgress& progress) {
  if (selection.IsGrandVorhold) {
    GrandVorholdProgress_ = CellProgress::Combine(GrandVorholdProgress_, progress);
  } else {
    Progress_.Set(selection.Coordinates, CellProgress::Combine(Progress_[selection.Coordinates], progress));
  }
}

// Searches the whole list, and compares after conversion to Coordinates, so that the saved form of
// a cell plays no part.
static void AddOnce(std::vector<SavedCoordinates>& cells, Coordinates cell) {
  const auto same = [cell](const SavedCoordinates& known) { return Coordinates(known) == cell; };
  if (std::ranges::none_of(cells, same)) cells.emplace_back(cell);
}

// IsGrandVorhold is not looked at here: the selection must be a cell, or the goal's unused
// coordinates would enter the list.
void GameBoardProgress::AddScoutedCell(const GameBoardSelection& selection) {
  AddOnce(ScoutedCells_, selection.Coordinates);
}
void GameBoardProgress::AddFoundTreasureChest(Coordinates cell) { AddOnce(OpenedTreasureChests_, cell); }
void GameBoardProgress::Reset() { *this = GameBoardProgress(); }

void ExplorationScoutSaveData::Describe(TypeBuilder<ExplorationScoutSaveData>& type) {
  using Saved = ExplorationScoutSaveData;
  type.Field("_Selection", &Saved::Selection)
      .Field("_Progress", &Saved::Progress)
      .Field("_HasSeenGrandVorholdUnlockedNotification", &Saved::HasSeenGrandVorholdUnlockedNotification)
      .Field("_NumRegionsCompleted", &Saved::NumRegionsCompleted)
      .Field("_CurrentRegionIndex", &Saved::CurrentRegionIndex)
      .Field("_CurrentRegionSelected", &Saved::CurrentRegionSelected)
      .Field("_CurrentRegionDimensions", &Saved::CurrentRegionDimensions)
      .Field("_LastRunId", &Saved::LastRunId)
      .Field("_JourneyId", &Saved::JourneyId);
}

// Clears what belongs to the finished region. Its index and dimensions stay as they were, and
// CurrentRegionSelected tells that they no longer describe a region in play. LastRunId stays, too,
// so that a run that is handed in twice is still recognized.
void ExplorationScoutSaveData::CompleteRegion() {
  ++NumRegionsCompleted;
  Progress.Reset();
  HasSeenGrandVorholdUnlockedNotification = false;
  Selection = {};
  CurrentRegionSelected = false;
}

}  // namespace Vantor::ExplorationScoutMode
