/*
 * Makes a cell of the board a target for the tutorial, with an id of its own, the cell's click and
 * a frame around it.
 */
#include "game/map/screens/ftue_board_cell_view_action_target.h"

#include <algorithm>

#include "engine/rendering/camera.h"
#include "framework/objects/part_of.h"
#include "game/map/screens/game_board_cell_view.h"
#include "game/map/screens/game_board_view.h"

namespace Vantor::FTUE {

using ExplorationScoutMode::GameBoardCellView, ExplorationScoutMode::GameBoardView;

void FTUEBoardCellViewActionTarget::OnStart() {
  const auto& place = PartOf<GameBoardCellView>(Owner()).Place();
  // The goal has no coordinates in the grid, so a fixed value stands for it in the id.
  const Coordinates cell =
      place.IsGrandVorhold ? GameBoardView::GrandVorholdCoordinates : Coordinates(place.Coordinates);
  SetId(Id() + "_" + cell.ToString());
  // Set after the id is complete and before registering, because CanRegister refuses until then.
  hasPlace_ = true;
  RegisterSelf();
}

bool FTUEBoardCellViewActionTarget::CanRegister() const {
  return hasPlace_ && PartOf<GameBoardCellView>(Owner()).IsOpen() && FTUEBaseActionTarget::CanRegister();
}

void FTUEBoardCellViewActionTarget::OnClick() { PartOf<GameBoardCellView>(Owner()).OnPointerClick(); }

std::array<Vec3, 4> FTUEBoardCellViewActionTarget::GetCanvasCoordinates() const {
  const engine::Rect cell = PartOf<GameBoardCellView>(Owner()).PlaceOnScreen(*Camera::Main());
  constexpr float Wider = 0.65f;  // share of the cell's size; 0.5 would cut off objects at its edge
  // The larger side counts for both directions, so the frame is a square: a cell of 100 by 60
  // pixels gets a half of 65 and a frame of 130 by 130.
  const Vec2 half(Wider * std::max(cell.Size().x, cell.Size().y));
  const Vec2 from = cell.Centre() - half, to = cell.Centre() + half;
  return {Vec3(from, 0), Vec3(from.x, to.y, 0), Vec3(to, 0), Vec3(to.x, from.y, 0)};
}

}  // namespace Vantor::FTUE
