#pragma once
#include "game/map/game_board.h"
#include "samples/older/map/board_progress.h"

namespace Vantor::ExplorationMode {

using ExplorationScoutMode::BoardPlace, ExplorationScoutMode::GameBoard, ExplorationScoutMode::GameBoardConfiguration;

// The progress that one run has made on one cell.
struct ProgressAtSelection {
  GameBoardSelection Selection;
  CellProgress Progress;
};

// The player's progress on the older map, as this device stores it.
struct ExplorationSaveData {
  GameBoardSelection Selection;
  GameBoardProgress Progress;  // progress on the cells of the current region
  bool HasSeenGrandVorholdUnlockedNotification = false;
  int NumRegionsCompleted = 0;
  std::vector<BoardPlace> LandmarkCoordinates;  // random cells on which the landmarks of the current region lie

  static void Describe(TypeBuilder<ExplorationSaveData>& type);
  static ExplorationSaveData Load();
  void Save() const;
  void CompleteRegion();
};

}  // namespace Vantor::ExplorationMode
