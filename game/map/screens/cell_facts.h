#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/map/game_board.h"
#include "game/rewards/reward_previews.h"

namespace Vantor::ExplorationScoutMode {

// The texts about one cell that several screens share: title, objective, progress, and the reward of this cell or of
// the next landmark.
struct CellFacts {
  static void Describe(TypeBuilder<CellFacts>& type);
  void Show(const GameBoard& board, const GameBoardSelection& place, const services::AvailableRewards* reward) const;

  Ref<Label> CellTitle, ProgressText;
  Ref<Label> ThenText;  // the objective after the current one, or the next landmark; hidden if there is neither
  Ref<Label> ExploredText;  // progress in percent; may be null
  Ref<Image> ProgressBar;
  Ref<Rewards::RewardsPreviewWidget> Reward;
};

}  // namespace Vantor::ExplorationScoutMode
