/*
 * Shows the state of one cell by switching its scene objects on and off, and reports taps together
 * with the cell's place.
 */
#include "samples/older/map/game_board_cell_view.h"

#include "engine/tweens/tween.h"

namespace Vantor::ExplorationMode {

void GameBoardCellView::Describe(TypeBuilder<GameBoardCellView>& type) {
  type.Field("NotCompleteMeshObject", &GameBoardCellView::NotCompleteMeshObject_)
      .Field("CompletedMeshObject", &GameBoardCellView::CompletedMeshObject_)
      .Field("GrandVorholdObject", &GameBoardCellView::GrandVorholdObject_)
      .Field("SelectionHighlight", &GameBoardCellView::SelectionHighlight_)
      .Field("LandMarkObject", &GameBoardCellView::LandMarkObject_);
}

void GameBoardCellView::SetGameBoardCell(const GameBoardSelection& place, const GameBoardCell& cell) {
  // The place comes first, because CellScale below reads it to size the highlight: 2 for the goal,
  // 1 for other cells.
  place_ = place;
  const bool isDone = cell.IsCompleted();
  GrandVorholdObject_->SetActive(cell.IsGrandVorhold);
  // Exactly one of the three objects is active: the goal's own, or one of the two meshes.
  NotCompleteMeshObject_->SetActive(!cell.IsGrandVorhold && !isDone);
  CompletedMeshObject_->SetActive(!cell.IsGrandVorhold && isDone);
  // A landmark stays hidden until its cell is completed.
  LandMarkObject_->SetActive(cell.HasLandmark && isDone);
  SelectionHighlight_->SetLocalScale(Vec3(CellScale()));
}

void GameBoardCellView::OnPointerClick() {
  // A punch still running from an earlier tap is ended first, so that two of them never change the
  // scale together.
  KillTweens(Owner(), true);
  PunchScale(Owner(), Vec3(0.5f), 0.2f);
  Clicked(place_);
}

}  // namespace Vantor::ExplorationMode
