#include "game/map/journey.h"

#include <algorithm>

#include "engine/log/log.h"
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
  RegenerateRegionForUser();
  KeepBoardBeforeRun();
  ApplyRunnerResultsToSave();
  LoadSaveDataIntoBoard();
  DropBoardBeforeRunUnlessCellsAreDone();
  Save();
}

// ---- the region ----

// Null, with an error in the log, if the region's file is missing. The next region of the list is used then.
static const GameBoardConfiguration* Known(const AssetLink<GameBoardConfiguration>& region) {
  const auto* const found = region.LoadNow();
  if (!found) LogError("The map has no region " + region.Key());
  return found;
}

const GameBoardConfiguration& Journey::ChooseRegion(const MapOfRegions& map) {
  ExplorationScoutSaveData& saved = Saved().ExplorationScoutSaveData;
  int before = std::max(saved.NumRegionsCompleted, 0);
  for (const auto& region : map.RegionList) {
    const auto* const found = Known(region);
    if (found && before-- == 0) return *found;
  }
  const auto& pool = map.RegionPool;
  const int count = static_cast<int>(pool.size());
  if (count > 0 && !std::exchange(saved.CurrentRegionSelected, true))
    saved.CurrentRegionIndex = Random(Random::FreshSeed()).Below(count);
  for (int i = 0; i < count; ++i) {
    const int place = (std::max(saved.CurrentRegionIndex, 0) + i) % count;
    if (const auto* const found = Known(pool[static_cast<std::size_t>(place)])) return *found;
  }
  throw InvalidOperation("The map has no region after the last one of its list.");
}

// The saved progress in this region. An update that has resized the region has taken it, since it no longer fits the
// cells; their rewards can be earned once more. Progress without a region's size is the first region's.
ExplorationScoutSaveData Journey::SavedIn(const GameBoardConfiguration& region) {
  ExplorationScoutSaveData saved = Saved().ExplorationScoutSaveData;
  const RegionDimensions size{region.Dimensions[0], region.Dimensions[1]};
  const RegionDimensions before = std::exchange(saved.CurrentRegionDimensions, size);
  if (before == size || before == RegionDimensions()) return saved;
  saved.Progress.Reset();
  saved.Selection = {};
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
  if (board_->GrandVorholdCell.IsCellLocked || std::exchange(hasSeen, true)) return false;
  Save();
  return true;
}

// ---- progress of runs ----

void Journey::KeepBoardBeforeRun() {
  if (Saved().LastScoutRunResults.ProgressAtSelections.empty()) return;
  LoadSaveDataIntoBoard();
  beforeRun_ = std::make_unique<const GameBoard>(*board_);
}

void Journey::DropBoardBeforeRunUnlessCellsAreDone() {
  const bool isAnyDone = std::ranges::any_of(lastRun_.ProgressAtSelections, [this](const auto& part) {
    const GameBoardSelection& place = part.Selection;
    return !place.IsGrandVorhold && board_->ContainsSelection(place) &&
           board_->GetCellForSelection(place).IsCompleted() && !beforeRun_->GetCellForSelection(place).IsCompleted();
  });
  if (!isAnyDone || board_->IsComplete()) beforeRun_ = nullptr;
}

static void AddResults(const ExplorationScoutRunnerResults& run, const GameBoard& board,
                       ExplorationScoutSaveData& saved) {
  if (run.ProgressAtSelections.empty()) return;
  saved.Selection = run.CurrentSelection();
  for (const auto& [selection, progress] : run.ProgressAtSelections) {
    if (!board.ContainsSelection(selection)) continue;
    const GameBoardCell& cell = board.GetCellForSelection(selection);
    const bool isDoneAtOnce = cell.CellReplay == CellReplay::OneTime;
    saved.Progress.CombineCellProgress(selection, isDoneAtOnce ? cell.CompletionCriteria.Required() : progress);
  }
  for (const GameBoardSelection& cell : run.ScoutedCells) saved.Progress.AddScoutedCell(cell);
}

void Journey::ApplyRunnerResultsToSave() {
  SaveSystem::SaveData& all = Saved();
  lastRun_ = std::exchange(all.LastScoutRunResults, {});
  AddResults(lastRun_, *board_, all.ExplorationScoutSaveData);
}

void Journey::LoadSaveDataIntoBoard() {
  const ExplorationScoutSaveData& saved = Saved().ExplorationScoutSaveData;
  board_->ApplyProgress(saved.Progress);
  board_->RegionIndex = saved.NumRegionsCompleted;
  SetStartingSelection(saved.Selection);
}

static bool IsOpen(const GameBoard& board, const GameBoardSelection& cell) {
  return board.ContainsSelection(cell) && board.GetCellForSelection(cell).IsOpen();
}

void Journey::SetStartingSelection(const GameBoardSelection& selection) {
  GameBoardSelection start = selection;
  if (!IsOpen(*board_, start)) {
    const std::vector<BoardPlace>& starts = board_->config.StartingCells;
    const int drawn = Random(Random::FreshSeed()).Below(static_cast<int>(starts.size()));
    start = {.Coordinates = OnBoard(starts[static_cast<std::size_t>(drawn)])};
  }
  if (IsOpen(*board_, start)) ChangeSelection(start);
}

void Journey::ChangeSelection(const GameBoardSelection& selection) {
  board_->Selection = Saved().ExplorationScoutSaveData.Selection = selection;
}

std::optional<Journey::OpenObjective> Journey::FindNextObjective(const MapOfRegions& map) {
  GameBoard board(ChooseRegion(map));
  ExplorationScoutSaveData saved = SavedIn(board.config);
  AddResults(Saved().LastScoutRunResults, board, saved);
  board.ApplyProgress(saved.Progress);
  const std::vector<BoardPlace>& starts = board.config.StartingCells;
  if (!IsOpen(board, saved.Selection) && !starts.empty()) saved.Selection = {.Coordinates = OnBoard(starts.front())};
  if (!IsOpen(board, saved.Selection)) return std::nullopt;
  const GameBoardCell& cell = std::as_const(board).GetCellForSelection(board.FindNext(saved.Selection));
  const LandmarkObjectives* const next = cell.CompletionCriteria.Next(cell.Progress);
  if (!next) return std::nullopt;
  return OpenObjective{*next, CellCompletionCriteria::Counted(*next, cell.Progress)};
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

static bool HoldsReward(const GameBoardCell& cell) { return cell.IsCompleted() && cell.HasTreasure; }

bool Journey::HasUnclaimedReward(const MapOfRegions& map) {
  GameBoard board(ChooseRegion(map));
  board.ApplyProgress(SavedIn(board.config).Progress);
  bool waits = HoldsReward(board.GrandVorholdCell);
  for (const auto& [place, cell] : std::as_const(board.Grid)) waits |= HoldsReward(cell);
  return waits;
}

Journey::CellReward Journey::RewardAt(const GameBoardSelection& selection) const {
  const GameBoardCell& cell = std::as_const(*board_).GetCellForSelection(selection);
  std::string& journey = Saved().ExplorationScoutSaveData.JourneyId;
  if (journey.empty()) {
    journey = Guid::Random().ToString();
    Save();
  }
  const std::string place = cell.IsGrandVorhold ? "goal" : Coordinates(selection.Coordinates).ToString();
  return {.Ware = cell.IsGrandVorhold ? "map_region"
                  : cell.HasLandmark  ? "map_landmark"
                                      : "map_chest",
          .With = {.RequestId = Format("{0} region {1} {2}", journey, board_->RegionIndex, place)}};
}

void Journey::HandleTreasureOpened(const GameBoardSelection& selection) {
  ExplorationScoutSaveData& saved = Saved().ExplorationScoutSaveData;
  if (selection.IsGrandVorhold) {
    saved.CompleteRegion();
    RegenerateRegionForUser();
    LoadSaveDataIntoBoard();
  } else {
    saved.Progress.AddFoundTreasureChest(selection.Coordinates);
    board_->GetCellForSelection(selection).HasTreasure = false;
  }
  Save();
}

// ---- the next run ----

MoveDirection Journey::DetermineMoveDirection() const {
  const Coordinates now = board_->Selection.Coordinates;
  return GameBoardExplorer::DirectionFromCellOffset(now - std::exchange(previousSelection_, now));
}

template <class T>
static Ref<T> RoadFrom(const AssetLink<T>& link) {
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
  arguments->GameBoard = board_;
  arguments->MoveDirection = DetermineMoveDirection();
  return arguments;
}

}  // namespace Vantor::ExplorationScoutMode
