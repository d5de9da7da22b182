/*
 * Checks on the board of one region that cells are found by their coordinates, that the goal lies
 * beyond the far edge on the centre axis, and that a tap is reported only if the view is not busy
 * and the cell is not locked.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/map/screens/game_board_view.h"

namespace Vantor::ExplorationScoutMode {
namespace {

TEST(GameBoardView, FindsItsCellsByTheirCoordinatesAndIgnoresTapsWhileItIsBusy) {
  const TestGame game;
  const GameBoard board(*assets->Find<GameBoardConfiguration>("map/regions/mossvale"));
  auto& view = *Instantiate(*assets->Find<SceneObject>("map/board")).FindInChildren<GameBoardView>();
  view.SetGameBoard(board);
  const auto [depth, width] = board.config.Dimensions;
  const auto corners = view.GetCorners();
  // Corners 1 and 3 are the far ends of the first and last lane: on a board of 5 by 3 they would
  // be (4, 0, 0) and (4, 0, 2).
  EXPECT_EQ(corners[1]->Owner().Name(), "Cell " + Coordinates(depth - 1, 0, 0).ToString());
  EXPECT_EQ(corners[3]->Owner().Position(), view.GetPositionFromCoordinates({depth - 1, 0, width - 1}));
  const Vec3 goal = view.GetPositionFromCoordinates(GameBoardView::GrandVorholdCoordinates);
  EXPECT_GT(goal.x, corners[3]->Owner().Position().x);
  EXPECT_FLOAT_EQ(goal.z, view.GetCenterAxisOfBoard().z);

  int taps = 0;
  view.CellClicked.Add([&](const GameBoardSelection&) { ++taps; });
  GameBoardCellView& start = view.ViewAt({.Coordinates = Coordinates{0, 0, 1}});
  view.IsBusy = true;
  start.OnPointerClick();
  EXPECT_EQ(taps, 0);
  view.IsBusy = false;
  // The view is no longer busy, so only the lock can hold back this tap.
  view.ViewAt({.IsGrandVorhold = true}).OnPointerClick();
  EXPECT_EQ(taps, 0) << "it is locked";
  start.OnPointerClick();
  EXPECT_EQ(taps, 1);
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode
