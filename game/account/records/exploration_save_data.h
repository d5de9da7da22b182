#pragma once
#include <array>
#include <string>
#include <vector>

#include "game/account/records/scout_save_data.h"

// What this device keeps of the first version of the map, which counted metres instead of points. Only developers play
// it. Field names are those of the save file.
namespace Vantor::ExplorationMode {

using ExplorationScoutMode::GameBoardSelection;

struct CellProgress {
  float TotalMetersRan = 0, MaxMetersRanInOneRun = 0;

  static void Describe(TypeBuilder<CellProgress>& type);
  static CellProgress Combine(const CellProgress& a, const CellProgress& b);
  float GetMetersRanBasedOnAccrual(ExplorationScoutMode::MethodOfAccrual accrual) const {
    return accrual == ExplorationScoutMode::MethodOfAccrual::MaxInOneRun ? MaxMetersRanInOneRun : TotalMetersRan;
  }
  std::string ToString() const;
  friend bool operator==(const CellProgress&, const CellProgress&) = default;
};

struct ExplorationRunnerResults {
  struct ProgressAtSelection {
    GameBoardSelection Selection;
    CellProgress Progress;
    static void Describe(TypeBuilder<ProgressAtSelection>& type);
  };

  std::vector<ProgressAtSelection> ProgressAtSelections;  // oldest first

  GameBoardSelection CurrentSelection() const;  // the latest selection
  static void Describe(TypeBuilder<ExplorationRunnerResults>& type);
};

class GameBoardProgress {
 public:
  static void Describe(TypeBuilder<GameBoardProgress>& type);

  CellProgress GetProgressAtCoordinates(Coordinates cell) const { return Progress_[cell]; }
  const CellProgress& GrandVorholdProgress() const { return GrandVorholdProgress_; }
  void CombineCellProgress(const GameBoardSelection& selection, const CellProgress& progress);
  void Reset() { *this = GameBoardProgress(); }

 private:
  ExplorationScoutMode::CellProgressMap<CellProgress> Progress_;
  CellProgress GrandVorholdProgress_;
};

struct ExplorationSaveData {
  GameBoardSelection Selection;
  GameBoardProgress Progress;  // progress on the cells of the current region
  bool HasSeenGrandVorholdUnlockedNotification = false;
  int NumRegionsCompleted = 0;
  std::vector<std::array<int, 2>> LandmarkCoordinates;  // random cells on which the current region's landmarks lie

  static void Describe(TypeBuilder<ExplorationSaveData>& type);
  void CompleteRegion();
};

}  // namespace Vantor::ExplorationMode
