#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/map/game_board.h"
#include "game/rewards/reward_previews.h"

namespace Vantor::ExplorationScoutMode {

// What a screen says of a cell: name, what it asks for, how much of that is done, and the gift that waits there or at
// the next landmark.
struct CellFacts {
  static void Describe(TypeBuilder<CellFacts>& type);
  void Show(const GameBoard& board, const GameBoardSelection& place, const services::AvailableRewards* gift) const;

  Ref<Label> CellTitle, ProgressText;
  Ref<Label> ThenText;  // what comes after that
  Ref<Label> ExploredText;  // how much is done, in percent; may be missing
  Ref<Image> ProgressBar;
  Ref<Rewards::RewardsPreviewWidget> Gift;
};

}  // namespace Vantor::ExplorationScoutMode
