#pragma once
#include "game/map/screens/cells_of_board.h"
#include "samples/older/map/game_board_cell_view.h"

namespace Vantor::ExplorationMode {

// The older map's board in the world: its cells, and the goal beyond the last one.
class GameBoardView final : public Component {
 public:
  using GameBoardSelection = ExplorationScoutMode::GameBoardSelection;
  static void Describe(TypeBuilder<GameBoardView>& type);

  void SetGameBoard(const ExplorationScoutMode::GameBoard& gameBoard);  // rebuilds the board
  void SetSelection(const GameBoardSelection& selection);

  GameBoardCellView* FindTouched(const Ray& finger) const { return cells_.FindTouched(finger); }
  std::array<Ref<GameBoardCellView>, 4> GetCorners() const { return cells_.Corners(); }
  GameBoardCellView& GetGrandVorholdCellView() const { return *cells_.back(); }

  Event<const GameBoardSelection&> CellClicked;

 private:
  void AddCell(const std::string& name, Vec3 place, const GameBoardSelection& selection,
               const ExplorationScoutMode::GameBoardCell& cell);

  Ref<GameBoardCellView> CellTemplate_;
  Vec2 Spacing_{0.2f, 0.2f};  // metres between neighbouring cells, along x and along z

  ExplorationScoutMode::CellsOfBoard<GameBoardCellView> cells_;
  Ref<GameBoardCellView> selected_;
};

// Lets a tap on a cell select it.
class GameBoardController {
 public:
  GameBoardController(GameBoardView& view, ExplorationScoutMode::GameBoard& gameBoard);
  void ChangeSelection(const ExplorationScoutMode::GameBoardSelection& selection);

 private:
  GameBoardView& view_;
  ExplorationScoutMode::GameBoard& gameBoard_;
};

}  // namespace Vantor::ExplorationMode
