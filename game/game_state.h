#pragma once
#include <cstdint>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "framework/collections/ordered_map.h"
#include "framework/grids/coordinates.h"
#include "game/names.h"

namespace Vantor {

// What the scenes of one play session tell each other. Nothing of it is saved.
class GameState final : public DataAsset {
 public:
  enum class CurrentGameStateEnum { OnTitleScreenSceneLoaded, OnExplorationScoutSceneLoaded, OnRunningSceneLoaded };
  friend EnumNames<CurrentGameStateEnum> NamesOf(CurrentGameStateEnum);

  static void Describe(TypeBuilder<GameState>& type);
  static GameState* Instance() { return instance_.Get(); }  // the first that was loaded
  void OnLoad() override;

  CurrentGameStateEnum CurrentGameState() const { return currentGameState_; }
  void SetCurrentGameState(CurrentGameStateEnum state);  // tells its listeners each time, also of the same one

  int CurrentRunCollectedCoins() const { return currentRunCollectedCoins_; }
  void SetCurrentRunCollectedCoins(int coins);  // reports the change as a game event
  float LastRunDuration() const { return lastRunDuration_; }
  void SetLastRunDuration(float seconds);
  bool LastRunWasBad() const { return lastRunWasBad_; }
  int BadRunsInThisPlaySession() const { return badRunsInThisPlaySession_; }

  void ClearRun();  // for the next one
  void ClearGameStateData();  // all of it, also how many runs there were

  bool GenericRun = false;  // the hub has prepared a run
  bool IsFirstRun = false;
  bool GameEnded = false;  // then the run no longer pauses by itself, and its coins stay as they are
  int TotalAmountOfCoins = 0;
  int RunsOfThisSession = 0;
  std::string LastCauseOfDeath;
  OrderedMap<int, bool> PerksUsage;  // by power id
  OrderedMap<int, int> PerksUsageCount;  // how often each was dealt
  std::uint8_t JunctionCounter = 0;  // junctions in sight
  Coordinates SelectedCellCoordinates;  // the map cell tapped last
  bool IsGrandVorholdSelected = false;  // that cell is the final goal

  Event<CurrentGameStateEnum> OnNewSceneLoaded;
  Event<int> OnCoinAmountChange;
  Event<> OnStateWasReset;
  Event<float> OnCloseCall, OnBypassObstacle;
  Event<> OnAirshipEnabled, OnAirshipDisabled;

 private:
  inline static constinit Ref<GameState> instance_;

  float BadRunMaximumDuration_ = 30;  // seconds; a shorter run was a bad one

  CurrentGameStateEnum currentGameState_ = CurrentGameStateEnum::OnTitleScreenSceneLoaded;
  int currentRunCollectedCoins_ = 0, badRunsInThisPlaySession_ = 0;
  float lastRunDuration_ = 0;  // seconds
  bool lastRunWasBad_ = false;
};

}  // namespace Vantor
