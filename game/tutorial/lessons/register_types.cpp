#include "engine/data/register.h"
#include "game/tutorial/lessons/code_steps.h"
#include "game/tutorial/lessons/preconditions.h"
#include "game/tutorial/lessons/runner_lessons.h"

template <>
void engine::RegisterFolder<"game/tutorial/lessons">() {
  using namespace Vantor::FTUE;
  Register<DamagePlayerCodeStep>("DamagePlayerCodeStep");
  Register<DisableSaveMeTimerCodeStep>("DisableSaveMeTimerCodeStep");
  Register<ExitSequenceCodeStep>("ExitSequenceCodeStep");
  Register<FTUEAccountLevelPrecondition>("FTUEAccountLevelPrecondition");
  Register<FTUEActionTargetReadyPrecondition>("FTUEActionTargetReadyPrecondition");
  Register<FTUEActivePetPreCondition>("FTUEActivePetPreCondition");
  Register<FTUEActiveRunnerPreCondition>("FTUEActiveRunnerPreCondition");
  Register<FTUEBlackboardOrchestratorPrecondition>("FTUEBlackboardOrchestratorPrecondition");
  Register<FTUEChoosesPerkPrecondition>("FTUEChoosesPerkPrecondition");
  Register<FTUECoinCurrencyCountPrecondition>("FTUECoinCurrencyCountPrecondition");
  Register<FTUEForkAheadPrecondition>("FTUEForkAheadPrecondition");
  Register<FTUEGameEventPrecondition>("FTUEGameEventPrecondition");
  Register<FTUEGemCurrencyCountPrecondition>("FTUEGemCurrencyCountPrecondition");
  Register<FTUEGenericUIInteractionRoutine>("FTUEGenericUIInteractionRoutine");
  Register<FTUEHasClaimedFreeBundlePrecondition>("FTUEHasClaimedFreeBundlePrecondition");
  Register<FTUEHasGearToTryPrecondition>("FTUEHasGearToTryPrecondition");
  Register<FTUEHasInventoryItemPreCondition>("FTUEHasInventoryItemPreCondition");
  Register<FTUEHasQuestRewardToCollectPrecondition>("FTUEHasQuestRewardToCollectPrecondition");
  Register<FTUEHasRunSinceLessonPrecondition>("FTUEHasRunSinceLessonPrecondition");
  Register<FTUEHidePauseEndRunCodeStep>("FTUEHidePauseEndRunCodeStep");
  Register<FTUEInRunPrecondition>("FTUEInRunPrecondition");
  Register<FTUEIsChasedPrecondition>("FTUEIsChasedPrecondition");
  Register<FTUENoteCodeStep>("FTUENoteCodeStep");
  Register<FTUEPetReadyPrecondition>("FTUEPetReadyPrecondition");
  Register<FTUEPetsCountCondition>("FTUEPetsCountCondition");
  Register<FTUEQuestsClaimedCountPrecondition>("FTUEQuestsClaimedCountPrecondition");
  Register<FTUEQuestsCompletedCountPrecondition>("FTUEQuestsCompletedCountPrecondition");
  Register<FTUERunnerActionTarget>("FTUERunnerActionTarget");
  Register<FTUESaveMeCurrencyCountPreCondition>("FTUESaveMeCurrencyCountPreCondition");
  Register<FTUESaveMeUsedCountPrecondition>("FTUESaveMeUsedCountPrecondition");
  Register<FTUETriggerActiveButton>("FTUETriggerActiveButton");
  Register<FTUETriggerCanLevelUpAccount>("FTUETriggerCanLevelUpAccount");
  Register<FTUETriggerCanUpgradeCharacter>("FTUETriggerCanUpgradeCharacter");
  Register<FTUETriggerCompletedFTUETriggerPrecondition>("FTUETriggerCompletedFTUETriggerPrecondition");
  Register<FTUETriggerFocusedUIPrecondition>("FTUETriggerFocusedUIPrecondition");
  Register<FTUETriggerLastCauseOfDeath>("FTUETriggerLastCauseOfDeath");
  Register<FTUETriggerObstacleAvoidanceRoutine>("FTUETriggerObstacleAvoidanceRoutine");
  Register<FTUETriggerPlayerMinimumPlayerRuns>("FTUETriggerPlayerMinimumPlayerRuns");
  Register<FTUETriggerScenePrecondition>("FTUETriggerScenePrecondition");
  Register<FTUEUnhatchedEggCountPrecondition>("FTUEUnhatchedEggCountPrecondition");
  Register<LetCoinMeterFillFtueStep>("LetCoinMeterFillFtueStep");
  Register<MarkSequenceAsCompletedCodeStep>("MarkSequenceAsCompletedCodeStep");
  Register<RestorePlayerMovementOptionsCodeStep>("RestorePlayerMovementOptionsCodeStep");
  Register<RestrictPlayerMovementCodeStep>("RestrictPlayerMovementCodeStep");
  Register<SetPetFoodAllowedFtueStep>("SetPetFoodAllowedFtueStep");
  Register<SimplifyRunnerHudCodeStep>("SimplifyRunnerHudCodeStep");
  Register<StallForSecondsCodeStep>("StallForSecondsCodeStep");
  Register<StartRunCodeStep>("StartRunCodeStep");
  Register<ToggleBlockUIInputCodeStep>("ToggleBlockUIInputCodeStep");
  Register<ToggleEjectOnDeathCodeStep>("ToggleEjectOnDeathCodeStep");
  Register<TooglePlayerFTUERewindCodeStep>("TooglePlayerFTUERewindCodeStep");
}
