/*
 * Carries the player's progress in a circle between the older map and its runs. RunSetup adds the
 * last run's results to the save data, builds the region's board from that data, and gives the
 * board to the view, the camera and the HUD. HandlePlayButton leaves the board on the BlackBoard
 * and starts RunOnOlderMap, which follows the run and stores its progress in LastRunResults, where
 * the next RunSetup finds it. The save data and the BlackBoard are the only links between the two
 * halves.
 */
#include "samples/older/map/exploration_mode_game_lifetime.h"

#include <algorithm>

#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/account/records/save_data.h"
#include "game/game_events.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::ExplorationMode {

static ISaveDataStorage<SaveSystem::SaveData>& Saves() {
  return Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
}

Routine RunOnOlderMap::Follow() {
  // The explorer lives in the coroutine's frame, so the listener's reference to it holds across
  // the waits below.
  GameBoardExplorer explorer(BlackBoard::ExplorationRunnerArguments->GameBoard);
  GameEvents::Listen(
      GameEvents::RunDistanceChanged,
      [&explorer](float metres) {
        if (explorer.MoveOrEndRun(metres).ShouldEndRun) IRunnerGameLifetime::ActiveInstance()->HandleEndRun();
      },
      this);
  const auto isRunning = [] {
    const auto* const run = IRunnerGameLifetime::ActiveInstance();
    return run && run->IsRunning();
  };
  // This component is added before the run's scene is loaded, so at first no run is active.
  // Without this wait the next one would be over at once, and a run of no metres would be stored.
  co_await Until(isRunning);
  co_await Until([isRunning] { return !isRunning(); });
  // The list also holds the cell on which the run stopped, completed or not, so partial progress
  // counts.
  Saves().Data()->LastRunResults.ProgressAtSelections = explorer.GetAllCellProgress();
  Saves().Save({});
  Destroy(this);
}

void ExplorationModeGameLifetime::Describe(TypeBuilder<ExplorationModeGameLifetime>& type) {
  type.Base<GameLifetime>()
      .Field("GameBoardConfiguration", &ExplorationModeGameLifetime::GameBoardConfiguration_)
      .Field("BoardView", &ExplorationModeGameLifetime::BoardView_)
      .Field("Camera", &ExplorationModeGameLifetime::Camera_)
      .Field("HUD", &ExplorationModeGameLifetime::HUD_);
}

Routine ExplorationModeGameLifetime::RunSetup() {
  // The results must be in the save data before the board is built from it, or the map would show
  // the state before the run.
  ApplyRunnerResultsToSave();
  LoadSaveDataIntoBoard();
  HUD_->PlayButtonSelected.Add(this, &ExplorationModeGameLifetime::HandlePlayButton);
  co_await Services().SceneLoader().UnloadLoadingScene();
}

void ExplorationModeGameLifetime::ApplyRunnerResultsToSave() {
  SaveSystem::SaveData& all = *Saves().Data();
  ExplorationSaveData& saved = all.ExplorationSaveData;
  saved.Selection = all.LastRunResults.CurrentSelection();
  for (const auto& [selection, progress] : all.LastRunResults.ProgressAtSelections)
    saved.Progress.CombineCellProgress(selection, progress);
  // Clearing keeps the same run from being added again the next time the map opens. The change
  // reaches storage with the Save at the end of LoadSaveDataIntoBoard.
  all.ClearLastRunResults();
}

// The landmarks keep their random places until the region is completed.
std::shared_ptr<GameBoard> ExplorationModeGameLifetime::RegenerateRegionForUser() {
  // Keeps a board together with the configuration it was built from. Own must stay declared before
  // Board, because members are initialised in that order and Board's initialiser reads *Own.
  struct Region {
    explicit Region(Owned<GameBoardConfiguration> own) : Own(std::move(own)), Board(*Own) {}
    Owned<GameBoardConfiguration> Own;
    GameBoard Board;
  };
  ExplorationSaveData& saved = Saves().Data()->ExplorationSaveData;
  // Lanes and landmarks are changed below, so this works on a copy; the configuration in the scene
  // serves every region.
  Owned<GameBoardConfiguration> own = Copy(*GameBoardConfiguration_);
  own->Lanes.clear();  // without lanes a run may begin on any cell
  std::vector<BoardPlace>& places = saved.LandmarkCoordinates;
  const auto [depth, width] = own->Dimensions;
  const auto isOutside = [&](BoardPlace place) { return place[0] >= depth || place[1] >= width; };
  // New places are drawn when the saved ones don't fit: after a completed region the list is
  // empty, and a changed configuration may have another number of landmarks or a smaller board.
  // With dimensions 3 by 5, {2, 4} still fits and {3, 0} does not.
  if (places.size() != own->Landmarks.size() || std::ranges::any_of(places, isOutside)) {
    std::vector<BoardPlace> all;
    for (int x = 0; x < depth; ++x)
      for (int y = 0; y < width; ++y) all.push_back({x, y});
    // `places` refers to the save data, so the drawn places are kept for the next visit. As the
    // items are unique, no two landmarks share a cell.
    places = RandomUtilities::GetUniqueRandomItems(all, static_cast<int>(own->Landmarks.size()));
  }
  for (std::size_t i = 0; i < places.size(); ++i) own->Landmarks[i].Coordinates = places[i];

  const auto region = std::make_shared<Region>(std::move(own));
  GameBoard& board = region->Board;
  for (auto [place, cell] : board.Grid) {
    cell.CellState = ExplorationScoutMode::CellState::Scouted;
    // Progress goes in before the check below, since it decides whether the cell counts as
    // completed and keeps its landmark.
    board.AddProgress({.Coordinates = place}, OnBoard(saved.Progress.GetProgressAtCoordinates(place)));
    if (!cell.IsCompleted()) cell.Landmark = {};  // still to be found
  }
  board.AddProgress({.IsGrandVorhold = true}, OnBoard(saved.Progress.GrandVorholdProgress()));
  // A selection that this board doesn't have is ignored, and the board keeps its own.
  if (board.ContainsSelection(saved.Selection)) board.Selection = saved.Selection;
  board.RegionIndex = saved.NumRegionsCompleted;
  // The pointer leads to the board but owns the whole Region, so the configuration lives as long
  // as anyone holds the board.
  return {region, &board};
}

void ExplorationModeGameLifetime::LoadSaveDataIntoBoard() {
  ExplorationSaveData& saved = Saves().Data()->ExplorationSaveData;
  gameBoard_ = RegenerateRegionForUser();
  if (gameBoard_->IsComplete()) {
    saved.CompleteRegion();
    // CompleteRegion has emptied the landmark places and the progress, so this second call builds
    // a fresh region.
    gameBoard_ = RegenerateRegionForUser();
  }
  // The controller keeps a reference to the board, so it is made once the final board is known. It
  // must also come before the HUD, whose click listener relies on the selection being up to date.
  controller_.emplace(*BoardView_, *gameBoard_);
  Camera_->FollowGameBoard(*BoardView_);
  HUD_->SetGameBoardToWatch(*gameBoard_);
  const bool isOpen = !gameBoard_->GrandVorholdCell.IsCellLocked;
  // The exchange is reached only when the goal is open. It sets the flag and returns the old
  // value, so the notification appears once in each region.
  if (isOpen && !std::exchange(saved.HasSeenGrandVorholdUnlockedNotification, true))
    HUD_->ShowGrandVorholdNotification();
  Saves().Save({});
}

void ExplorationModeGameLifetime::HandlePlayButton(const std::string& sceneName) {
  // The arguments must be in place before RunOnOlderMap is added, because Follow reads them as it
  // starts. They share ownership of the board, which therefore outlives this scene.
  BlackBoard::ExplorationRunnerArguments = std::make_unique<ExplorationRunnerArguments>(gameBoard_);
  ApplicationLifetime::Instance()->Owner().Add<RunOnOlderMap>();
  BlackBoard::GameMode = GameMode::Exploration;  // after the run the game returns to this map
  ExplorationController::StartWithoutHub();
  EndGame();
  Services().SceneLoader().LoadAndActivateScene(sceneName, true);
}

}  // namespace Vantor::ExplorationMode
