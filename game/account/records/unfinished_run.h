#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "engine/storage/files.h"
#include "engine/storage/late_file.h"
#include "framework/objects/singleton.h"
#include "game/account/records/scout_save_data.h"

namespace Vantor {

// What the run that is under way has brought so far. It lies on the disk: if this game is killed, the next one hands it
// in, and the run ends as if the player had closed the game.
class UnfinishedRun final : public Singleton<UnfinishedRun> {
 public:
  // The run's id, the requests that its end would send now, and its results, which the map takes if the run began
  // there. The end must send its requests under the same ids: then the backend books only the first, even if the game
  // is killed in between. `isFinal`: the run is over. All is safe as soon as this returns; else some milliseconds
  // later.
  void Keep(const std::string& runId, const nlohmann::ordered_json& requests,
            const ExplorationScoutMode::ExplorationScoutRunnerResults& results, bool isFinal);
  // Call it once the requests lie in the outbox. `coins`: of a run that was cut off, for a later game to tell.
  void Forget(int coins = 0);
  static void DeleteOf(const std::string& user);  // for a deleted account, while the game quits
  // For the start of the game: hands in what a killed one has left. Call it after the sign-in and before the records
  // are read; later calls do nothing, since the file then belongs to this game's run.
  void HandIn();
  // Coins of runs that were cut off when earlier games ended. 0: none, or told already.
  int CoinsOfLastGame() const { return coinsOfLastGame_; }
  int TakeCoinsOfLastGame();

 private:
  friend class Singleton<UnfinishedRun>;
  UnfinishedRun();
  void Write(std::string text);

  FolderLock lock_;  // of several games in one data folder only the first keeps its run
  bool hasHandedIn_ = false;
  int coinsOfLastGame_ = 0;
  std::string text_;  // latest content of the file
  LateFile file_;
  Reserve reserve_;
};

}  // namespace Vantor
