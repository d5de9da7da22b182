#pragma once
#include "game/map/screens/board_camera.h"

namespace Vantor::ExplorationScoutMode {

class GameBoardView;

// Looks down on the whole board and its goal.
class ExplorationScoutModeCamera final : public BoardCamera {
 public:
  static void Describe(TypeBuilder<ExplorationScoutModeCamera>& type) { type.Base<BoardCamera>(); }

  void FollowGameBoard(const GameBoardView& gameBoardView);
};

}  // namespace Vantor::ExplorationScoutMode
