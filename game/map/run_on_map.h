#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/map/game_board_explorer.h"

namespace Vantor::ExplorationScoutMode {

// Beside a run that began on the map: tells the player what the cell asks for, and keeps what the run brings there.
class RunOnMap final : public Component {
 public:
  static void Describe(TypeBuilder<RunOnMap>&) {}

  void Begin(std::shared_ptr<GameBoard> board);
  void Finish(int score);  // once; from then on the save file has it

  const IReadOnlyGameBoardExplorer* Explorer() const { return explorer_.get(); }  // null before and after the run

  Event<const std::string&, float> News;  // a line for the player, and how much of it is done, 0 to 1
  Event<const std::string&> Arrived;  // all that this run was for is done: a title for its result

 private:
  void OnDistanceChanged(float metres);
  void OnCoinsChanged(int coins);
  void TellObjective();

  std::unique_ptr<GameBoardExplorer> explorer_;
  const LandmarkObjectives* told_ = nullptr;
  int coins_ = 0;
};

}  // namespace Vantor::ExplorationScoutMode
