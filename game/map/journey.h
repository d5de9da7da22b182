#pragma once
#include "game/hub/black_board.h"
#include "game/map/explorer_settings.h"
#include "game/map/game_board.h"
#include "services/backend/change.h"

namespace Vantor::SaveSystem {
struct SaveData;
}

namespace Vantor::ExplorationScoutMode {

// The map: its regions in the order in which they are played, and those that are drawn from once these are done.
class MapOfRegions final : public DataAsset {
 public:
  static void Describe(TypeBuilder<MapOfRegions>& type);

  std::vector<AssetLink<GameBoardConfiguration>> RegionList, RegionPool;
  Ref<ScoutGameBoardExplorerSettings> Explorer;
};

// The player's way from region to region. The save file remembers it; here it becomes a board to look at and to run on.
class Journey {
 public:
  explicit Journey(const MapOfRegions& map);  // takes over what the last run has brought

  GameBoard& Board() { return *board_; }
  const ExplorationScoutRunnerResults& LastRun() const { return lastRun_; }  // empty unless it has just come back
  // As it was before the last run, when that has finished a cell: the player sees it happen. Told once, else null.
  std::unique_ptr<const GameBoard> TakeBoardBeforeRun() { return std::move(beforeRun_); }
  float TakeNewsOfRun() { return std::exchange(lastRun_.ExplorationPointsGained, 0.f); }  // metres, told once
  bool TellsThatGoalIsOpen();  // true once a region
  // Whether a finished cell holds one that nobody has taken. Asks the save file alone: a journey takes over what the
  // last run has brought, and that is news for the map to tell.
  static bool HasWaitingGift(const MapOfRegions& map);

  void ChangeSelection(const GameBoardSelection& selection);
  // For a run on the selected cell. Fails when its road cannot be loaded.
  std::unique_ptr<ExplorationScoutRunnerArguments> SetupRunnerArguments() const;

  // What a finished cell holds, as a ware of the store that costs nothing. Asked for again, also in a later game, the
  // change with it brings the same gift, not another one.
  struct Gift {
    std::string Ware;
    Change With;
  };
  Gift GiftAt(const GameBoardSelection& selection) const;
  void HandleTreasureOpened(
      const GameBoardSelection& selection);  // it is the player's; after the goal's a region begins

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
