/*
 * Keeps the metres run for each cell of the board and, apart from them, for the Grand Vorhold. New
 * progress comes in through CombineCellProgress, which picks the entry and lets
 * CellProgress::Combine merge it with what is there, so earlier progress is added to and not
 * replaced.
 */
#pragma once
#include "engine/text/format.h"
#include "game/account/records/scout_save_data.h"

// Progress on the first version of the map, which counted metres instead of points.
namespace Vantor::ExplorationMode {

using ExplorationScoutMode::GameBoardSelection;

struct CellProgress {
  float TotalMetersRan = 0, MaxMetersRanInOneRun = 0;

  static void Describe(TypeBuilder<CellProgress>& type) {
    type.Field("_TotalMetersRan", &CellProgress::TotalMetersRan)
        .Field("_MaxMetersRanInOneRun", &CellProgress::MaxMetersRanInOneRun);
  }
  // Totals add up, while the best run is the larger one: {300, 200} and a run of {250, 250} give
  // {550, 250}.
  static CellProgress Combine(const CellProgress& a, const CellProgress& b) {
    return {a.TotalMetersRan + b.TotalMetersRan, std::max(a.MaxMetersRanInOneRun, b.MaxMetersRanInOneRun)};
  }
  float GetMetersRanBasedOnAccrual(ExplorationScoutMode::MethodOfAccrual accrual) const {
    // Every method other than MaxInOneRun gets the total.
    return accrual == ExplorationScoutMode::MethodOfAccrual::MaxInOneRun ? MaxMetersRanInOneRun : TotalMetersRan;
  }
  std::string ToString() const {
    return Format("_TotalMetersRan: {0}, _MaxMetersRanInOneRun: {1}", TotalMetersRan, MaxMetersRanInOneRun);
  }
  friend bool operator==(const CellProgress&, const CellProgress&) = default;
};

class GameBoardProgress {
 public:
  static void Describe(TypeBuilder<GameBoardProgress>& type) {
    type.Field("_Progress", &GameBoardProgress::Progress_)
        .Field("_GrandVorholdProgress", &GameBoardProgress::GrandVorholdProgress_);
  }

  CellProgress GetProgressAtCoordinates(Coordinates cell) const { return Progress_[cell]; }
  const CellProgress& GrandVorholdProgress() const { return GrandVorholdProgress_; }
  void CombineCellProgress(const GameBoardSelection& selection, const CellProgress& progress) {
    // For the Grand Vorhold the coordinates of the selection are not read.
    if (selection.IsGrandVorhold) {
      GrandVorholdProgress_ = CellProgress::Combine(GrandVorholdProgress_, progress);
    } else {
      Progress_.Set(selection.Coordinates, CellProgress::Combine(Progress_[selection.Coordinates], progress));
    }
  }
  // Assigning a new object clears the cells and the Grand Vorhold together.
  void Reset() { *this = GameBoardProgress(); }

 private:
  ExplorationScoutMode::CellProgressMap<CellProgress> Progress_;
  CellProgress GrandVorholdProgress_;
};

}  // namespace Vantor::ExplorationMode
