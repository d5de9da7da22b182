/*
 * Shows the button only to a developer in the first run while lessons are still waiting, and on a
 * click drops those lessons and leaves the run.
 */
#include "game/tutorial/lessons/skip_ftue_button.h"

#include "engine/ui/button.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/records/past_runs.h"
#include "game/platform/developer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor::FTUE {

void SkipFTUEButton::OnStart() {
  const bool isOfUse = IsDeveloper() && IsFirstRun() && Services().Resolve<FTUEManager>().HasAvailableTriggers();
  Owner().SetActive(isOfUse);
  if (isOfUse) PartOf<Button>(Owner()).Clicked.Add(this, &SkipFTUEButton::Skip);
}

void SkipFTUEButton::Skip() {
  Services().Resolve<FTUEManager>().RemoveFTUETriggerFromPendingList(FTUEManager::ALL_FTUE_SKIP_ID);
  Owner().SetActive(false);
  IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  // Outside a run, removing the pending lessons is all there is to do.
  if (!run || !run->IsRunning()) return;
  FTUEManager::MarkAsCompleted("firstRunFTUE");
  run->ActivePawn()->SetPreventDeathFtueEnabled(false);
  const auto& levels = Services().Resolve<AccountLevel::AccountLevelService>();
  // Asks for the experience of the level after the forecast one: with a forecast of 4, the amount
  // for level 5.
  Services().Resolve<IWallet>().AddCurrency("xp", levels.ExperienceToReach(levels.ForecastedPlayerLevel() + 1));
  run->HandlePauseMenuExitButtonClicked();
}

}  // namespace Vantor::FTUE
