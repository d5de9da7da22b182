#pragma once
#include <vector>

#include "game/account/records/cell_progress.h"

// The map's data on this device, and the results that a run hands to it. Field names are those of the save file.
namespace Vantor::ExplorationScoutMode {

// A cell of the map, or the region's final goal.
struct GameBoardSelection {
  SavedCoordinates Coordinates;  // (X, 0, Z); unused for the goal
  bool IsGrandVorhold = false;

  static void Describe(TypeBuilder<GameBoardSelection>& type);
  friend bool operator==(const GameBoardSelection& a, const GameBoardSelection& b) {
    const bool samePlace = Vantor::Coordinates(a.Coordinates) == b.Coordinates;
    return a.IsGrandVorhold == b.IsGrandVorhold && (a.IsGrandVorhold || samePlace);
  }
};

struct ExplorationScoutRunnerResults {
  struct ProgressAtSelection {
    GameBoardSelection Selection;
    CellProgress Progress;
    static void Describe(TypeBuilder<ProgressAtSelection>& type);
  };

  std::vector<ProgressAtSelection> ProgressAtSelections;  // oldest first
  std::vector<GameBoardSelection> ScoutedCells;
  float ExplorationPointsGained = 0, Score = 0;
  bool GrandVorholdCompleted = false;

  GameBoardSelection CurrentSelection() const;  // the latest selection
  void Add(const ExplorationScoutRunnerResults& run);  // a later run
  static void Describe(TypeBuilder<ExplorationScoutRunnerResults>& type);
};

class GameBoardProgress {
 public:
  static void Describe(TypeBuilder<GameBoardProgress>& type);

  CellProgress GetProgressAtCoordinates(Coordinates cell) const { return Progress_[cell]; }
  const CellProgress& GrandVorholdProgress() const { return GrandVorholdProgress_; }
  const std::vector<SavedCoordinates>& ScoutedCells() const { return ScoutedCells_; }
  const std::vector<SavedCoordinates>& OpenedTreasureChests() const { return OpenedTreasureChests_; }

  void CombineCellProgress(const GameBoardSelection& selection, const CellProgress& progress);
  void AddScoutedCell(const GameBoardSelection& selection);  // ignores cells that are in the list already
  void AddFoundTreasureChest(Coordinates cell);
  void Reset();

 private:
  CellProgressGroup Progress_;
  CellProgress GrandVorholdProgress_;
  std::vector<SavedCoordinates> ScoutedCells_, OpenedTreasureChests_;
};

struct RegionDimensions {
  int x = 0, y = 0;  // number of cells
  static void Describe(TypeBuilder<RegionDimensions>& type) {
    type.Field("x", &RegionDimensions::x).Field("y", &RegionDimensions::y);
  }
  friend bool operator==(const RegionDimensions&, const RegionDimensions&) = default;
};

struct ExplorationScoutSaveData {
  GameBoardSelection Selection;
  GameBoardProgress Progress;  // progress in the current region
  bool HasSeenGrandVorholdUnlockedNotification = false;
  int NumRegionsCompleted = 0;
  int CurrentRegionIndex = 0;  // index in the pool of regions from which the region was drawn
  bool CurrentRegionSelected = false;  // true after a region was drawn, until it is completed
  RegionDimensions CurrentRegionDimensions;  // dimensions of the region to which the progress belongs
  std::string LastRunId;  // the run whose results were added last; a killed game may have left the same ones
  std::string JourneyId;  // the backend grants each reward of the map once for each id; empty before the first

  void CompleteRegion();
  static void Describe(TypeBuilder<ExplorationScoutSaveData>& type);
};

}  // namespace Vantor::ExplorationScoutMode
