#pragma once
#include "game/hub/black_board.h"
#include "game/map/explorer_settings.h"
#include "game/map/game_board.h"
#include "game/task_of_run.h"
#include "services/backend/change.h"

namespace Vantor::SaveSystem {
struct SaveData;
}

namespace Vantor::ExplorationScoutMode {

// The map: the regions in the order of play, and the pool from which all later regions are drawn.
class MapOfRegions final : public DataAsset {
 public:
  static void Describe(TypeBuilder<MapOfRegions>& type);

  std::vector<AssetLink<GameBoardConfiguration>> RegionList, RegionPool;
  Ref<ScoutGameBoardExplorerSettings> Explorer;
};

// The player's progress from region to region. Builds the board of the current region from the save file.
class Journey {
 public:
  explicit Journey(const MapOfRegions& map);  // adds the last run's progress to the save file
  static void CleanupForDomainReload() { previousSelection_ = {}; }  // called at each start of the game

  GameBoard& Board() { return *board_; }
  // Empty unless the player returns from a run of the map.
  const ExplorationScoutRunnerResults& LastRun() const { return lastRun_; }
  // The board before the last run, for the animation that shows the completed cells. Null if the run completed none,
  // and after the first call.
  std::unique_ptr<const GameBoard> TakeBoardBeforeRun() { return std::move(beforeRun_); }
  // Metres by which the last run advanced on the map; 0 after the first call.
  float TakeMetresOfRun() { return std::exchange(lastRun_.ExplorationPointsGained, 0.f); }
  bool TakeNewsThatGoalIsOpen();  // true once for each region, after its goal has opened
  // True if a completed cell has a reward that the player has not claimed. Leaves the last run's progress in the save
  // file until the map has shown it.
  static bool HasUnclaimedReward(const MapOfRegions& map);

  // Short text of the next cell's task, such as "760 m to go". Leaves the last run's progress in the save file, too.
  static std::string NextTask(const MapOfRegions& map);
  // The same task for the result of a run from the hub: it has not changed, because only runs from the map explore it.
  static std::optional<TaskOfRun> TaskAfterRunFromHub(const MapOfRegions& map);

  void ChangeSelection(const GameBoardSelection& selection);
  // Arguments for a run on the selected cell. `configuration` replaces the cell's own; it may be null. Throws NotFound
  // if the cell's road is missing.
  std::unique_ptr<ExplorationScoutRunnerArguments> SetupRunnerArguments(
      const Ref<TrackSystemConfiguration>& configuration = nullptr) const;

  // The reward of a completed cell, as a free ware of the store. The change always has the same request id for a cell,
  // so that a repeated request does not pay twice.
  struct CellReward {
    std::string Ware;
    Change With;
  };
  CellReward RewardAt(const GameBoardSelection& selection) const;
  void HandleTreasureOpened(const GameBoardSelection& selection);  // at the goal, this also starts the next region

 private:
  static SaveSystem::SaveData& Saved();
  static void Save();
  static const GameBoardConfiguration& ChooseRegion(const MapOfRegions& map);
  static ExplorationScoutSaveData SavedIn(const GameBoardConfiguration& region);
  struct OpenObjective {
    LandmarkObjectives Objective;
    float Done = 0;  // in the unit of Objective.NeededPoints
  };
  static std::optional<OpenObjective> FindNextObjective(const MapOfRegions& map);
  void RegenerateRegionForUser();
  void ApplyRunnerResultsToSave();
  void LoadSaveDataIntoBoard();
  void SetStartingSelection(const GameBoardSelection& selection);
  MoveDirection DetermineMoveDirection() const;

  const MapOfRegions& map_;
  std::shared_ptr<GameBoard> board_;
  std::unique_ptr<const GameBoard> beforeRun_;
  ExplorationScoutRunnerResults lastRun_;
  inline static constinit Coordinates previousSelection_;  // cell on which the last run began
};

}  // namespace Vantor::ExplorationScoutMode
