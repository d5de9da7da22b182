#pragma once
#include "engine/audio/sound_source.h"
#include "game/map/screens/airship_controller.h"
#include "game/map/screens/cells_of_board.h"
#include "game/map/screens/exploration_scout_mode_camera.h"
#include "game/map/screens/game_board_cell_view.h"

namespace Vantor::ExplorationScoutMode {

// The board in the world, far from all roads: cells, the ways between them, the goal, and the airship at the player's
// cell.
class GameBoardView final : public Component {
 public:
  static void Describe(TypeBuilder<GameBoardView>& type);

  void SetGameBoard(const GameBoard& gameBoard);  // rebuilds the board
  void Clear();  // removes all cells and ways
  void SetSelection(const GameBoardSelection& selection);  // also sends the airship there
  void MoveAirshipToCoordinates(Coordinates coordinates);

  // Animates the changes of a run from the displayed board to `gameBoard`, in a second or two. `gameBoard` must exist
  // until the end of the animation.
  Sequence Follow(const ExplorationScoutRunnerResults& run, const GameBoard& gameBoard);

  const std::vector<Ref<GameBoardCellView>>& Cells() const { return cells_; }  // the nearest ones first, the goal last
  GameBoardCellView& ViewAt(const GameBoardSelection& place) const { return cells_.At(place); }
  GameBoardCellView* FindTouched(const Ray& finger) const { return cells_.FindTouched(finger); }
  std::array<Ref<GameBoardCellView>, 4> GetCorners() const { return cells_.Corners(); }
  GameBoardCellView& GetGrandVorholdCellView() const { return *cells_.back(); }
  Vec3 GetCenterAxisOfBoard() const;  // in world space, halfway between the first column and the last
  Vec3 GetPositionFromCoordinates(Coordinates coordinates) const;  // in world space

  static constexpr Coordinates GrandVorholdCoordinates{-1, 0, -1};  // stand for the goal
  bool IsBusy = false;  // true: cells ignore taps

  Event<const GameBoardSelection&> CellClicked;

  void OnEnable() override;
  void OnDisable() override;

 private:
  GameBoardCellView& AddCell(const std::string& name, Vec3 place, const GameBoardSelection& selection,
                             const GameBoardCell& cell);
  void SetLand(const GameBoardConfiguration& region);
  void AddWays(const GameBoard& board);
  void AddWay(Vec3 from, Vec3 to);
  Vec3 PlaceOf(Coordinates cell) const;  // position of a cell, relative to this object

  Ref<GameBoardCellView> CellTemplate_;
  Ref<MeshRenderer> WayTemplate_;  // a piece of way, 1 m long along z
  Ref<MeshRenderer> Ground_;
  Ref<ThemeZone> Land_;  // zone of the region's theme, around the visible part of the board
  Vec2 Spacing_{0.14f, 0.3f};  // metres between neighbouring cells, by row and by column
  float GrandVorholdDistanceFromBoard_ = 2;  // metres from the last row, added to the space between rows
  Vec3 GrandVorholdTilt_{0, -40, 0};  // degrees by which the goal is turned
  Ref<AirshipController> Airship_;
  Ref<SoundSource> DoneSound_;  // played when a cell is completed
  Ref<ExplorationScoutModeCamera> Camera_;

  Surroundings air_;  // the region's air, with distances for a board of this size
  CellsOfBoard<GameBoardCellView> cells_;
  Ref<GameBoardCellView> selected_;
};

}  // namespace Vantor::ExplorationScoutMode
