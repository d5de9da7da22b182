#include "game/tutorial/lessons/skip_ftue_button.h"

#include "engine/ui/button.h"
#include "framework/objects/part_of.h"
#include "game/account/account_level_service.h"
#include "game/account/records/past_runs.h"
#include "game/platform/developer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor::FTUE {

void SkipFTUEButton::OnStart() {
  const FTUEManager* const lessons = FTUEManager::Find();
  const bool isOfUse = IsDeveloper() && IsFirstRun() && lessons && lessons->HasAvailableTriggers();
  Owner().SetActive(isOfUse);
  if (isOfUse) PartOf<Button>(Owner()).Clicked.Add(this, &SkipFTUEButton::Skip);
}

void SkipFTUEButton::Skip() {
  FTUEManager::Find()->RemoveFTUETriggerFromPendingList(FTUEManager::ALL_FTUE_SKIP_ID);
  Owner().SetActive(false);
  IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run) return;
  FTUEManager::MarkAsCompleted("firstRunFTUE");
  if (RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn())
    runner->SetPreventDeathFtueEnabled(false);
  if (const auto* const levels = ServiceLocator::Find<AccountLevel::AccountLevelService>())
    Services().Resolve<IWallet>().AddCurrency("xp", levels->ExperienceToReach(levels->ForecastedPlayerLevel() + 1));
  run->HandlePauseMenuExitButtonClicked();
}

}  // namespace Vantor::FTUE
