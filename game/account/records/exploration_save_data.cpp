/*
 * Describes the first map's records for the save file and adds up the metres that runs bring in. A
 * run's metres reach a cell through GameBoardProgress::CombineCellProgress, which merges them with
 * CellProgress::Combine, until CompleteRegion clears the board for the next region. The names
 * given to Field are the keys in the save file, so they must stay as they are for existing files
 * to be read.
 */
#include "game/account/records/exploration_save_data.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Vantor::ExplorationMode {

void CellProgress::Describe(TypeBuilder<CellProgress>& type) {
  type.Field("_TotalMetersRan", &CellProgress::TotalMetersRan)
      .Field("_MaxMetersRanInOneRun", &CellProgress::MaxMetersRanInOneRun);
}
void ExplorationRunnerResults::ProgressAtSelection::Describe(TypeBuilder<ProgressAtSelection>& type) {
  type.Field("_Selection", &ProgressAtSelection::Selection).Field("_Progress", &ProgressAtSelection::Progress);
}
void ExplorationRunnerResults::Describe(TypeBuilder<ExplorationRunnerResults>& type) {
  type.Field("_ProgressAtSelections", &ExplorationRunnerResults::ProgressAtSelections);
}
void GameBoardProgress::Describe(TypeBuilder<GameBoardProgress>& type) {
  type.Field("_Progress", &GameBoardProgress::Progress_)
      .Field("_GrandVorholdProgress", &GameBoardProgress::GrandVorholdProgress_);
}
void ExplorationSaveData::Describe(TypeBuilder<ExplorationSaveData>& type) {
  type.Field("_Selection", &ExplorationSaveData::Selection)
      .Field("_Progress", &ExplorationSaveData::Progress)
      .Field("_HasSeenGrandVorholdUnlockedNotification", &ExplorationSaveData::HasSeenGrandVorholdUnlockedNotification)
      .Field("_NumRegionsCompleted", &ExplorationSaveData::NumRegionsCompleted)
      .Field("_LandmarkCoordinates", &ExplorationSaveData::LandmarkCoordinates);
}

// Totals add up while the best single run is the larger of the two: 300 in total with a best of
// 200, combined with a run of 250, gives 550 and 250. Combining the same run twice would therefore
// count its metres twice.
CellProgress CellProgress::Combine(const CellProgress& a, const CellProgress& b) {
  return {a.TotalMetersRan + b.TotalMetersRan, std::max(a.MaxMetersRanInOneRun, b.MaxMetersRanInOneRun)};
}
std::string CellProgress::ToString() const {
  return Format("_TotalMetersRan: {0}, _MaxMetersRanInOneRun: {1}", TotalMetersRan, MaxMetersRanInOneRun);
}

GameBoardSelection ExplorationRunnerResults::CurrentSelection() const {
  // The list runs from oldest to newest, so the last entry is the latest; an empty list gives a
  // default selection.
  return ProgressAtSelections.empty() ? GameBoardSelection() : ProgressAtSelections.back().Selection;
}

void GameBoardProgress::CombineCellProgress(const GameBoardSelection& selection, const CellProgress& progress) {
  // Grand Vorhold has a record of its own, and the selection's coordinates are ignored for it.
  if (selection.IsGrandVorhold) {
    GrandVorholdProgress_ = CellProgress::Combine(GrandVorholdProgress_, progress);
  } else {
    Progress_.Set(selection.Coordinates, CellProgress::Combine(Progress_[selection.Coordinates], progress));
  }
}

// Only the count survives, one higher; selection, progress, notification flag and landmarks return
// to their defaults. The new value is built before the assignment, so the old count is still there
// to read.
void ExplorationSaveData::CompleteRegion() { *this = {.NumRegionsCompleted = NumRegionsCompleted + 1}; }

}  // namespace Vantor::ExplorationMode
