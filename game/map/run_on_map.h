#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/map/game_board_explorer.h"
#include "game/task_of_run.h"

namespace Vantor::ExplorationScoutMode {

// Beside a run that began on the map: tells the player what the cell asks for, and keeps what the run brings there.
class RunOnMap final : public Component {
 public:
  static void Describe(TypeBuilder<RunOnMap>&) {}

  void Begin(std::shared_ptr<GameBoard> board);
  // Once: from then on the save file has it. Gives what the place still asks for, if anything.
  std::optional<TaskOfRun> Finish(int score);

  const IReadOnlyGameBoardExplorer* Explorer() const { return explorer_.get(); }  // null before and after the run

  Event<const std::string&, float> News;  // a line for the player, and how much of it is done, 0 to 1
  Event<const std::string&> Arrived;  // all that this run was for is done: a title for its result

 private:
  void OnDistanceChanged(float metres);
  void OnCoinsChanged(int coins);
  void TellObjective();

  std::unique_ptr<GameBoardExplorer> explorer_;
  const LandmarkObjectives* told_ = nullptr;
  float doneBefore_ = 0;  // of that, when it was told
  int coins_ = 0;
};

}  // namespace Vantor::ExplorationScoutMode
