/*
 * Builds one cell view for each cell of a board, adds the goal behind them, and moves the
 * highlight as the selection changes. A click travels from a cell view through CellClicked to
 * GameBoardController, which changes the board first and then the view.
 */
#include "samples/older/map/game_board_view.h"

namespace Vantor::ExplorationMode {

void GameBoardView::Describe(TypeBuilder<GameBoardView>& type) {
  type.Field("CellTemplate", &GameBoardView::CellTemplate_).Field("Spacing", &GameBoardView::Spacing_);
}

void GameBoardView::SetGameBoard(const ExplorationScoutMode::GameBoard& gameBoard) {
  Owner().DestroyChildren();
  cells_.clear();
  for (const auto& [place, cell] : gameBoard.Grid) {
    // Cells are 1 wide, so neighbours lie 1 plus the spacing apart: with a spacing of 0.2, place
    // (3, 2) lands at (3.6, 0, 2.4).
    const Vec3 at(static_cast<float>(place.X) * (1 + Spacing_.x), 0, static_cast<float>(place.Z) * (1 + Spacing_.y));
    AddCell("Cell " + place.ToString(), at, {.Coordinates = place}, cell);
  }
  // Must be read before the goal is added, and needs a grid with at least one cell. If the last
  // cell is at (3.6, 0, 2.4), the goal goes to (6.6, 0, 5.4). The goal has to stay the last entry,
  // where GetGrandVorholdCellView looks for it.
  const Vec3 last = cells_.back()->Owner().LocalPosition();
  AddCell("GrandVorhold", last + Vec3(3, 0, 3), {.IsGrandVorhold = true}, gameBoard.GrandVorholdCell);
  SetSelection(gameBoard.Selection);
}

void GameBoardView::AddCell(const std::string& name, Vec3 place, const GameBoardSelection& selection,
                            const ExplorationScoutMode::GameBoardCell& cell) {
  GameBoardCellView& view = Instantiate(*CellTemplate_, &Owner());
  view.Owner().SetName(name);
  view.Owner().SetLocalPosition(place);
  view.SetGameBoardCell(selection, cell);
  view.Clicked.Add(this, [this](const GameBoardSelection& clicked) { CellClicked(clicked); });
  cells_.push_back(&view);
}

void GameBoardView::SetSelection(const GameBoardSelection& selection) {
  // At the first selection there is no earlier cell to switch off.
  if (selected_) selected_->SetSelected(false);
  selected_ = &cells_.At(selection);
  selected_->SetSelected(true);
}

GameBoardController::GameBoardController(GameBoardView& view, ExplorationScoutMode::GameBoard& gameBoard)
    : view_(view), gameBoard_(gameBoard) {
  view.SetGameBoard(gameBoard);
  // The listener holds a pointer to this controller, so the controller must stay where it is while
  // the view can send clicks.
  view.CellClicked.Add(&view, [this](const auto& selection) { ChangeSelection(selection); });
}

void GameBoardController::ChangeSelection(const ExplorationScoutMode::GameBoardSelection& selection) {
  // A place that the board doesn't contain leaves both the selection and the highlight unchanged.
  if (!gameBoard_.ContainsSelection(selection)) return;
  gameBoard_.Selection = selection;
  view_.SetSelection(selection);
}

}  // namespace Vantor::ExplorationMode
