/*
 * Joins the saved exploration progress with a playable board: picks the region, merges the last
 * run into the save, identifies rewards and prepares the next run. The save data is the lasting
 * record and board_ is filled from it, so code that changes one has to bring the other along.
 * FindNextObjective and HasUnclaimedReward do without board_ and use a temporary board with a copy
 * of the saved progress.
 */
#include "game/map/journey.h"

#include <algorithm>

#include "engine/math/random.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/map/game_board_explorer.h"
#include "game/map/objective_texts.h"

namespace Vantor::ExplorationScoutMode {

void MapOfRegions::Describe(TypeBuilder<MapOfRegions>& type) {
  type.Field("RegionList", &MapOfRegions::RegionList)
      .Field("RegionPool", &MapOfRegions::RegionPool)
      .Field("Explorer", &MapOfRegions::Explorer);
}

static ISaveDataStorage<SaveSystem::SaveData>& Storage() {
  return Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
}
SaveSystem::SaveData& Journey::Saved() { return *Storage().Data(); }
void Journey::Save() { Storage().Save({}); }

Journey::Journey(const MapOfRegions& map) : map_(map) {
  Save();  // takes over what another game in the same folder has explored
  RegenerateRegionForUser();
  // Comes after RegenerateRegionForUser, because SavedIn clears the id when the region has been
  // resized.
  std::string& id = Saved().ExplorationScoutSaveData.JourneyId;
  if (id.empty()) id = Guid::Random().ToString();
  LoadSaveDataIntoBoard();
  // The board is loaded twice: this copy keeps the state without the last run, and the second load
  // below brings in that run's results.
  beforeRun_ = std::make_unique<const GameBoard>(*board_);
  ApplyRunnerResultsToSave();
  LoadSaveDataIntoBoard();
  const auto isDone = [this](const auto& part) { return board_->GetCellForSelection(part.Selection).IsCompleted(); };
  // The earlier board is kept only if the last run touched a cell that is now complete and the
  // region as a whole is not.
  if (board_->IsComplete() || std::ranges::none_of(lastRun_.ProgressAtSelections, isDone)) beforeRun_ = nullptr;
  Save();
}

// ---- the region ----

const GameBoardConfiguration& Journey::ChooseRegion(const MapOfRegions& map) {
  ExplorationScoutSaveData& saved = Saved().ExplorationScoutSaveData;
  // The list comes first, in order: with three regions in it, counts 0 to 2 take the matching
  // entry, and from 3 on the pool is used. A negative count would wrap to a huge index, so it is
  // raised to 0.
  const auto completed = static_cast<std::size_t>(std::max(saved.NumRegionsCompleted, 0));
  if (completed < map.RegionList.size()) return assets->Get<GameBoardConfiguration>(map.RegionList[completed].Key());
  const int count = static_cast<int>(map.RegionPool.size());
  // The flag keeps the draw, so later calls find the same region. The pool must not be empty, as
  // the remainder below divides by its size; a saved index of 7 in a pool of 5 gives 7 % 5 = 2.
  if (!std::exchange(saved.CurrentRegionSelected, true))
    saved.CurrentRegionIndex = Random(Random::FreshSeed()).Below(count);
  // An update may have made the pool smaller.
  const auto chosen = static_cast<std::size_t>(std::max(saved.CurrentRegionIndex, 0) % count);
  return assets->Get<GameBoardConfiguration>(map.RegionPool[chosen].Key());
}

// The saved progress in this region. An update that has resized the region has taken it, since it no longer fits the
// cells; their rewards can be earned once more. Progress without a region's size is the first region's.
ExplorationScoutSaveData Journey::SavedIn(const GameBoardConfiguration& region) {
  // Works on a copy, so callers that just look leave the saved progress as it is;
  // RegenerateRegionForUser writes the copy back.
  ExplorationScoutSaveData saved = Saved().ExplorationScoutSaveData;
  const RegionDimensions size{region.Dimensions[0], region.Dimensions[1]};
  const RegionDimensions before = std::exchange(saved.CurrentRegionDimensions, size);
  if (before == size || before == RegionDimensions()) return saved;
  saved.Progress.Reset();
  saved.Selection = {};
  // The request ids in RewardAt contain this id, so a new one sets coming rewards apart from those
  // already taken. The constructor draws it when it finds none.
  saved.JourneyId.clear();
  return saved;
}

void Journey::RegenerateRegionForUser() {
  const GameBoardConfiguration& region = ChooseRegion(map_);
  Saved().ExplorationScoutSaveData = SavedIn(region);
  board_ = region.CreateRegion().CreateGameBoard();
}

bool Journey::TakeNewsThatGoalIsOpen() {
  bool& hasSeen = Saved().ExplorationScoutSaveData.HasSeenGrandVorholdUnlockedNotification;
  // While the goal is locked the flag is not touched. The first call after it opens sets the flag
  // and returns true, later ones return false.
  if (board_->GrandVorholdCell.IsCellLocked || std::exchange(hasSeen, true)) return false;
  Save();
  return true;
}

// ---- progress of runs ----

// The last run, without cells that an update has taken from the region.
static ExplorationScoutRunnerResults LastRunOn(const GameBoard& board) {
  ExplorationScoutRunnerResults run = Storage().Data()->LastScoutRunResults;
  std::erase_if(run.ProgressAtSelections, [&](const auto& part) { return !board.ContainsSelection(part.Selection); });
  return run;
}

static void AddResults(const ExplorationScoutRunnerResults& run, const GameBoard& board,
                       ExplorationScoutSaveData& saved) {
  if (run.ProgressAtSelections.empty()) return;
  saved.Selection = run.CurrentSelection();
  for (const auto& [selection, progress] : run.ProgressAtSelections) {
    const GameBoardCell& cell = board.GetCellForSelection(selection);
    // A cell that can be run once is credited with its full requirement, however little the run
    // achieved: 300 points out of 2000 are stored as the required 2000.
    const bool isDoneAtOnce = cell.CellReplay == CellReplay::OneTime;
    saved.Progress.CombineCellProgress(selection, isDoneAtOnce ? cell.CompletionCriteria.Required() : progress);
  }
  for (const GameBoardSelection& cell : run.ScoutedCells) saved.Progress.AddScoutedCell(cell);
}

void Journey::ApplyRunnerResultsToSave() {
  lastRun_ = LastRunOn(*board_);
  // Cleared once copied, so that the next Journey does not add the same run again; the
  // constructor's last Save stores this together with the merged progress.
  Saved().LastScoutRunResults = {};
  AddResults(lastRun_, *board_, Saved().ExplorationScoutSaveData);
}

// The player's cell; in a region where he has none yet, one of its starting cells.
static GameBoardSelection PlaceOn(const GameBoard& board, const GameBoardSelection& saved) {
  if (board.ContainsSelection(saved) && board.GetCellForSelection(saved).IsOpen()) return saved;
  const std::vector<BoardPlace>& starts = board.config.StartingCells;
  const int drawn = Random(Random::FreshSeed()).Below(static_cast<int>(starts.size()));
  return {.Coordinates = OnBoard(starts[static_cast<std::size_t>(drawn)])};
}

void Journey::LoadSaveDataIntoBoard() {
  const ExplorationScoutSaveData& saved = Saved().ExplorationScoutSaveData;
  // Progress goes first, since PlaceOn asks the board whether the saved cell is open.
  board_->ApplyProgress(saved.Progress);
  board_->RegionIndex = saved.NumRegionsCompleted;
  SetStartingSelection(saved.Selection);
}

void Journey::SetStartingSelection(const GameBoardSelection& selection) {
  ChangeSelection(PlaceOn(*board_, selection));
}

void Journey::ChangeSelection(const GameBoardSelection& selection) {
  board_->Selection = Saved().ExplorationScoutSaveData.Selection = selection;
}

// Repeats the constructor's steps on temporary data, so the answer includes a last run that no
// Journey has merged yet, and leaves that run in the save. No value is returned if the cell found
// has no objective left.
std::optional<Journey::OpenObjective> Journey::FindNextObjective(const MapOfRegions& map) {
  GameBoard board(ChooseRegion(map));
  ExplorationScoutSaveData saved = SavedIn(board.config);
  AddResults(LastRunOn(board), board, saved);
  board.ApplyProgress(saved.Progress);
  const GameBoardSelection next = board.FindNext(PlaceOn(board, saved.Selection));
  const GameBoardCell& cell = std::as_const(board).GetCellForSelection(next);
  const LandmarkObjectives* const task = cell.CompletionCriteria.Next(cell.Progress);
  if (!task) return std::nullopt;
  return OpenObjective{*task, CellCompletionCriteria::Counted(*task, cell.Progress)};
}

std::string Journey::NextTask(const MapOfRegions& map) {
  const std::optional<OpenObjective> next = FindNextObjective(map);
  return next ? ShortTaskText(next->Objective, next->Done) : "";
}

std::optional<TaskOfRun> Journey::TaskAfterRunFromHub(const MapOfRegions& map) {
  const std::optional<OpenObjective> next = FindNextObjective(map);
  if (!next) return std::nullopt;
  const float done = ShareDone(next->Objective, next->Done);
  return TaskOfRun{texts->Find("Map_OnlyFromMap"), CountText(next->Objective, next->Done), done, done};
}

// ---- rewards ----

bool Journey::HasUnclaimedReward(const MapOfRegions& map) {
  GameBoard board(ChooseRegion(map));
  // Reads merged progress only; unlike in FindNextObjective, the last run is not added.
  board.ApplyProgress(SavedIn(board.config).Progress);
  bool waits = board.GrandVorholdCell.HasRewardToTake();
  for (const auto& [place, cell] : std::as_const(board.Grid)) waits |= cell.HasRewardToTake();
  return waits;
}

// The request id depends on journey, region and place alone, so asking again for the same reward
// yields the same id. At region index 2 the goal's id ends in "region 2 goal". For the ware, a
// landmark takes precedence over a chest.
Journey::CellReward Journey::RewardAt(const GameBoardSelection& selection) const {
  const GameBoardCell& cell = std::as_const(*board_).GetCellForSelection(selection);
  const std::string place = cell.IsGrandVorhold ? "goal" : Coordinates(selection.Coordinates).ToString();
  return {.Ware = cell.IsGrandVorhold ? "map_region"
                  : cell.HasLandmark  ? "map_landmark"
                                      : "map_chest",
          .With = {.RequestId = Format("{0} region {1} {2}", Saved().ExplorationScoutSaveData.JourneyId,
                                     board_->RegionIndex, place)}};
}

void Journey::HandleTreasureOpened(const GameBoardSelection& selection) {
  ExplorationScoutSaveData& saved = Saved().ExplorationScoutSaveData;
  if (selection.IsGrandVorhold) {
    // The region is closed in the save first, because ChooseRegion picks the next one from the
    // saved state.
    saved.CompleteRegion();
    RegenerateRegionForUser();
    LoadSaveDataIntoBoard();
  } else {
    Save();  // takes over the chests that another game in the same folder has opened
    saved.Progress.AddFoundTreasureChest(selection.Coordinates);
    board_->GetCellForSelection(selection).HasTreasure = false;
  }
  Save();
}

// ---- the next run ----

MoveDirection Journey::DetermineMoveDirection() const {
  const Coordinates now = board_->Selection.Coordinates;
  // Each call uses up the move: going from row 1 to row 2 in the same column gives a single step,
  // but a second call without a new selection gets a zero offset and returns None.
  return GameBoardExplorer::DirectionFromCellOffset(now - std::exchange(previousSelection_, now));
}

template <class T>
static Ref<T> RoadFrom(const AssetLink<T>& link) {
  // An empty link is valid and yields null; a link that names a road which does not load throws
  // instead.
  if (!link) return nullptr;
  if (T* const road = link.LoadNow()) return road;
  throw NotFound("The map has no road " + link.Key());
}

std::unique_ptr<ExplorationScoutRunnerArguments> Journey::SetupRunnerArguments(
    const Ref<TrackSystemConfiguration>& configuration) const {
  const GameBoardCell& cell = std::as_const(*board_).GetCellForSelection(board_->Selection);
  auto arguments = std::make_unique<ExplorationScoutRunnerArguments>();
  arguments->TrackSystemConfiguration = configuration ? configuration : RoadFrom(cell.TrackSystemConfiguration);
  arguments->TrackOrchestratorConfiguration = RoadFrom(cell.OrchestratorConfiguration);
  // The run shares this board rather than getting a copy, so progress added to it during the run
  // is visible here too.
  arguments->GameBoard = board_;
  arguments->MoveDirection = DetermineMoveDirection();
  return arguments;
}

}  // namespace Vantor::ExplorationScoutMode
