/*
 * Builds a region's board from its configuration and works out which cells are complete, open or
 * next. The constructor fills the grid with copies of a plain cell, then lays ways, cell data and
 * landmarks over it. ApplyProgress brings in saved progress and AddProgress that of one run;
 * completed cells open their followers and can unlock the goal. Completion is not stored, but
 * computed from a cell's Progress and CompletionCriteria on each call. The goal, GrandVorholdCell,
 * lies outside the grid, so a selection names it by a flag instead of coordinates.
 */
#include "game/map/game_board.h"

#include <algorithm>
#include <iterator>

namespace Vantor::ExplorationScoutMode {

using Kind = LandmarkObjectives::ObjectiveEnum;

// ---- completion of a cell ----

CellCompletionCriteria::CellCompletionCriteria(float pointsRequired, MethodOfAccrual methodOfAccrual)
    : objectives_{{.ObjectiveEnums = Kind::Meters,
                   .NeededPoints = static_cast<int>(pointsRequired),
                   .CompleteInOneRun = methodOfAccrual == MethodOfAccrual::MaxInOneRun}} {}

// atOnce_ matters only to AsksFor. Completion needs all objectives in either mode.
CellCompletionCriteria::CellCompletionCriteria(const LandmarkObjectivesScriptable& objectives)
    : objectives_(objectives.Objectives), atOnce_(objectives.CanCompleteMultipleOjectives) {}

float CellCompletionCriteria::Counted(const LandmarkObjectives& objective, const CellProgress& progress) {
  // Chooses between the best single run and the sum of runs. With TotalCoins 50 and
  // MaxCoinsInOneRun 30, a need of 40 is met only if CompleteInOneRun is off.
  const bool inOneRun = objective.CompleteInOneRun;
  switch (objective.ObjectiveEnums) {
    case Kind::Meters:
      return progress.GetPointsBasedOnAccrual(inOneRun ? MethodOfAccrual::MaxInOneRun : MethodOfAccrual::Total);
    case Kind::Coins: return static_cast<float>(inOneRun ? progress.MaxCoinsInOneRun : progress.TotalCoins);
    case Kind::Enemies: return static_cast<float>(inOneRun ? progress.MaxEnemiesInOneRun : progress.TotalEnemies);
    case Kind::FTUX:  // a first run: any run completes it
    case Kind::TotalAmountRuns: return static_cast<float>(progress.TotalRuns);
  }
  return 0;
}

static bool IsMet(const LandmarkObjectives& objective, const CellProgress& progress) {
  // If 0 points are needed, a count of 0 already meets the objective, so GetCompletionPercentage
  // takes its 1 and does not divide by zero.
  return CellCompletionCriteria::Counted(objective, progress) >= static_cast<float>(objective.NeededPoints);
}

const LandmarkObjectives* CellCompletionCriteria::Next(const CellProgress& progress) const {
  // Finds the first unmet objective in the order of the list. The pointer leads into objectives_,
  // so it is valid only as long as these criteria are unchanged. An empty list gives null, which
  // counts as completed.
  const auto next = std::ranges::find_if_not(objectives_, [&](const auto& wanted) { return IsMet(wanted, progress); });
  return next == objectives_.end() ? nullptr : &*next;
}

std::vector<LandmarkObjectives> CellCompletionCriteria::Left(const CellProgress& progress) const {
  std::vector<LandmarkObjectives> left;
  std::ranges::remove_copy_if(objectives_, std::back_inserter(left),
                              [&](const auto& wanted) { return IsMet(wanted, progress); });
  return left;
}

bool CellCompletionCriteria::AsksFor(Kind kind, const CellProgress& progress) const {
  // One after another: with coins listed before enemies and both unmet, enemies do not count until
  // the coins are complete. In the other mode below, each unmet objective counts.
  if (!atOnce_) {
    const LandmarkObjectives* const next = Next(progress);
    return next && next->ObjectiveEnums == kind;
  }
  return std::ranges::any_of(objectives_, [&](const LandmarkObjectives& wanted) {
    return wanted.ObjectiveEnums == kind && !IsMet(wanted, progress);
  });
}

CellProgress CellCompletionCriteria::Required() const {
  CellProgress least;
  for (const LandmarkObjectives& wanted : objectives_) {
    switch (const int needed = wanted.NeededPoints; wanted.ObjectiveEnums) {
      // The total and the best run both get the number, so the result meets the objective
      // whichever of them it counts.
      case Kind::Meters: least.TotalPointsAccrued = least.MaxPointsInOneRun = static_cast<float>(needed); break;
      case Kind::Coins: least.TotalCoins = least.MaxCoinsInOneRun = needed; break;
      case Kind::Enemies: least.TotalEnemies = least.MaxEnemiesInOneRun = needed; break;
      case Kind::FTUX:
      case Kind::TotalAmountRuns: least.TotalRuns = needed; break;
    }
  }
  return least;
}

// The mean of the objectives' shares, each at most 1 so that a surplus cannot make up for another
// objective. With 300 of 200 metres and 5 of 20 coins it is (1 + 0.25) / 2 = 0.625. The list must
// not be empty, since its size is the divisor.
float CellCompletionCriteria::GetCompletionPercentage(const CellProgress& progress) const {
  float sum = 0;
  for (const LandmarkObjectives& wanted : objectives_)
    sum += IsMet(wanted, progress) ? 1 : Counted(wanted, progress) / static_cast<float>(wanted.NeededPoints);
  return sum / static_cast<float>(objectives_.size());
}

CellCompletionStatus CellCompletionCriteria::GetCompletionStatus(const CellProgress& progress) const {
  return Next(progress) ? CellCompletionStatus::NotCompleted : CellCompletionStatus::Completed;
}

// ---- the board ----

GameBoard::GameBoard(const GameBoardConfiguration& configuration)
    : config(configuration), Grid({configuration.Dimensions[0], 1, configuration.Dimensions[1]}) {
  // SetUpCells comes first because it overwrites the whole grid. SetUpGoal comes last because its
  // lock depends on the ways and on the landmarks' criteria. The board keeps a reference to the
  // configuration, which must outlive it.
  SetUpCells();
  AddCellInformation();
  AddLandmarks();
  SetUpGoal();
}

void GameBoard::SetUpCells() {
  GameBoardCell plain;
  // Cells on no way keep this state; those on a way become Unscouted below.
  plain.CellState = CellState::Unexplorable;
  plain.CompletionCriteria = {static_cast<float>(config.PointsForEachCell), MethodOfAccrual::Total};
  plain.CellColor = config.RegionCellColor;
  plain.CellColorLight = config.RegionCellColorLight;
  plain.CellColorDark = config.RegionCellColorDark;
  plain.CellTitle = config.RegionCellTitle;
  plain.OrchestratorConfiguration = config.RegionTrackOrchestratorConfiguration;
  plain.TrackSystemConfiguration = config.RegionTrackSystemConfiguration;
  // The goal takes the region's colours, title and tracks from here, and SetUpGoal changes what
  // differs.
  GrandVorholdCell = plain;
  for (const Coordinates place : Grid.Coordinates()) Grid.Set(place, plain);
  for (const auto& lane : config.Lanes) {
    std::vector<Coordinates>& onBoard = lanes_.emplace_back();
    std::ranges::transform(lane, std::back_inserter(onBoard), &OnBoard);
    // Places outside the board are dropped because At throws for them. Their neighbours then
    // follow each other directly: from A, X, B without X, completing A opens B.
    std::erase_if(onBoard, [this](Coordinates place) { return !Grid.ContainsCoordinates(place); });
    for (const Coordinates place : onBoard) At(place).CellState = CellState::Unscouted;
  }
  for (const BoardPlace place : config.StartingCells) {
    GameBoardCell& cell = At(OnBoard(place));
    cell.StartingCell = true;
    // A starting cell on no way stays Unexplorable.
    if (cell.CellState == CellState::Unscouted) cell.CellState = CellState::Scouted;
  }
  for (const BoardPlace place : config.TreasureChests) At(OnBoard(place)).HasTreasure = true;
  for (const CellWallLocation& wall : config.CellWalls) {
    GameBoardCell& cell = At(OnBoard(wall.Coordinate));
    // Walls are joined, so several entries for one cell add up instead of replacing each other.
    cell.CellWalls = cell.CellWalls | wall.CellWalls;
  }
}

void GameBoard::AddCellInformation() {
  for (const CellData& data : config.CellData) {
    const CellInfoConfiguration& info = data.CellInfo;
    GameBoardCell& cell = At(OnBoard(info.Coordinates));
    if (info.UseCustomColor) {
      cell.CellColor = info.CellColor;
      cell.CellColorLight = info.CellColorLight;
      cell.CellColorDark = info.CellColorDark;
    }
    if (info.UseCustomTitle) cell.CellTitle = info.CellTitle;
    cell.SkipCellInfoPopup = info.SkipCellInfoPopup;
    cell.EndRunOnCompletion = info.EndRunWhenPointsMet;
    cell.CellReplay = info.CellReplay;
    // An override needs both its flag and a link; a flag with an empty link keeps the region's
    // configuration.
    if (info.OverrideOrchestratorConfig && info.OrchestratorConfigOverride)
      cell.OrchestratorConfiguration = info.OrchestratorConfigOverride;
    if (info.OverrideTrackSystemConfig && info.TrackSystemConfigOverride) {
      cell.TrackSystemConfiguration = info.TrackSystemConfigOverride;
      cell.OrchestratorConfiguration = {};  // the cell's own system configuration brings its own road
    }
  }
}

void GameBoard::AddLandmarks() {
  for (const LandmarkConfiguration& landmark : config.Landmarks) {
    GameBoardCell& cell = At(OnBoard(landmark.Coordinates));
    cell.HasLandmark = cell.HasTreasure = true;
    cell.Landmark = landmark.Look;
    // Landmarks come after the cell information, so their title wins over a custom one; an empty
    // title keeps what the cell has.
    if (!landmark.CellTitle.empty()) cell.CellTitle = landmark.CellTitle;
    cell.CompletionCriteria = CellCompletionCriteria(*landmark.LandmarkObjectives);
  }
}

void GameBoard::SetUpGoal() {
  GameBoardCell& goal = GrandVorholdCell;
  goal.IsGrandVorhold = goal.EndRunOnCompletion = goal.HasTreasure = true;
  // IsOpen looks at IsCellLocked for the goal, not at this state.
  goal.CellState = CellState::Scouted;
  if (config.GrandVorholdTrackSystemConfiguration) {
    goal.TrackSystemConfiguration = config.GrandVorholdTrackSystemConfiguration;
    // Drops the region's road, which the goal has copied from the plain cell. A road meant for the
    // goal is set after this and therefore stays.
    goal.OrchestratorConfiguration = {};
  }
  if (config.GrandVorholdTrackOrchestratorConfiguration)
    goal.OrchestratorConfiguration = config.GrandVorholdTrackOrchestratorConfiguration;
  // Without objectives, or with an empty list, the goal asks for PointsForGrandVorhold metres in
  // one run. Criteria made from an empty list would count as completed at once.
  const LandmarkObjectivesScriptable* const asks = config.GrandVorholdConfiguration.Get();
  goal.CompletionCriteria =
      asks && !asks->Objectives.empty()
          ? CellCompletionCriteria(*asks)
          : CellCompletionCriteria(static_cast<float>(config.PointsForGrandVorhold), MethodOfAccrual::MaxInOneRun);
  LockGoal();
}

int GameBoard::LandmarksExploredCount() const {
  int done = 0;
  for (const auto& [place, cell] : Grid) done += cell.HasLandmark && cell.IsCompleted();
  return done;
}

// ---- progress ----

static bool Lists(const std::vector<SavedCoordinates>& list, Coordinates place) {
  return std::ranges::any_of(list, [place](const SavedCoordinates& known) { return Coordinates(known) == place; });
}

void GameBoard::ApplyProgress(const GameBoardProgress& progress) {
  for (auto [place, cell] : Grid) {
    cell.Progress = progress.GetProgressAtCoordinates(place);
    // A saved place opens only a cell that lies on a way; an Unexplorable one stays as it is.
    if (Lists(progress.ScoutedCells(), place) && cell.CellState == CellState::Unscouted)
      cell.CellState = CellState::Scouted;
    if (Lists(progress.OpenedTreasureChests(), place)) cell.HasTreasure = false;
  }
  // Opens the followers of completed cells again, even if the saved list of scouted cells lacks
  // them.
  for (const auto& [place, cell] : std::as_const(Grid))
    if (cell.IsCompleted()) OpenCellsAfter(place);
  GrandVorholdCell.Progress = progress.GrandVorholdProgress();
  // The lock is computed from completed cells, so all progress must be in place before.
  LockGoal();
}

std::vector<Coordinates> GameBoard::AddProgress(const GameBoardSelection& selection, const CellProgress& progress) {
  GameBoardCell& cell = GetCellForSelection(selection);
  // Taken before the progress is added, because only the run that turns the cell from incomplete
  // to complete opens others. Later runs still add their progress but return an empty list.
  const bool wasDone = cell.IsCompleted();
  cell.Progress = CellProgress::Combine(cell.Progress, progress);
  if (wasDone || !cell.IsCompleted() || selection.IsGrandVorhold) return {};
  // The lock depends on completed cells, not on open ones, so it need not wait for the opening
  // below.
  LockGoal();
  return OpenCellsAfter(selection.Coordinates);
}

// The next cell on each way, and after a landmark also the next one in the region's list, wherever that lies.
std::vector<Coordinates> GameBoard::OpenCellsAfter(Coordinates finished) {
  std::vector<Coordinates> opened;
  const auto open = [&](Coordinates place) {
    // exchange returns the former state, so a cell that was already open, or that two ways share,
    // is not reported again. It also opens an Unexplorable cell, as the next landmark may lie on
    // no way.
    if (std::exchange(At(place).CellState, CellState::Scouted) != CellState::Scouted) opened.push_back(place);
  };
  // Goes through all ways without stopping at a match, because a cell may lie on several. Writing
  // i + 1 < size also keeps an empty way from underflowing the unsigned size.
  for (const auto& lane : lanes_)
    for (std::size_t i = 0; i + 1 < lane.size(); ++i)
      if (lane[i] == finished) open(lane[i + 1]);
  for (std::size_t i = 0; i + 1 < config.Landmarks.size(); ++i)
    if (OnBoard(config.Landmarks[i].Coordinates) == finished) open(OnBoard(config.Landmarks[i + 1].Coordinates));
  return opened;
}

// A region without ways asks for all its landmarks.
void GameBoard::LockGoal() {
  const auto isComplete = [this](const std::vector<Coordinates>& lane) {
    return std::ranges::all_of(lane, [this](Coordinates place) { return At(place).IsCompleted(); });
  };
  // One complete way is enough, but without ways each landmark counts: 2 of 3 keep the goal
  // locked, 3 of 3 open it.
  GrandVorholdCell.IsCellLocked =
      lanes_.empty() ? LandmarksExploredCount() < LandmarkCount() : std::ranges::none_of(lanes_, isComplete);
}

// ---- finding cells ----

bool GameBoard::ContainsSelection(const GameBoardSelection& selection) const {
  return selection.IsGrandVorhold || Grid.ContainsCoordinates(selection.Coordinates);
}
GameBoardCell& GameBoard::GetCellForSelection(const GameBoardSelection& selection) {
  // The flag comes first; the coordinates of a goal's selection are ignored.
  if (selection.IsGrandVorhold) return GrandVorholdCell;
  if (GameBoardCell* const cell = Grid.Find(selection.Coordinates)) return *cell;
  throw OutOfRange("There is no cell at " + Coordinates(selection.Coordinates).ToString(), "selection");
}
const GameBoardCell& GameBoard::GetCellForSelection(const GameBoardSelection& selection) const {
  // The other overload only looks the cell up and changes nothing, and the return type makes the
  // result const again.
  return const_cast<GameBoard*>(this)->GetCellForSelection(selection);
}

// The end of the way if it does not lead over this place.
static auto FindOn(const std::vector<Coordinates>& lane, const GameBoardSelection& place) {
  return place.IsGrandVorhold ? lane.end() : std::ranges::find(lane, Coordinates(place.Coordinates));
}

GameBoardSelection GameBoard::FindNext(const GameBoardSelection& after) const {
  const auto isNext = [this](Coordinates place) { return At(place).IsOpen() && !At(place).IsCompleted(); };
  for (const auto& lane : lanes_) {
    // The search starts at `after` itself, so an open cell that is still incomplete is its own
    // answer. The goal is on no way, so nothing is found after it.
    const auto next = std::find_if(FindOn(lane, after), lane.end(), isNext);
    if (next != lane.end()) return {.Coordinates = *next};
  }
  if (GrandVorholdCell.IsOpen() && !IsComplete()) return {.IsGrandVorhold = true};
  // Goes back to cells left behind. On a way A, B, C with only B incomplete, `after` = C finds
  // nothing ahead and the goal may be locked, so B is the result.
  for (const auto& lane : lanes_) {
    const auto open = std::ranges::find_if(lane, isNext);
    if (open != lane.end()) return {.Coordinates = *open};
  }
  // A region without ways also ends here while its goal is locked or complete.
  return after;
}

std::optional<LandmarkAhead> GameBoard::FindLandmarkAfter(const GameBoardSelection& place) const {
  for (const auto& lane : lanes_) {
    float metres = 0;
    // Starts at `place` itself: if that is an incomplete landmark, it is returned with 0 metres.
    // The first way with a result wins, even if another has a nearer landmark.
    for (auto next = FindOn(lane, place); next != lane.end(); ++next) {
      const GameBoardCell& cell = At(*next);
      if (cell.IsCompleted()) continue;
      if (cell.HasLandmark) return LandmarkAhead{{.Coordinates = *next}, metres};
      // Adds what is left of the cell. A cell with 200 of 500 metres run and an untouched one of
      // 500 before the landmark make 300 + 500 = 800.
      metres += cell.CompletionCriteria.Required().TotalPointsAccrued - cell.Progress.TotalPointsAccrued;
    }
  }
  return std::nullopt;
}

}  // namespace Vantor::ExplorationScoutMode
