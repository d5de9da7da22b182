/*
 * Makes the lesson types available to data by registering each of them under a text equal to its
 * C++ name. Conditions, code steps, targets, routines and views share one flat list, so their
 * names must differ from each other. A new type of the folder needs its header above and a line in
 * the function below before data can name it.
 */
#include "engine/data/register.h"
#include "game/tutorial/lessons/account_steps.h"
#include "game/tutorial/lessons/code_steps.h"
#include "game/tutorial/lessons/ftue_runner_configuration.h"
#include "game/tutorial/lessons/preconditions.h"
#include "game/tutorial/lessons/road_action_target.h"
#include "game/tutorial/lessons/runner_lessons.h"
#include "game/tutorial/lessons/screen_steps.h"
#include "game/tutorial/lessons/skip_ftue_button.h"

// The folder path is a template argument, so each folder has its own specialization, chosen at
// compile time. With a changed path this would be another function, which calls with the present
// path do not reach.
template <>
void engine::RegisterFolder<"game/tutorial/lessons">() {
  using namespace Vantor::FTUE;
  Register<AssertOwnPetCodeStep>("AssertOwnPetCodeStep");
  Register<AssertPlayerIsLevelCodeStep>("AssertPlayerIsLevelCodeStep");
  Register<ChangeTimeScaleCodeStep>("ChangeTimeScaleCodeStep");
  Register<DamagePlayerCodeStep>("DamagePlayerCodeStep");
  Register<DisableSaveMeTimerCodeStep>("DisableSaveMeTimerCodeStep");
  Register<ExitSequenceCodeStep>("ExitSequenceCodeStep");
  // This is an alias for an instantiation of Count. An alias leaves no name in the class itself,
  // so the text is what carries it over to data.
  Register<FTUEAccountLevelPrecondition>("FTUEAccountLevelPrecondition");
  // Has state of its own: each object keeps its flag, so two conditions on the same button do not
  // share a click.
  Register<FTUEActionTargetClickedPrecondition>("FTUEActionTargetClickedPrecondition");
  Register<FTUEActionTargetReadyPrecondition>("FTUEActionTargetReadyPrecondition");
  // The compiler checks the type but not the text. Some names end in PreCondition with a capital C
  // and others in Precondition, so copy the spelling exactly.
  Register<FTUEActivePetPreCondition>("FTUEActivePetPreCondition");
  Register<FTUEActiveRunnerPreCondition>("FTUEActiveRunnerPreCondition");
  Register<FTUEBlackboardOrchestratorPrecondition>("FTUEBlackboardOrchestratorPrecondition");
  // Built on CountOf, so it reads three fields: "CharacterId", "Count" and "Comparison".
  // FTUERunnerLevelPreCondition has the same build but calls the first two "RunnerId" and "Level".
  Register<FTUECharacterShardCurrencyCountPrecondition>("FTUECharacterShardCurrencyCountPrecondition");
  Register<FTUECoinCurrencyCountPrecondition>("FTUECoinCurrencyCountPrecondition");
  // Cannot be copied, so objects of it have to be created in place by the default constructor and
  // filled afterwards.
  Register<FTUEGameEventPrecondition>("FTUEGameEventPrecondition");
  Register<FTUEGemCurrencyCountPrecondition>("FTUEGemCurrencyCountPrecondition");
  // A routine rather than a condition: its Monitor shows the highlight on a screen and then waits
  // for the tap.
  Register<FTUEGenericUIInteractionRoutine>("FTUEGenericUIInteractionRoutine");
  Register<FTUEHasClaimedFreeBundlePrecondition>("FTUEHasClaimedFreeBundlePrecondition");
  Register<FTUEHasEggToWarmPrecondition>("FTUEHasEggToWarmPrecondition");
  Register<FTUEHasEggToHatchPrecondition>("FTUEHasEggToHatchPrecondition");
  Register<FTUEHasFreeWareToTakePrecondition>("FTUEHasFreeWareToTakePrecondition");
  Register<FTUEHasGearToTryPrecondition>("FTUEHasGearToTryPrecondition");
  Register<FTUEHasInventoryItemPreCondition>("FTUEHasInventoryItemPreCondition");
  Register<FTUEHasQuestMilestoneRewardToCollectPreCondition>("FTUEHasQuestMilestoneRewardToCollectPreCondition");
  Register<FTUEHasQuestRewardToCollectPrecondition>("FTUEHasQuestRewardToCollectPrecondition");
  Register<FTUEHasRunSinceLessonPrecondition>("FTUEHasRunSinceLessonPrecondition");
  Register<FTUEHidePauseEndRunCodeStep>("FTUEHidePauseEndRunCodeStep");
  Register<FTUEInRunPrecondition>("FTUEInRunPrecondition");
  Register<FTUENoteCodeStep>("FTUENoteCodeStep");
  Register<FTUEPetHelpsPrecondition>("FTUEPetHelpsPrecondition");
  Register<FTUEPetReadyPrecondition>("FTUEPetReadyPrecondition");
  Register<FTUEPetsCountCondition>("FTUEPetsCountCondition");
  Register<FTUEQuestsClaimedCountPrecondition>("FTUEQuestsClaimedCountPrecondition");
  Register<FTUEQuestsCompletedCountPrecondition>("FTUEQuestsCompletedCountPrecondition");
  // Its fields include those of FTUEBaseActionTarget, which its Describe takes in before it adds
  // "Near".
  Register<FTUERoadActionTarget>("FTUERoadActionTarget");
  Register<FTUERunsFreelyPrecondition>("FTUERunsFreelyPrecondition");
  Register<FTUERunnerConfiguration>("FTUERunnerConfiguration");
  Register<FTUERunnerActionTarget>("FTUERunnerActionTarget");
  Register<FTUERunnerLevelPreCondition>("FTUERunnerLevelPreCondition");
  // Counts the coins for revives that the player owns, while the next type counts the revives
  // used. Both read "Count" and "Comparison", so data that mixes them up still fits.
  Register<FTUESaveMeCurrencyCountPreCondition>("FTUESaveMeCurrencyCountPreCondition");
  Register<FTUESaveMeUsedCountPrecondition>("FTUESaveMeUsedCountPrecondition");
  Register<FTUETimeForWordsAboutSignPrecondition>("FTUETimeForWordsAboutSignPrecondition");
  Register<FTUETriggerActiveButton>("FTUETriggerActiveButton");
  Register<FTUETriggerActiveGameContextPrecondition>("FTUETriggerActiveGameContextPrecondition");
  Register<FTUETriggerCanLevelUpAccount>("FTUETriggerCanLevelUpAccount");
  Register<FTUETriggerCanUpgradeCharacter>("FTUETriggerCanUpgradeCharacter");
  Register<FTUETriggerCompletedFTUETriggerPrecondition>("FTUETriggerCompletedFTUETriggerPrecondition");
  Register<FTUETriggerFocusedUIPrecondition>("FTUETriggerFocusedUIPrecondition");
  Register<FTUETriggerLastCauseOfDeath>("FTUETriggerLastCauseOfDeath");
  // The lessons of the run. They demand FTUERunnerActionTarget as the active target and throw if
  // it is another one.
  Register<FTUETriggerObstacleAvoidanceRoutine>("FTUETriggerObstacleAvoidanceRoutine");
  Register<FTUETriggerPlayerMinimumPlayerRuns>("FTUETriggerPlayerMinimumPlayerRuns");
  // The only FactAbout here whose member is a SceneName instead of a std::string.
  Register<FTUETriggerScenePrecondition>("FTUETriggerScenePrecondition");
  Register<FTUEUnhatchedEggCountPrecondition>("FTUEUnhatchedEggCountPrecondition");
  Register<TellHowPetHelpsCodeStep>("TellHowPetHelpsCodeStep");
  Register<FullscreenVideoView>("FullscreenVideoView");
  Register<GivePetFtueStep>("GivePetFtueStep");
  Register<LetCoinMeterFillFtueStep>("LetCoinMeterFillFtueStep");
  Register<MarkSequenceAsCompletedCodeStep>("MarkSequenceAsCompletedCodeStep");
  Register<OverridePerkChoiceMomentCardsCodeStep>("OverridePerkChoiceMomentCardsCodeStep");
  Register<OverrideTrackConfigurationCodeStep>("OverrideTrackConfigurationCodeStep");
  Register<PlayVideoCodeStep>("PlayVideoCodeStep");
  Register<PopUpInfo>("PopUpInfo");
  Register<RestorePlayerMovementOptionsCodeStep>("RestorePlayerMovementOptionsCodeStep");
  Register<RestrictPlayerMovementCodeStep>("RestrictPlayerMovementCodeStep");
  Register<RunAccountXPOverrideCodeStep>("RunAccountXPOverrideCodeStep");
  Register<SetPetFoodAllowedFtueStep>("SetPetFoodAllowedFtueStep");
  Register<ShowPopupCodeStep>("ShowPopupCodeStep");
  Register<SimplifyRunnerHudCodeStep>("SimplifyRunnerHudCodeStep");
  Register<SkipFTUEButton>("SkipFTUEButton");
  Register<StallForSecondsCodeStep>("StallForSecondsCodeStep");
  Register<StartRunCodeStep>("StartRunCodeStep");
  Register<ToggleBlockUIInputCodeStep>("ToggleBlockUIInputCodeStep");
  Register<ToggleEjectOnDeathCodeStep>("ToggleEjectOnDeathCodeStep");
  Register<TogglePlayerInvulnerabilityCodeStep>("TogglePlayerInvulnerabilityCodeStep");
  Register<ToggleUICodeStep>("ToggleUICodeStep");
  Register<TooglePlayerFTUERewindCodeStep>("TooglePlayerFTUERewindCodeStep");
  Register<UIButtonNavigationCodeStep>("UIButtonNavigationCodeStep");
  Register<VideoClip>("VideoClip");
  Register<WaitForDialogCodeStep>("WaitForDialogCodeStep");
}
