#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/account/records/scout_save_data.h"
#include "game/map/game_board_configuration.h"

namespace Vantor::ExplorationScoutMode {

enum class CellState { Unexplorable, Unscouted, Scouted };  // no way leads there; hidden; open
enum class CellCompletionStatus { NotCompleted, Completed };

// What finishes a cell: one objective or several, at once or one after the other.
class CellCompletionCriteria {
 public:
  CellCompletionCriteria() = default;
  CellCompletionCriteria(float pointsRequired, MethodOfAccrual methodOfAccrual);
  explicit CellCompletionCriteria(const LandmarkObjectivesScriptable& objectives);

  const std::vector<LandmarkObjectives>& Objectives() const { return objectives_; }
  // Whether something of that kind counts now: it is asked for, not done yet, and its turn has come.
  bool AsksFor(LandmarkObjectives::ObjectiveEnum kind, const CellProgress& progress) const;
  const LandmarkObjectives* Next(const CellProgress& progress) const;  // null when all is done
  static float Counted(const LandmarkObjectives& objective, const CellProgress& progress);  // of what it needs

  CellProgress Required() const;  // the least that finishes it

  float GetCompletionPercentage(const CellProgress& progress) const;  // 0 to 1
  CellCompletionStatus GetCompletionStatus(const CellProgress& progress) const;

 private:
  std::vector<LandmarkObjectives> objectives_;
  bool atOnce_ = false;
};

struct GameBoardCell {
  bool HasLandmark = false, IsGrandVorhold = false;
  bool EndRunOnCompletion = false, StartingCell = false;
  bool HasTreasure = false;  // a gift that nobody has taken; whoever finishes the cell finds it
  bool IsCellLocked = false;  // the goal, until all landmarks are done
  bool SkipCellInfoPopup = false;
  ExplorationScoutMode::CellState CellState = ExplorationScoutMode::CellState::Unscouted;
  ExplorationScoutMode::CellWalls CellWalls{};
  ExplorationScoutMode::CellReplay CellReplay{};
  CellCompletionCriteria CompletionCriteria;
  CellProgress Progress;
  Colour CellColor, CellColorLight, CellColorDark;
  std::string CellTitle;  // key of its text
  Ref<Mesh> Landmark;  // what it looks like; null without one
  AssetLink<TrackOrchestratorConfiguration> OrchestratorConfiguration;
  AssetLink<TrackSystemConfiguration> TrackSystemConfiguration;  // empty: the usual one

  CellCompletionStatus GetCompletionStatus() const { return CompletionCriteria.GetCompletionStatus(Progress); }
  CellCompletionStatus GetPredictedCompletionStatus(const CellProgress& delta) const {
    return CompletionCriteria.GetCompletionStatus(CellProgress::Combine(Progress, delta));
  }
  bool IsCompleted() const { return GetCompletionStatus() == CellCompletionStatus::Completed; }
  bool IsOpen() const {  // one may run there
    return IsGrandVorhold ? !IsCellLocked : CellState == ExplorationScoutMode::CellState::Scouted;
  }
  bool CanBePlayed() const { return IsOpen() && (CellReplay == CellReplay::Unlimited || !IsCompleted()); }
};

// A region as the player has left it: what is open, what is done, and where the ways lead on. Nothing of it is saved
// here: progress is laid onto it.
class GameBoard {
 public:
  explicit GameBoard(const GameBoardConfiguration& configuration);

  void ApplyProgress(const GameBoardProgress& progress);  // in place of what there was

  // One run has brought so much. Gives the cells that it has opened.
  std::vector<Coordinates> AddProgress(const GameBoardSelection& selection, const CellProgress& progress);

  bool ContainsSelection(const GameBoardSelection& selection) const;
  GameBoardCell& GetCellForSelection(const GameBoardSelection& selection);
  const GameBoardCell& GetCellForSelection(const GameBoardSelection& selection) const;

  // Where to run after that cell: the next unfinished one on its ways, else the goal, else any open cell. That cell
  // itself when all is done.
  GameBoardSelection FindNext(const GameBoardSelection& after) const;

  // The next unfinished landmark on the ways over that cell, if they lead to any.
  std::optional<GameBoardSelection> FindLandmarkAfter(const GameBoardSelection& place) const;

  bool IsComplete() const { return GrandVorholdCell.IsCompleted(); }
  int LandmarkCount() const { return static_cast<int>(config.Landmarks.size()); }
  int LandmarksExploredCount() const;

  const GameBoardConfiguration& config;
  ArrayBackedGrid3D<GameBoardCell> Grid;
  GameBoardCell GrandVorholdCell;
  GameBoardSelection Selection;  // where the player is, or wants to run
  int RegionIndex = 0;  // how many the player has behind him

 private:
  void SetUpCells();
  void AddCellInformation();
  void AddLandmarks();
  void SetUpGoal();
  std::vector<Coordinates> OpenWaysFrom(Coordinates finished);
  void LockGoal() { GrandVorholdCell.IsCellLocked = LandmarksExploredCount() < LandmarkCount(); }
};

// A region that boards are made for.
class GameBoardRegion {
 public:
  explicit GameBoardRegion(const GameBoardConfiguration& configuration) : configuration_(&configuration) {}

  std::shared_ptr<GameBoard> CreateGameBoard() const { return std::make_shared<GameBoard>(*configuration_); }
  BoardPlace RegionDimensions() const { return configuration_->Dimensions; }
  Colour RegionColor() const { return configuration_->RegionCellColor; }

 private:
  Ref<const GameBoardConfiguration> configuration_;
};

}  // namespace Vantor::ExplorationScoutMode
