#pragma once
#include "game/map/screens/board_camera.h"
#include "samples/older/map/game_board_view.h"

namespace Vantor::ExplorationMode {

// Looks down on the older map's board from the side.
class ExplorationModeCamera final : public ExplorationScoutMode::BoardCamera {
 public:
  static void Describe(TypeBuilder<ExplorationModeCamera>& type) { type.Base<BoardCamera>(); }

  void FollowGameBoard(const GameBoardView& gameBoardView) {
    constexpr Vec3 LookFromOffset{-10, 20, -10};  // metres from the first cell
    SetLookTargetsForBoard(gameBoardView);
    Owner().SetPosition(gameBoardView.Owner().Position() + LookFromOffset);
  }
};

}  // namespace Vantor::ExplorationMode
