/*
 * Declares the view of a single board cell, which remembers its place and derives its size and
 * touch area from it. SetGameBoardCell has to come before these are used, as until then the place
 * is a default one. Taps leave through Clicked, which carries the place.
 */
#pragma once
#include "engine/data/event.h"
#include "engine/math/bounds.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationMode {

// One cell of the older map's board, or its goal.
class GameBoardCellView final : public Component {
 public:
  using GameBoardCell = ExplorationScoutMode::GameBoardCell;
  using GameBoardSelection = ExplorationScoutMode::GameBoardSelection;
  static void Describe(TypeBuilder<GameBoardCellView>& type);

  void SetGameBoardCell(const GameBoardSelection& place, const GameBoardCell& cell);
  // Changes the highlight alone; the selection itself is kept by the board.
  void SetSelected(bool selected) { SelectionHighlight_->SetActive(selected); }
  void OnPointerClick();

  const GameBoardSelection& Place() const { return place_; }
  float CellScale() const { return place_.IsGrandVorhold ? 2 : 1; }  // metres; width of the cell
  // The box is given by its centre and half its size: the goal, 2 wide, reaches 1 to each side,
  // other cells 0.5.
  Bounds TouchArea() const { return {Owner().Position(), Vec3(CellScale()) / 2.f}; }  // in world space

  Event<const GameBoardSelection&> Clicked;

 private:
  Ref<SceneObject> NotCompleteMeshObject_, CompletedMeshObject_, GrandVorholdObject_, SelectionHighlight_,
      LandMarkObject_;
  GameBoardSelection place_;
};

}  // namespace Vantor::ExplorationMode
