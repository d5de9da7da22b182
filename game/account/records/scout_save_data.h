#pragma once
#include <vector>

#include "game/account/records/cell_progress.h"

// What the device remembers of the map, and what a run tells it. The names of the fields are those of the save file.
namespace Vantor::ExplorationScoutMode {

// A cell of the map, or its final goal.
struct GameBoardSelection {
  SavedCoordinates Coordinates;  // (X, 0, Z); of no meaning for the goal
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

  std::vector<ProgressAtSelection> ProgressAtSelections;  // in the order in which they were played
  std::vector<GameBoardSelection> ScoutedCells;
  float ExplorationPointsGained = 0, Score = 0;
  bool GrandVorholdCompleted = false;

  GameBoardSelection CurrentSelection() const;  // the last one played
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
  void AddScoutedCell(const GameBoardSelection& selection);  // each is there once, and so is each chest
  void AddFoundTreasureChest(Coordinates cell);
  void Reset();

 private:
  CellProgressGroup Progress_;
  CellProgress GrandVorholdProgress_;
  std::vector<SavedCoordinates> ScoutedCells_, OpenedTreasureChests_;
};

struct RegionDimensions {
  int x = 0, y = 0;  // cells
  static void Describe(TypeBuilder<RegionDimensions>& type) {
    type.Field("x", &RegionDimensions::x).Field("y", &RegionDimensions::y);
  }
  friend bool operator==(const RegionDimensions&, const RegionDimensions&) = default;
};

struct ExplorationScoutSaveData {
  GameBoardSelection Selection;
  GameBoardProgress Progress;  // of the current region
  bool HasSeenGrandVorholdUnlockedNotification = false;
  int NumRegionsCompleted = 0;
  int CurrentRegionIndex = 0;  // in the pool that it was drawn from
  bool CurrentRegionSelected = false;  // one has been drawn and stays in use
  RegionDimensions CurrentRegionDimensions;  // of the region that the progress belongs to
  std::string JourneyId;  // by which the backend gives each of the map's gifts once; empty before the first

  void CompleteRegion();
  static void Describe(TypeBuilder<ExplorationScoutSaveData>& type);
};

}  // namespace Vantor::ExplorationScoutMode
