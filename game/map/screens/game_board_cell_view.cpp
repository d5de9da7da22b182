/*
 * Turns the state of one board cell into what the player sees and touches: which meshes are
 * active, how the tile is tinted, which walls stand. The cell is not kept; Refresh derives the
 * look from the one passed in, and just the place and the open flag stay behind. Finish and Unveil
 * call Refresh first, so the final state is set before they animate towards it. A tap leaves
 * through Clicked with the stored place, so SetGameBoardCell has to run before selection, touch
 * area or taps mean anything.
 */
#include "game/map/screens/game_board_cell_view.h"

#include "game/map/screens/game_board_view.h"

namespace Vantor::ExplorationScoutMode {

void GameBoardCellView::Describe(TypeBuilder<GameBoardCellView>& type) {
  using View = GameBoardCellView;
  type.Field("Tile", &View::Tile_)
      .Field("UnscoutedMeshObject", &View::UnscoutedMeshObject_)
      .Field("ScoutedMeshObject", &View::ScoutedMeshObject_)
      .Field("ExploredMeshObject", &View::ExploredMeshObject_)
      .Field("GrandVorholdObject", &View::GrandVorholdObject_)
      .Field("SelectionHighlight", &View::SelectionHighlight_)
      .Field("LandMarkObject", &View::LandMarkObject_)
      .Field("TreasureChestObject", &View::TreasureChestObject_)
      .Field("TreasurePickupFX", &View::TreasurePickupFX_)
      .Field("DoneFX", &View::DoneFX_)
      .Field("WallNorthMeshObject", &View::WallNorthMeshObject_)
      .Field("WallEastMeshObject", &View::WallEastMeshObject_)
      .Field("WallSouthMeshObject", &View::WallSouthMeshObject_)
      .Field("WallWestMeshObject", &View::WallWestMeshObject_);
}

void GameBoardCellView::SetGameBoardCell(const GameBoardSelection& place, const GameBoardCell& cell) {
  place_ = place;
  Refresh(cell);
}

void GameBoardCellView::Refresh(const GameBoardCell& cell) {
  isOpen_ = cell.IsOpen();
  const bool isDone = cell.IsCompleted(), hasChest = cell.HasRewardToTake();
  const bool isScouted = cell.CellState == CellState::Scouted || cell.StartingCell;
  // A cell in none of these states gets neither a tile nor one of the three state meshes, which
  // leaves a gap in the board.
  const bool isThere = isScouted || isDone || cell.CellState == CellState::Unscouted;
  const bool isCell = !cell.IsGrandVorhold;
  constexpr Colour Hidden = Colour::Hex(0x9DB1BEFF);
  Tile_->Owner().SetActive(isCell && isThere);
  // Completed wins over scouted. The scouted tint goes a quarter of the way to white: a channel of
  // 0.6 becomes 0.7.
  Tile_->Tint = isDone ? cell.CellColor : isScouted ? Lerp(cell.CellColorLight, Colour{1, 1, 1, 1}, 0.25f) : Hidden;
  GrandVorholdObject_->SetActive(!isCell);
  ExploredMeshObject_->SetActive(isCell && isDone);
  ScoutedMeshObject_->SetActive(isCell && !isDone && isScouted);
  UnscoutedMeshObject_->SetActive(isCell && isThere && !isDone && !isScouted);
  LandMarkObject_->Mesh = cell.Landmark;
  // A starting cell counts as scouted for its tile and mesh, but its landmark waits until
  // CellState itself says so or the cell is done.
  LandMarkObject_->Owner().SetActive(cell.HasLandmark && (isDone || cell.CellState == CellState::Scouted));
  TreasureChestObject_->SetActive(hasChest);
  if (hasChest) {  // the chest bounces to invite a tap
    const float height = TreasureChestObject_->LocalPosition().y + 0.1f;
    MoveLocalTo(*TreasureChestObject_, 1, height, 0.4f).SetLoops(-1, LoopStyle::BackAndForth);
  }
  ShowWalls(isDone ? cell.CellWalls : CellWalls::None);
}

void GameBoardCellView::ShowWalls(CellWalls sides) {
  WallNorthMeshObject_->SetActive(HasAll(sides, CellWalls::North));
  WallEastMeshObject_->SetActive(HasAll(sides, CellWalls::East));
  WallSouthMeshObject_->SetActive(HasAll(sides, CellWalls::South));
  WallWestMeshObject_->SetActive(HasAll(sides, CellWalls::West));
}

void GameBoardCellView::SetSelected(bool selected) {
  SelectionHighlight_->SetActive(selected && !place_.IsGrandVorhold);
}

Bounds GameBoardCellView::TouchArea() const {
  const float size = CellScale(), height = place_.IsGrandVorhold ? 1.8f : 0.5f;
  // The centre is raised by half the height, so the box stands on the cell's origin: the goal's
  // reaches from 0 to 1.8 m above it.
  return {Owner().Position() + Up * (height / 2), Vec3(size, height, size) / 2.f};
}

engine::Rect GameBoardCellView::PlaceOnScreen(const Camera& eye) const {
  const Bounds area = TouchArea();
  const Vec3 min = area.Min(), max = area.Max();
  // Starts as a single projected corner, not as an empty rectangle, which would pull the pixel
  // origin into the result. Which corners end up outermost depends on the camera, so the loop
  // projects the whole box.
  engine::Rect place{Vec2(eye.ScreenPoint(min)), Vec2(eye.ScreenPoint(min))};
  for (const float x : {min.x, max.x})
    for (const float y : {min.y, max.y})
      for (const float z : {min.z, max.z}) {
        const auto corner = Vec2(eye.ScreenPoint({x, y, z}));
        place = {glm::min(place.Min, corner), glm::max(place.Max, corner)};
      }
  return place;
}

void GameBoardCellView::OnPointerClick() {
  const auto* const board = Owner().FindInParents<GameBoardView>();
  if (!isOpen_ || (board && board->IsBusy)) return;
  if (!TreasureChestObject_->ActiveItself()) {  // the chest opens instead
    KillTweens(Owner(), true);  // the next one would take the swollen cell for its size
    PunchScale(Owner(), Vec3(0.5f), 0.2f);
  }
  Clicked(place_);
}

void GameBoardCellView::Finish(const GameBoardCell& cell) {
  Refresh(cell);
  for (SceneObject* const sign : {ExploredMeshObject_.Get(), TreasureChestObject_.Get()}) {
    // The target size is read from the object itself, so it must be at full size at this moment.
    const Vec3 size = sign->LocalScale();
    sign->SetLocalScale(size * 0.05f);
    ScaleTo(*sign, size, 0.45f).SetEase(Ease::OutBack);
  }
  PunchScale(Owner(), Vec3(0.12f), 0.35f, 4);
  FX::SpawnAndPlayAt(*DoneFX_, Owner().Position());
}

void GameBoardCellView::Unveil(const GameBoardCell& cell) {
  Refresh(cell);
  SceneObject& clouds = *UnscoutedMeshObject_;
  // Refresh has just hidden the clouds of the opened cell. They are shown again to be seen sinking
  // and flattening, and IsVeiled stays true until they are gone.
  clouds.SetActive(true);
  MoveLocalTo(clouds, 1, 0.3f, 0.6f).SetEase(Ease::InQuad);
  ScaleTo(clouds, {2.1f, 0.02f, 2.1f}, 0.6f).SetEase(Ease::InQuad).OnComplete([&clouds] { clouds.SetActive(false); });
}

Routine GameBoardCellView::OpenTreasure() {
  SceneObject& chest = *TreasureChestObject_;
  const Vec3 size = chest.LocalScale();
  FX::SpawnAndPlayAt(*TreasurePickupFX_, chest.Position());
  Sequence opening = StartSequence(this);
  opening.Append(ScaleTo(chest, size * 2.f, 0.5f).SetEase(Ease::OutBack))
      .Append(TurnBy(chest, {0, 360, 0}, 0.25f))
      .Append(ScaleTo(chest, size * 0.25f, 0.25f));
  co_await opening;
  chest.SetActive(false);
  // The animation ends at a quarter of the size. The full one is put back because Finish and the
  // next opening measure the chest.
  chest.SetLocalScale(size);
}

}  // namespace Vantor::ExplorationScoutMode
