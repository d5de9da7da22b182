#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/account/records/scout_save_data.h"
#include "game/map/game_board_configuration.h"

namespace Vantor::ExplorationScoutMode {

// Outside of all ways; covered by clouds; open. Nothing sets the last: a completed cell stays open.
enum class CellState { Unexplorable, Unscouted, Scouted, Explored };
enum class CellCompletionStatus { NotCompleted, Completed };

// Condition for completing a cell: one or several objectives, either all at once or one after another.
class CellCompletionCriteria {
 public:
  CellCompletionCriteria() = default;
  CellCompletionCriteria(float pointsRequired, MethodOfAccrual methodOfAccrual);
  explicit CellCompletionCriteria(const LandmarkObjectivesScriptable& objectives);

  const std::vector<LandmarkObjectives>& Objectives() const { return objectives_; }  // at least one on a board
  // True if an objective of this kind counts now: it is not complete yet, and its turn has come.
  bool AsksFor(LandmarkObjectives::ObjectiveEnum kind, const CellProgress& progress) const;
  // The current objective; null if all are complete.
  const LandmarkObjectives* Next(const CellProgress& progress) const;
  std::vector<LandmarkObjectives> Left(const CellProgress& progress) const;  // all that are not complete
  // Progress of the objective, in the unit of its NeededPoints.
  static float Counted(const LandmarkObjectives& objective, const CellProgress& progress);

  CellProgress Required() const;  // the smallest progress that completes the cell

  float GetCompletionPercentage(const CellProgress& progress) const;  // 0 to 1
  CellCompletionStatus GetCompletionStatus(const CellProgress& progress) const;

 private:
  std::vector<LandmarkObjectives> objectives_;
  bool atOnce_ = false;
};

struct GameBoardCell {
  bool HasLandmark = false, IsGrandVorhold = false;
  bool EndRunOnCompletion = false, StartingCell = false;
  bool HasTreasure = false;  // an unclaimed reward, which the player finds on completing the cell
  bool IsCellLocked = false;  // only for the region's goal: locked until one of the ways to it is complete
  bool SkipCellInfoPopup = false;
  ExplorationScoutMode::CellState CellState = ExplorationScoutMode::CellState::Unscouted;
  ExplorationScoutMode::CellWalls CellWalls{};
  ExplorationScoutMode::CellReplay CellReplay{};
  CellCompletionCriteria CompletionCriteria;
  CellProgress Progress;
  Colour CellColor, CellColorLight, CellColorDark;
  std::string CellTitle;  // text key
  Ref<Mesh> Landmark;  // the landmark's model; null without a landmark
  AssetLink<TrackOrchestratorConfiguration> OrchestratorConfiguration;
  AssetLink<TrackSystemConfiguration> TrackSystemConfiguration;  // empty: the default one

  CellCompletionStatus GetCompletionStatus() const { return CompletionCriteria.GetCompletionStatus(Progress); }
  CellCompletionStatus GetPredictedCompletionStatus(const CellProgress& delta) const {
    return CompletionCriteria.GetCompletionStatus(CellProgress::Combine(Progress, delta));
  }
  bool IsCompleted() const { return GetCompletionStatus() == CellCompletionStatus::Completed; }
  bool HasRewardToTake() const { return HasTreasure && IsCompleted(); }
  bool IsOpen() const {  // true if the player may run there
    return IsGrandVorhold ? !IsCellLocked : CellState == ExplorationScoutMode::CellState::Scouted;
  }
  bool CanBePlayed() const { return IsOpen() && (CellReplay == CellReplay::Unlimited || !IsCompleted()); }
};

struct LandmarkAhead {
  GameBoardSelection Place;
  float Metres = 0;  // left to run on the cells before the landmark
};

// State of a region: open and completed cells, and the ways between them. The board itself is not saved; ApplyProgress
// restores it from saved progress.
class GameBoard {
 public:
  explicit GameBoard(const GameBoardConfiguration& configuration);

  void ApplyProgress(const GameBoardProgress& progress);  // replaces all former progress

  // Adds the progress of one run to a cell. Returns the cells that this has opened.
  std::vector<Coordinates> AddProgress(const GameBoardSelection& selection, const CellProgress& progress);

  bool ContainsSelection(const GameBoardSelection& selection) const;
  GameBoardCell& GetCellForSelection(const GameBoardSelection& selection);
  const GameBoardCell& GetCellForSelection(const GameBoardSelection& selection) const;

  // The cell to run on after `after`: the next incomplete one on its ways, else the goal, else any open cell. `after`
  // itself if all are complete.
  GameBoardSelection FindNext(const GameBoardSelection& after) const;

  // The next incomplete landmark on the ways that lead over this cell, if there is one.
  std::optional<LandmarkAhead> FindLandmarkAfter(const GameBoardSelection& place) const;

  bool IsComplete() const { return GrandVorholdCell.IsCompleted(); }
  int LandmarkCount() const { return static_cast<int>(config.Landmarks.size()); }
  int LandmarksExploredCount() const;

  const GameBoardConfiguration& config;
  ArrayBackedGrid3D<GameBoardCell> Grid;
  GameBoardCell GrandVorholdCell;
  GameBoardSelection Selection;  // the player's current cell, or the one that he has chosen for the next run
  int RegionIndex = 0;  // number of regions that the player has completed

 private:
  void SetUpCells();
  void AddCellInformation();
  void AddLandmarks();
  void SetUpGoal();
  std::vector<Coordinates> OpenCellsAfter(Coordinates finished);
  void LockGoal();
  GameBoardCell& At(Coordinates place) { return GetCellForSelection({.Coordinates = place}); }
  const GameBoardCell& At(Coordinates place) const { return GetCellForSelection({.Coordinates = place}); }

  std::vector<std::vector<Coordinates>> lanes_;  // the region's ways, as far as they lie on the board
};

// Creates boards for one region.
class GameBoardRegion {
 public:
  explicit GameBoardRegion(const GameBoardConfiguration& configuration) : configuration_(&configuration) {}

  std::shared_ptr<GameBoard> CreateGameBoard() const { return std::make_shared<GameBoard>(*configuration_); }
  BoardPlace RegionDimensions() const { return configuration_->Dimensions; }
  Colour RegionColor() const { return configuration_->RegionCellColor; }
  const AssetLink<TrackSystemConfiguration>& RegionTrackSystemConfiguration() const {
    return configuration_->RegionTrackSystemConfiguration;
  }

 private:
  Ref<const GameBoardConfiguration> configuration_;
};

}  // namespace Vantor::ExplorationScoutMode
