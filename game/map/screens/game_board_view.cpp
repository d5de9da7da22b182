/*
 * Builds the board out of cell views and pieces of way, and animates it after a run. SetGameBoard
 * starts from nothing: land, cells, goal, ways, then camera and selection. The goal has to be the
 * last view added, because the ways and GetGrandVorholdCellView take the back of the list for it.
 * Follow keeps the existing views and lets them finish or unveil one after the other. Taps on the
 * views are passed on through the board's own CellClicked.
 */
#include "game/map/screens/game_board_view.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "engine/rendering/daylight.h"
#include "engine/rendering/renderer.h"

namespace Vantor::ExplorationScoutMode {

static constexpr float CellRadius = 0.46f;  // metres; distance from a cell's centre at which ways begin and end
static constexpr float GoalDepth = 0.4f;  // metres from the goal's centre to its gate, where ways end

void GameBoardView::Describe(TypeBuilder<GameBoardView>& type) {
  type.Field("CellTemplate", &GameBoardView::CellTemplate_)
      .Field("WayTemplate", &GameBoardView::WayTemplate_)
      .Field("Ground", &GameBoardView::Ground_)
      .Field("Land", &GameBoardView::Land_)
      .Field("Spacing", &GameBoardView::Spacing_)
      .Field("GrandVorholdDistanceFromBoard", &GameBoardView::GrandVorholdDistanceFromBoard_)
      .Field("GrandVorholdTilt", &GameBoardView::GrandVorholdTilt_)
      .Field("Airship", &GameBoardView::Airship_)
      .Field("DoneSound", &GameBoardView::DoneSound_)
      .Field("Camera", &GameBoardView::Camera_);
}

Vec3 GameBoardView::PlaceOf(Coordinates cell) const {
  // A cell is one metre wide, so a step is one metre plus the spacing. With the default spacing,
  // cell (2, 0, 1) lies at x = 2.28 and z = 1.3.
  return {static_cast<float>(cell.X) * (1 + Spacing_.x), 0, static_cast<float>(cell.Z) * (1 + Spacing_.y)};
}

void GameBoardView::Clear() {
  // Everything below this object goes, so whatever should outlast a rebuild has to hang elsewhere
  // in the scene.
  Owner().DestroyChildren();
  cells_.clear();
}

void GameBoardView::SetGameBoard(const GameBoard& gameBoard) {
  Clear();
  SetLand(gameBoard.config);
  for (const auto& [place, cell] : gameBoard.Grid)
    AddCell("Cell " + place.ToString(), PlaceOf(place), {.Coordinates = place}, cell);
  const auto [depth, width] = gameBoard.config.Dimensions;
  // The far corner of the grid, from which the goal's place follows. With 5 rows, 3 columns and
  // the default distances it is x = 4.56, z = 2.6, so the goal stands at x = 6.7, z = 1.3, in the
  // middle of the board's width.
  const Vec3 last = PlaceOf({depth - 1, 0, width - 1});
  AddCell("GrandVorhold", {last.x + GrandVorholdDistanceFromBoard_ + Spacing_.x, 0, last.z / 2},
          {.IsGrandVorhold = true}, gameBoard.GrandVorholdCell)
      .Owner()
      .SetLocalRotation(Euler(GrandVorholdTilt_));
  AddWays(gameBoard);
  Camera_->FollowGameBoard(*this);
  // Needs the finished views: it looks one up and sends the airship to its position.
  SetSelection(gameBoard.Selection);
}

void GameBoardView::SetLand(const GameBoardConfiguration& region) {
  Land_->Theme = region.Theme;
  Ground_->Mesh = region.Ground;
  if (region.Theme) air_ = *region.Theme;
  air_.Mist = Lerp(air_.Mist, air_.Fog, 0.75f);  // the mist around the board is denser than below a road
  // These distances must be set after the theme is copied, since the copy replaces the whole of
  // air_.
  air_.FogStart = 9;
  air_.FogEnd = 60;
  air_.MistTop = -0.3f;
  air_.MistBottom = -2.6f;
  const Colour sky = air_.SkyTint;
  air_ = Lerp(air_, AtThisHour(air_, renderer->Globals), 0.8f);  // in full, night would hide the cells
  air_.SkyTint = sky;  // a tint would darken the gaps between the rocks, but not the mist
}

// The renderer gets the address, not a copy, so a later SetLand changes the air without another
// call here.
void GameBoardView::OnEnable() { renderer->SurroundingsOverride = &air_; }
void GameBoardView::OnDisable() {  // the next map may already have set its own air
  if (renderer->SurroundingsOverride == &air_) renderer->SurroundingsOverride = nullptr;
}

GameBoardCellView& GameBoardView::AddCell(const std::string& name, Vec3 place, const GameBoardSelection& selection,
                                          const GameBoardCell& cell) {
  GameBoardCellView& view = Instantiate(*CellTemplate_, &Owner());
  view.Owner().SetName(name);
  view.Owner().SetLocalPosition(place);
  view.SetGameBoardCell(selection, cell);
  // Listeners subscribe once to the board and need not follow the views, which are replaced with
  // each new board.
  view.Clicked.Add(this, [this](const GameBoardSelection& clicked) { CellClicked(clicked); });
  cells_.push_back(&view);
  return view;
}

// Ways that several lanes share are drawn once.
void GameBoardView::AddWays(const GameBoard& board) {
  const Vec3 gate = cells_.back()->Owner().LocalPosition() - Vec3(GoalDepth, 0, 0);
  std::vector<std::pair<Vec3, Vec3>> known;
  for (const auto& lane : board.config.Lanes) {
    for (std::size_t i = 0; i < lane.size(); ++i) {
      // The last cell of a lane leads to the gate: a lane A, B, C gives A to B, B to C and C to
      // gate. Equal coordinates give exactly equal positions, so comparing the floats finds
      // repeated steps. Direction counts: B to A would be another step.
      const std::pair step(PlaceOf(OnBoard(lane[i])), i + 1 < lane.size() ? PlaceOf(OnBoard(lane[i + 1])) : gate);
      if (std::ranges::count(known, step)) continue;
      known.push_back(step);
      AddWay(step.first, step.second);
    }
  }
}

void GameBoardView::AddWay(Vec3 from, Vec3 to) {
  MeshRenderer& way = Instantiate(*WayTemplate_, &Owner());
  // Both ends must be more than two cell radii apart, or they would cross. Neighbours 1.14 m apart
  // leave a way of 0.22 m. The template is 1 m long, so the length serves directly as its scale
  // along z.
  const Vec3 along = Normalized(to - from);
  from += along * CellRadius;
  to -= along * CellRadius;
  way.Owner().SetLocalPosition((from + to) / 2.f);
  way.Owner().SetLocalRotation(LookRotation(to - from));
  way.Owner().SetLocalScale({1, 1, Distance(from, to)});
}

// ---- progress and the player's cell ----

Sequence GameBoardView::Follow(const ExplorationScoutRunnerResults& run, const GameBoard& gameBoard) {
  // The calls run later, while the sequence plays. With two completed cells it lasts 0.3 + 2 *
  // 0.45 + 0.35 + 0.6 = 2.15 seconds.
  Sequence news = StartSequence(this);
  news.AppendInterval(0.3f);
  for (const auto& [place, progress] : run.ProgressAtSelections) {
    const GameBoardCell& cell = gameBoard.GetCellForSelection(place);
    if (!cell.IsCompleted()) continue;
    // The place is copied because the run's results need not live as long as the animation; the
    // cell is a reference into gameBoard, which must.
    news.AppendCall([this, place, &cell] {
      SetSelection(place);
      ViewAt(place).Finish(cell);
      DoneSound_->Play();
    });
    news.AppendInterval(0.45f);
  }
  news.AppendCall([this, &gameBoard] {
    for (const auto& [place, cell] : gameBoard.Grid) {
      GameBoardCellView& view = ViewAt({.Coordinates = place});
      // Cells that were open before have lost their clouds already, so this picks the newly opened
      // ones.
      if (cell.IsOpen() && view.IsVeiled()) view.Unveil(cell);
    }
  });
  news.AppendInterval(0.35f);
  // The finished cells have drawn the highlight and the airship along; now both go to the player's
  // selected cell.
  news.AppendCall([this, &gameBoard] { SetSelection(gameBoard.Selection); });
  news.AppendInterval(0.6f);
  return news;
}

Vec3 GameBoardView::GetCenterAxisOfBoard() const {
  const auto corners = GetCorners();
  // Corners 0 and 2 are read as lying in the first and the last column. The result stays level
  // with this object along x.
  const float across = corners[2]->Owner().Position().z - corners[0]->Owner().Position().z;
  return Owner().Position() + Vec3(0, 0, across / 2);
}

Vec3 GameBoardView::GetPositionFromCoordinates(Coordinates coordinates) const {
  // The goal has no coordinates in the grid, so the reserved pair is translated into a selection
  // that ViewAt can find.
  const bool isGoal = coordinates == GrandVorholdCoordinates;
  return ViewAt({.Coordinates = coordinates, .IsGrandVorhold = isGoal}).Owner().Position();
}

void GameBoardView::SetSelection(const GameBoardSelection& selection) {
  if (selected_) selected_->SetSelected(false);
  selected_ = &ViewAt(selection);
  selected_->SetSelected(true);
  MoveAirshipToCoordinates(selection.IsGrandVorhold ? GrandVorholdCoordinates : Coordinates(selection.Coordinates));
}

void GameBoardView::MoveAirshipToCoordinates(Coordinates coordinates) {
  Airship_->MoveAirshipToPosition(GetPositionFromCoordinates(coordinates) + Up * Airship_->AirshipHeight());
}

}  // namespace Vantor::ExplorationScoutMode
