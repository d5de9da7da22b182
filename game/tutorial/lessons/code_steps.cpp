/*
 * Holds the steps by which lesson data paces time, shows notes, shapes the run and controls the
 * lesson itself. They look up what they change when they run, through the active target, a view, a
 * service or a static instance, and where that may be absent they do nothing or log an error.
 * Steps that wait return a routine for the manager to await; the others finish within the call.
 * Where a change would hinder the player after a stopped lesson, PutBack undoes it, again looking
 * up its object, since the run may be over by then.
 */
#include "game/tutorial/lessons/code_steps.h"

#include <cmath>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/coin_meter.h"
#include "game/hub/exploration_controller.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/pets/active_pet_system.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/save_me_popup.h"
#include "game/runner/operations/runner_operations.h"
#include "game/runner/pet_food/pet_food_manager.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/runner_lessons.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor::FTUE {

// For an Execute that has nothing to wait for in one of its cases.
static Routine AtOnce() { co_return; }

// The steps belong to a lesson that runs, so its manager and the overlay are there.
static FTUEManager& Lessons() { return Services().Resolve<FTUEManager>(); }
static FTUEHighlightOverlay& Overlay() { return *FTUEHighlightOverlay::Instance(); }
template <class View>
static View* ViewOf() {
  return Services().Resolve<UI::UIManager>().GetView<View>();
}
// Null if there is no active target or it is not a runner, so callers must check.
static FTUERunnerActionTarget* RunnerTarget() {
  return dynamic_cast<FTUERunnerActionTarget*>(Lessons().ActiveTarget());
}

// ---- time and words ----

void StallForSecondsCodeStep::Describe(TypeBuilder<StallForSecondsCodeStep>& type) {
  type.Field("TimeToWait", &StallForSecondsCodeStep::TimeToWait_).Field("Until", &StallForSecondsCodeStep::Until_);
}
static Routine Stall(float seconds, const CSharpBooleanExpression* until) {
  // Ends at whichever comes first, the time or the condition: with 2 seconds and a condition that
  // holds after 0.5, it ends after 0.5. An empty condition leaves only the time. Unscaled time
  // lets the wait end even while the game is stopped, and with 0 seconds no frame passes.
  for (; seconds > 0 && (until->IsEmpty() || !until->Resolve()); seconds -= Time::UnscaledDelta()) co_await NextFrame();
}
Routine StallForSecondsCodeStep::Execute() { return Stall(TimeToWait_, &Until_); }

void ChangeTimeScaleCodeStep::Describe(TypeBuilder<ChangeTimeScaleCodeStep>& type) {
  type.Field("TargetTimeScale", &ChangeTimeScaleCodeStep::TargetTimeScale_)
      .Field("TimeToChangeTimescale", &ChangeTimeScaleCodeStep::TimeToChangeTimescale_);
}
// One handle serves all steps of this type, so PutBack can also stop a change that another step
// began.
static constinit RoutineHandle timeScaleChange;  // a later change starts at the current time scale
static Routine ChangeTimeScale(float target, float seconds) {
  ITimeScaleManager& time = Services().TimeScaleManager();
  const float start = Time::Scale();
  // Counts unscaled time, or a change towards 0 would slow itself down. From 1 to 0.2 in 2
  // seconds, the scale is 0.6 after 1 second.
  for (float passed = 0; passed < seconds; passed += Time::UnscaledDelta()) {
    time.SetTimeScale(std::lerp(start, target, passed / seconds));
    co_await NextFrame();
  }
  // The loop ends without setting the exact target, so it is set here. With 0 seconds this is the
  // only assignment, and the division above is not reached.
  time.SetTimeScale(target);
}
void ChangeTimeScaleCodeStep::Do() {
  // The change is started on the manager and not awaited, so the lesson goes on while it lasts.
  Lessons().StartRoutine(timeScaleChange, ChangeTimeScale(TargetTimeScale_, TimeToChangeTimescale_));
}
void ChangeTimeScaleCodeStep::PutBack() {
  // The change must stop first, or its next frame would overwrite the 1.
  timeScaleChange.Stop();
  // PutBack also runs when the manager is destroyed, and the time service may be gone by then,
  // hence the search that can return null.
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->SetTimeScale(1);
}

void FTUENoteCodeStep::Describe(TypeBuilder<FTUENoteCodeStep>& type) {
  type.Field("Message", &FTUENoteCodeStep::Message_)
      .Field("MessagePosition", &FTUENoteCodeStep::MessagePosition_)
      .Field("Gesture", &FTUENoteCodeStep::Gesture_)
      .Field("DimScreen", &FTUENoteCodeStep::DimScreen_)
      .Field("DismissOnFullscreenClick", &FTUENoteCodeStep::DismissOnFullscreenClick_);
}
// Takes the pointer by value, so the flag lives as long as either this routine or the click
// handler needs it.
static Routine WaitUntilSet(std::shared_ptr<bool> flag) {
  while (!*flag) co_await EndOfFrame();
}
Routine FTUENoteCodeStep::Execute() {
  // Without a message key the text is set to empty and no lookup is made.
  Overlay().ShowMessage(Message_.empty() ? "" : texts->Find(Message_), MessagePosition_);
  Overlay().DisplayHighlight(Gesture_);
  Overlay().SetScreenDim(DimScreen_);
  // The step then ends at once, and the note stays until CompleteStep or Reset cleans the overlay.
  if (!DismissOnFullscreenClick_) return AtOnce();
  const auto isTapped = std::make_shared<bool>(false);
  // The handler captures only the flag and not the step, which may be destroyed before a tap
  // arrives.
  Overlay().SetOnClick([isTapped] { *isTapped = true; }, true);
  return WaitUntilSet(isTapped);
}

void TellHowPetHelpsCodeStep::Do() {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  // There may be no run, no pet system in it or no current pet; in each case no message is shown.
  const Pets::Pet* const pet = run && run->ActivePet() ? run->ActivePet()->CurrentPet() : nullptr;
  if (!pet) return;
  // The text key is built from the trait: a TraitID of "Magnet" gives "Tutorial_Magnet".
  Overlay().ShowMessage(texts->Find("Tutorial_" + pet->CorePower().TraitID()), FTUEHighlightMessagePosition::CenterLow);
}

void ToggleBlockUIInputCodeStep::Describe(TypeBuilder<ToggleBlockUIInputCodeStep>& type) {
  type.Field("BlockInputs", &ToggleBlockUIInputCodeStep::BlockInputs_);
}
void ToggleBlockUIInputCodeStep::Do() { Overlay().ToggleRaycastBlocker(BlockInputs_); }

// ---- the run ----

static Routine StartRun() {
  // The lesson can get here before the hub exists, so its instance is awaited before it is used.
  co_await Until([] { return ExplorationController::Instance() != nullptr; });
  co_await ExplorationController::Instance()->StartFTUERun();
}
Routine StartRunCodeStep::Execute() { return StartRun(); }

// Otherwise the hub would stay without a button to start the run.
static void LetPlayerStart() {
  if (auto* const hub = ExplorationController::Instance()) hub->LetPlayerStart();
}
void StartRunCodeStep::PutBack() { LetPlayerStart(); }

void TooglePlayerFTUERewindCodeStep::Describe(TypeBuilder<TooglePlayerFTUERewindCodeStep>& type) {
  type.Field("FTUERewindEnabled", &TooglePlayerFTUERewindCodeStep::FTUERewindEnabled_);
}
void TooglePlayerFTUERewindCodeStep::Set(bool on) {
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) runner->SetPreventDeathFtueEnabled(on);
}

void FTUEHidePauseEndRunCodeStep::Describe(TypeBuilder<FTUEHidePauseEndRunCodeStep>& type) {
  type.Field("Hide", &FTUEHidePauseEndRunCodeStep::Hide_);
}
// The manager's Reset sets this flag to false, so it does not outlast the lesson, whether
// completed or stopped.
void FTUEHidePauseEndRunCodeStep::Do() { Lessons().HideEndRun = Hide_; }

void SimplifyRunnerHudCodeStep::Describe(TypeBuilder<SimplifyRunnerHudCodeStep>& type) {
  type.Field("PauseButtonEnabled", &SimplifyRunnerHudCodeStep::PauseButtonEnabled_)
      .Field("PlayerInfoEnabled", &SimplifyRunnerHudCodeStep::PlayerInfoEnabled_);
}
void SimplifyRunnerHudCodeStep::Do() {
  // The return keeps the error below for the case that the view is missing.
  if (auto* const hud = ViewOf<UI::RunnerPawnHUD>()) return hud->TogglePausebuttonVisibility(PauseButtonEnabled_);
  LogError("Expected RunnerPawnHUD created in uiManager view");
}
void SimplifyRunnerHudCodeStep::PutBack() {
  // The button is shown again whatever this step had set. A missing view is no error here, because
  // the run may have ended.
  if (auto* const hud = ViewOf<UI::RunnerPawnHUD>()) hud->TogglePausebuttonVisibility(true);
}

void RestrictPlayerMovementCodeStep::Describe(TypeBuilder<RestrictPlayerMovementCodeStep>& type) {
  type.Field("AllowedActions", &RestrictPlayerMovementCodeStep::AllowedActions_);
}
void RestrictPlayerMovementCodeStep::Do() {
  // Has an effect only if the lesson's active target is the runner, unlike PutBack, which finds
  // the runner through the run.
  if (auto* const runner = RunnerTarget()) runner->SetAllowableActionMask(AllowedActions_);
}
void RestrictPlayerMovementCodeStep::PutBack() {  // the lesson's current target may be another one by now
  const RunnerPawnExtension* const pawn = IRunnerGameLifetime::ActiveInstancePawn();
  if (auto* const runner = pawn ? pawn->Owner().Find<FTUERunnerActionTarget>() : nullptr) runner->AllowEverything();
}
void RestorePlayerMovementOptionsCodeStep::Do() {
  if (auto* const runner = RunnerTarget()) runner->AllowEverything();
}

void TogglePlayerInvulnerabilityCodeStep::Describe(TypeBuilder<TogglePlayerInvulnerabilityCodeStep>& type) {
  type.Field("PlayerInvincible", &TogglePlayerInvulnerabilityCodeStep::PlayerInvincible_)
      .Field("InvincibilityType", &TogglePlayerInvulnerabilityCodeStep::InvincibilityType_);
}
void TogglePlayerInvulnerabilityCodeStep::Do() {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;
  if (PlayerInvincible_) {
    runner->AddInvincibility(InvincibilityType_);
  } else {
    // Switching off removes every kind of invincibility, not only InvincibilityType_.
    runner->RemoveAllInvincibility();
  }
}
void TogglePlayerInvulnerabilityCodeStep::PutBack() {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Takes back only the kind that this step added. A step that switched invincibility off restores
  // nothing.
  if (runner && PlayerInvincible_) runner->RemoveInvincibility(InvincibilityType_);
}

void DamagePlayerCodeStep::Do() {
  if (auto* const runner = RunnerTarget()) runner->DamagePlayer();
}

void DisableSaveMeTimerCodeStep::Do() {
  if (auto* const popup = ViewOf<UI::SaveMePopup>()) return popup->StopTimer();
  LogError("[DisableSaveMeTimerCodeStep] save me pop up isn't loaded");
}

void OverridePerkChoiceMomentCardsCodeStep::Describe(TypeBuilder<OverridePerkChoiceMomentCardsCodeStep>& type) {
  type.Field("Perks", &OverridePerkChoiceMomentCardsCodeStep::Perks_);
}
void OverridePerkChoiceMomentCardsCodeStep::Do() {
  // The override is static, so it can be set before any conductor exists.
  PerkChoice::PerkChoiceMomentConductor::OverrideNextPerkChoiceCards = Perks_;
}

void OverrideTrackConfigurationCodeStep::Describe(TypeBuilder<OverrideTrackConfigurationCodeStep>& type) {
  type.Field("StartRunAutomatically", &OverrideTrackConfigurationCodeStep::StartRunAutomatically_)
      .Field("SystemOverride", &OverrideTrackConfigurationCodeStep::SystemOverride_)
      .Field("OrchestratorOverride", &OverrideTrackConfigurationCodeStep::OrchestratorOverride_);
}
void OverrideTrackConfigurationCodeStep::Do() {
  // These are static, so they can be set before there is a hub. If one exists already, it is told
  // last, once all three values are in place.
  ExplorationController::StartAutomatically = StartRunAutomatically_;
  ExplorationController::TrackSystemConfigurationOverride = SystemOverride_;
  ExplorationController::TrackOrchestratorConfigurationOverride = OrchestratorOverride_;
  if (auto* const hub = ExplorationController::Instance()) hub->SetBlackboardArguments();
}
void OverrideTrackConfigurationCodeStep::PutBack() { LetPlayerStart(); }

void SetPetFoodAllowedFtueStep::Describe(TypeBuilder<SetPetFoodAllowedFtueStep>& type) {
  type.Field("Allow", &SetPetFoodAllowedFtueStep::Allow_);
}
void SetPetFoodAllowedFtueStep::Set(bool allow) {
  // When the hub is skipped, the food is left as it is.
  if (ExplorationController::SkipHub) return;
  // The manager stores the opposite sense: allowing food sets Disabled to false.
  if (auto* const food = scenes->FindAny<Coins::PetFoodManager>()) food->Disabled = !allow;
}

void LetCoinMeterFillFtueStep::Describe(TypeBuilder<LetCoinMeterFillFtueStep>& type) {
  type.Field("UpTo", &LetCoinMeterFillFtueStep::UpTo_);
}
void LetCoinMeterFillFtueStep::Set(float upTo) {
  // Without a coin meter there is nothing to limit, and the step passes silently.
  if (auto* const meter = ServiceLocator::Find<ICoinMeter>()) meter->Limit = upTo;
}

// ---- control of the lesson ----

void MarkSequenceAsCompletedCodeStep::Do() { FTUEManager::MarkAsCompleted(Lessons().ActiveSequenceId()); }

static Routine Exit() {
  Lessons().TryForceExitActiveSequence();
  // The stopped routine ends only at its next co_await. Without this wait, PlayStep would go on
  // and read the lesson that Reset has just cleared.
  co_await EndOfFrame();
}
Routine ExitSequenceCodeStep::Execute() { return Exit(); }

void ToggleEjectOnDeathCodeStep::Describe(TypeBuilder<ToggleEjectOnDeathCodeStep>& type) {
  type.Field("Toggle", &ToggleEjectOnDeathCodeStep::Toggle_);
}
// Holds for this play only, because TriggerFTUE sets the flag from the lesson's data at each
// start.
void ToggleEjectOnDeathCodeStep::Do() { Lessons().ResetSequenceOnRunEnd = Toggle_; }

}  // namespace Vantor::FTUE
