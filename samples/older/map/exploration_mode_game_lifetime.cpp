#include "samples/older/map/exploration_mode_game_lifetime.h"

#include <algorithm>

#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/game_events.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::ExplorationMode {

void RunOnOlderMap::Begin(std::shared_ptr<const GameBoard> board) {
  explorer_ = std::make_unique<GameBoardExplorer>(std::move(board));
  GameEvents::Listen(
      GameEvents::RunDistanceChanged,
      [this](float metres) {
        if (explorer_->MoveOrEndRun(metres).ShouldEndRun) IRunnerGameLifetime::ActiveInstance()->HandleEndRun();
      },
      this);
}

void ExplorationModeGameLifetime::Describe(TypeBuilder<ExplorationModeGameLifetime>& type) {
  type.Base<GameLifetime>()
      .Field("GameBoardConfiguration", &ExplorationModeGameLifetime::GameBoardConfiguration_)
      .Field("HUD", &ExplorationModeGameLifetime::HUD_);
}

Routine ExplorationModeGameLifetime::RunSetup() {
  saved_ = ExplorationSaveData::Load();
  ApplyRunnerResultsToSave();
  LoadSaveDataIntoBoard();
  HUD_->PlayButtonSelected.Add(this, &ExplorationModeGameLifetime::HandlePlayButton);
  co_await Services().SceneLoader().UnloadLoadingScene();
}

void ExplorationModeGameLifetime::ApplyRunnerResultsToSave() {
  auto* const run = ApplicationLifetime::Instance()->Owner().Find<RunOnOlderMap>();
  if (!run) return;
  for (const ProgressAtSelection& cell : run->Explorer().GetAllCellProgress()) {
    saved_.Progress.CombineCellProgress(cell.Selection, cell.Progress);
    saved_.Selection = cell.Selection;
  }
  Destroy(run);
}

// The landmarks keep their random places until the region is completed.
std::shared_ptr<GameBoard> ExplorationModeGameLifetime::RegenerateRegionForUser() {
  struct Region {
    explicit Region(Owned<GameBoardConfiguration> own) : Own(std::move(own)), Board(*Own) {}
    Owned<GameBoardConfiguration> Own;
    GameBoard Board;
  };
  Owned<GameBoardConfiguration> own = Copy(*GameBoardConfiguration_);
  own->Lanes.clear();  // without lanes a run may begin on any cell
  std::vector<BoardPlace>& places = saved_.LandmarkCoordinates;
  const auto [depth, width] = own->Dimensions;
  const auto isOutside = [&](BoardPlace place) { return place[0] >= depth || place[1] >= width; };
  if (places.size() != own->Landmarks.size() || std::ranges::any_of(places, isOutside)) {
    std::vector<BoardPlace> all;
    for (int x = 0; x < depth; ++x)
      for (int y = 0; y < width; ++y) all.push_back({x, y});
    places = RandomUtilities::GetUniqueRandomItems(all, static_cast<int>(own->Landmarks.size()));
  }
  for (std::size_t i = 0; i < places.size(); ++i) own->Landmarks[i].Coordinates = places[i];

  const auto region = std::make_shared<Region>(std::move(own));
  GameBoard& board = region->Board;
  for (auto [place, cell] : board.Grid) {
    cell.CellState = ExplorationScoutMode::CellState::Scouted;
    board.AddProgress({.Coordinates = place}, OnBoard(saved_.Progress.GetProgressAtCoordinates(place)));
    if (!cell.IsCompleted()) cell.Landmark = {};  // still to be found
  }
  board.AddProgress({.IsGrandVorhold = true}, OnBoard(saved_.Progress.GrandVorholdProgress()));
  if (board.ContainsSelection(saved_.Selection)) board.Selection = saved_.Selection;
  board.RegionIndex = saved_.NumRegionsCompleted;
  return {region, &board};
}

void ExplorationModeGameLifetime::LoadSaveDataIntoBoard() {
  gameBoard_ = RegenerateRegionForUser();
  if (gameBoard_->IsComplete()) {
    saved_.CompleteRegion();
    gameBoard_ = RegenerateRegionForUser();
  }
  HUD_->SetGameBoardToWatch(*gameBoard_);
  const bool isOpen = !gameBoard_->GrandVorholdCell.IsCellLocked;
  if (isOpen && !std::exchange(saved_.HasSeenGrandVorholdUnlockedNotification, true))
    HUD_->ShowGrandVorholdNotification();
  saved_.Save();
}

void ExplorationModeGameLifetime::HandlePlayButton(const std::string& sceneName) {
  ApplicationLifetime::Instance()->Owner().Add<RunOnOlderMap>().Begin(gameBoard_);
  BlackBoard::GameMode = GameMode::Exploration;  // after the run the game returns to this map
  ExplorationController::StartWithoutHub();
  EndGame();
  Services().SceneLoader().LoadAndActivateScene(sceneName, true);
}

}  // namespace Vantor::ExplorationMode
