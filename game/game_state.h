#pragma once
#include <cstdint>
#include <string>

#include "engine/data/event.h"
#include "framework/collections/ordered_map.h"
#include "framework/grids/coordinates.h"
#include "game/names.h"
#include "game/scriptable_object_with_persistent_data.h"

namespace Vantor {

// Shared state of the scenes within one session. Nothing of it is saved.
class GameState final : public ScriptableObjectWithPersistentData {
 public:
  enum class CurrentGameStateEnum { OnTitleScreenSceneLoaded, OnExplorationScoutSceneLoaded, OnRunningSceneLoaded };
  friend EnumNames<CurrentGameStateEnum> NamesOf(CurrentGameStateEnum);

  static void Describe(TypeBuilder<GameState>& type);
  static GameState* Instance() { return instance_.Get(); }  // the instance that was loaded first
  void OnLoad() override;
  Task<> InitializeData() override { co_return; }

  CurrentGameStateEnum CurrentGameState() const { return currentGameState_; }
  void SetCurrentGameState(CurrentGameStateEnum state);  // calls OnNewSceneLoaded even if the state stays the same

  int CurrentRunCollectedCoins() const { return currentRunCollectedCoins_; }
  void SetCurrentRunCollectedCoins(int coins);  // reports the change as a game event
  float LastRunDuration() const { return lastRunDuration_; }
  void SetLastRunDuration(float seconds);
  bool LastRunWasBad() const { return lastRunWasBad_; }
  int BadRunsInThisPlaySession() const { return badRunsInThisPlaySession_; }

  void ClearGameStateData();  // called before the next run

  bool GenericRun = false;  // true if the hub has prepared a run
  bool IsFirstRun = false;
  bool GameEnded = false;  // after the end the run no longer pauses by itself, and its coins and points stay
  int TotalAmountOfCoins = 0;
  int RunsOfThisSession = 0;
  std::string LastCauseOfDeath;  // still known after the next run has begun
  OrderedMap<int, bool> PerksUsage;  // by power id
  OrderedMap<int, int> PerksUsageCount;  // how often each power was offered, by power id
  std::uint8_t JunctionCounter = 0;  // number of visible junctions
  Coordinates SelectedCellCoordinates;  // the cell of the map that was tapped last
  bool IsGrandVorholdSelected = false;  // true if that cell is the region's final goal

  Event<CurrentGameStateEnum> OnNewSceneLoaded;
  Event<int> OnCoinAmountChange;
  Event<> OnStateWasReset;
  Event<float> OnCloseCall, OnBypassObstacle;
  Event<> OnAirshipEnabled, OnAirshipDisabled;

 private:
  inline static constinit Ref<GameState> instance_;

  float BadRunMaximumDuration_ = 30;  // seconds; a shorter run counts as bad
  Ref<DataAsset> PowersTable_;  // for developers to look up; the game uses PowersTable::Current

  CurrentGameStateEnum currentGameState_ = CurrentGameStateEnum::OnTitleScreenSceneLoaded;
  int currentRunCollectedCoins_ = 0, badRunsInThisPlaySession_ = 0;
  float lastRunDuration_ = 0;  // seconds
  bool lastRunWasBad_ = false;
};

}  // namespace Vantor
