#pragma once
#include "engine/data/event.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/tweens/tween.h"
#include "framework/effects/fx.h"
#include "game/map/game_board.h"

namespace Vantor::ExplorationScoutMode {

// One cell of the board, or the goal behind it, as the player sees it.
class GameBoardCellView final : public Component {
 public:
  static void Describe(TypeBuilder<GameBoardCellView>& type);

  void SetGameBoardCell(const GameBoardSelection& place, const GameBoardCell& cell);
  void SetSelected(bool selected);  // the goal needs no ring
  void OnPointerClick();  // it answers the finger, and tells the board
  void Finish(const GameBoardCell& cell);  // its flag goes up
  void Unveil(const GameBoardCell& cell);  // the clouds leave it
  Routine OpenTreasure();  // it jumps up, and is gone

  const GameBoardSelection& Place() const { return place_; }
  bool CanBePlayed() const { return canBePlayed_; }
  bool IsVeiled() const { return UnscoutedMeshObject_->ActiveItself(); }
  Vec3 TreasurePosition() const { return TreasureChestObject_->Position(); }
  Bounds TouchArea() const;  // in the world

  Event<const GameBoardSelection&> Clicked;

 private:
  float CellScale() const { return place_.IsGrandVorhold ? 2 : 1; }  // metres
  void Refresh(const GameBoardCell& cell);

  Ref<MeshRenderer> Tile_;  // wears the region's colours
  Ref<SceneObject> UnscoutedMeshObject_, ScoutedMeshObject_, ExploredMeshObject_, GrandVorholdObject_;
  Ref<SceneObject> SelectionHighlight_, TreasureChestObject_;
  Ref<MeshRenderer> LandMarkObject_;
  Ref<FX> TreasurePickupFX_, DoneFX_;
  Ref<SceneObject> WallNorthMeshObject_, WallEastMeshObject_, WallSouthMeshObject_, WallWestMeshObject_;

  GameBoardSelection place_;
  bool canBePlayed_ = false;
  Tween clickTween_;
};

}  // namespace Vantor::ExplorationScoutMode
