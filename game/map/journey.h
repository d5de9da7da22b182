#pragma once
#include "game/hub/black_board.h"
#include "game/map/explorer_settings.h"
#include "game/map/game_board.h"
#include "services/backend/change.h"

namespace Vantor::SaveSystem {
struct SaveData;
}

namespace Vantor::ExplorationScoutMode {

// The map: the regions that are played in their order, and the pool from which later regions are drawn.
class MapOfRegions final : public DataAsset {
 public:
  static void Describe(TypeBuilder<MapOfRegions>& type);

  std::vector<AssetLink<GameBoardConfiguration>> RegionList, RegionPool;
  Ref<ScoutGameBoardExplorerSettings> Explorer;
};

// The player's way from region to region: makes the board of the current region out of the save file.
class Journey {
 public:
  explicit Journey(const MapOfRegions& map);  // adds the last run's progress to the save file

  GameBoard& Board() { return *board_; }
  // Empty unless the player comes from a run of the map.
  const ExplorationScoutRunnerResults& LastRun() const { return lastRun_; }
  // The board before the last run, so that the player sees how cells are finished. Null if the run finished none, and
  // from the second call on.
  std::unique_ptr<const GameBoard> TakeBoardBeforeRun() { return std::move(beforeRun_); }
  float TakeNewsOfRun() { return std::exchange(lastRun_.ExplorationPointsGained, 0.f); }  // metres, told once
  bool TellsThatGoalIsOpen();  // true once a region
  // Whether a finished cell holds a gift that the player has not taken. Only reads the save file: the map itself shows
  // what the last run has brought, so that progress must stay unread until then.
  static bool HasWaitingGift(const MapOfRegions& map);

  // What the next cell still asks for, in a few words: "760 m". Only reads the save file, too.
  static std::string NextTask(const MapOfRegions& map);

  void ChangeSelection(const GameBoardSelection& selection);
  // For a run on the selected cell. Fails when its road cannot be loaded.
  std::unique_ptr<ExplorationScoutRunnerArguments> SetupRunnerArguments() const;

  // The gift of a finished cell, as a ware of the store that costs nothing. Its change carries the same request id each
  // time, so that a repeated request brings the same gift, not a second one.
  struct Gift {
    std::string Ware;
    Change With;
  };
  Gift GiftAt(const GameBoardSelection& selection) const;
  void HandleTreasureOpened(const GameBoardSelection& selection);  // the goal's treasure also begins the next region

 private:
  static SaveSystem::SaveData& Saved();
  static void Save();
  static const GameBoardConfiguration& ChooseRegion(const MapOfRegions& map);
  void RegenerateRegionForUser();
  void KeepBoardBeforeRun();
  void ForgetItUnlessCellsAreDone();
  void ApplyRunnerResultsToSave();
  void LoadSaveDataIntoBoard();
  void SetStartingSelection(const GameBoardSelection& selection);
  MoveDirection DetermineMoveDirection() const;

  const MapOfRegions& map_;
  std::shared_ptr<GameBoard> board_;
  std::unique_ptr<const GameBoard> beforeRun_;
  ExplorationScoutRunnerResults lastRun_;
  inline static constinit Coordinates previousSelection_;  // where the last run began
};

}  // namespace Vantor::ExplorationScoutMode
