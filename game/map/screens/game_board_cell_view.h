#pragma once
#include "engine/data/event.h"
#include "engine/math/rect.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/tweens/tween.h"
#include "framework/effects/fx.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationScoutMode {

// Displays one cell of the board, or the region's goal.
class GameBoardCellView final : public Component {
 public:
  static void Describe(TypeBuilder<GameBoardCellView>& type);

  void SetGameBoardCell(const GameBoardSelection& place, const GameBoardCell& cell);
  void SetSelected(bool selected);  // the goal has no highlight
  void OnPointerClick();  // calls Clicked for an open cell, which bounces unless it has a chest; not on a busy board
  void Finish(const GameBoardCell& cell);  // raises the flag of a completed cell, and its chest
  void ShowWalls(CellWalls sides);
  void Unveil(const GameBoardCell& cell);  // removes the clouds from a cell that has opened
  Routine OpenTreasure();  // the chest jumps up and disappears

  const GameBoardSelection& Place() const { return place_; }
  bool IsOpen() const { return isOpen_; }
  bool IsVeiled() const { return UnscoutedMeshObject_->ActiveItself(); }
  float CellScale() const { return place_.IsGrandVorhold ? 2 : 1; }  // metres; width of the cell
  Vec3 TreasurePosition() const { return TreasureChestObject_->Position(); }
  Bounds TouchArea() const;  // in world space
  engine::Rect PlaceOnScreen(const Camera& eye) const;  // pixels that the touch area covers

  Event<const GameBoardSelection&> Clicked;

 private:
  void Refresh(const GameBoardCell& cell);

  Ref<MeshRenderer> Tile_;  // tinted in the region's colours
  Ref<SceneObject> UnscoutedMeshObject_, ScoutedMeshObject_, ExploredMeshObject_, GrandVorholdObject_;
  Ref<SceneObject> SelectionHighlight_, TreasureChestObject_;
  Ref<MeshRenderer> LandMarkObject_;
  Ref<FX> TreasurePickupFX_, DoneFX_;
  Ref<SceneObject> WallNorthMeshObject_, WallEastMeshObject_, WallSouthMeshObject_, WallWestMeshObject_;

  GameBoardSelection place_;
  bool isOpen_ = false;
};

}  // namespace Vantor::ExplorationScoutMode
