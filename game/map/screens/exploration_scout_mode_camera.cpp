#include "game/map/screens/exploration_scout_mode_camera.h"

#include "game/map/screens/game_board_view.h"

namespace Vantor::ExplorationScoutMode {

void ExplorationScoutModeCamera::FollowGameBoard(const GameBoardView& gameBoardView) {
  constexpr Vec3 LookFromOffset{-3, 13, 0};  // metres from the middle of the first row
  SetLookTargetsForBoard(gameBoardView);
  Owner().SetPosition(gameBoardView.GetCenterAxisOfBoard() + LookFromOffset);
}

}  // namespace Vantor::ExplorationScoutMode
