#pragma once
#include "game/map/game_board.h"
#include "samples/older/map/board_progress.h"

namespace Vantor::ExplorationMode {

using ExplorationScoutMode::BoardPlace, ExplorationScoutMode::GameBoard, ExplorationScoutMode::GameBoardConfiguration;

// What one run has brought on one cell.
struct ProgressAtSelection {
  GameBoardSelection Selection;
  CellProgress Progress;
};

// What this device remembers of the older map.
struct ExplorationSaveData {
  GameBoardSelection Selection;
  GameBoardProgress Progress;  // of this region
  bool HasSeenGrandVorholdUnlockedNotification = false;
  int NumRegionsCompleted = 0;
  std::vector<BoardPlace> LandmarkCoordinates;  // that chance has given them in this region

  static void Describe(TypeBuilder<ExplorationSaveData>& type);
  static ExplorationSaveData Load();
  void Save() const;
  void CompleteRegion();
};

}  // namespace Vantor::ExplorationMode
