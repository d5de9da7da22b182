#pragma once
#include "engine/audio/sound_source.h"
#include "game/map/screens/airship_controller.h"
#include "game/map/screens/exploration_scout_mode_camera.h"
#include "game/map/screens/game_board_cell_view.h"

namespace Vantor::ExplorationScoutMode {

// The board in the world, away from all roads: cells with the ways between them, the goal, and an airship where the
// player is.
class GameBoardView final : public Component {
 public:
  static void Describe(TypeBuilder<GameBoardView>& type);

  void SetGameBoard(const GameBoard& gameBoard);  // builds it anew
  void SetSelection(const GameBoardSelection& selection);  // the airship flies there

  // The board as it is now: what the run has done since happens before the player's eyes, in a second or two. The
  // board must last as long.
  Sequence Follow(const ExplorationScoutRunnerResults& run, const GameBoard& gameBoard);

  GameBoardCellView& ViewAt(const GameBoardSelection& place) const;
  GameBoardCellView* FindTouched(const Ray& finger) const;  // null beside the board

  Event<const GameBoardSelection&> CellClicked;

  void OnEnable() override;
  void OnDisable() override;

 private:
  GameBoardCellView& AddCell(const std::string& name, Vec3 place, const GameBoardSelection& selection,
                             const GameBoardCell& cell);
  void SetLand(const GameBoardConfiguration& region);
  void AddWays(const GameBoard& board);
  void AddWay(Vec3 from, Vec3 to);
  Vec3 PlaceOf(Coordinates cell) const;  // on this board

  Ref<GameBoardCellView> CellTemplate_;
  Ref<MeshRenderer> WayTemplate_;  // a metre long, along z
  Ref<MeshRenderer> Ground_;
  Ref<ThemeZone> Land_;  // around all that is seen of the board
  Vec2 Spacing_{0.14f, 0.3f};  // metres between neighbours, away from the player and beside each other
  float Rise_ = 0.12f;  // metres that each row stands higher than the one before
  float GrandVorholdDistanceFromBoard_ = 1.8f;  // metres from the last row
  Ref<AirshipController> Airship_;
  Ref<SoundSource> DoneSound_;  // a cell is finished
  Ref<ExplorationScoutModeCamera> Camera_;

  Surroundings air_;  // of the region, for a world of this size
  std::vector<Ref<GameBoardCellView>> cells_;  // the goal is the last
  Ref<GameBoardCellView> selected_;
};

}  // namespace Vantor::ExplorationScoutMode
