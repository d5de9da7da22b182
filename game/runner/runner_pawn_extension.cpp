/*
 * Adds the game's rules to the base runner: operations from settings, hazards, revival, gestures
 * and reports to the event system. Initialize lets the base build health, motor and state machine
 * first and then listens to them. During a run OnUpdate has the base move the runner, then
 * compares ground contact, heading, distance, score and elevation with the values kept from the
 * frame before and reports the differences. BeginSaveMe and EndSaveMe frame the countdown after a
 * revival: what the first switches on, the second switches off, so they must be called as a pair
 * and under the same settings.
 */
#include "game/runner/runner_pawn_extension.h"

#include <cmath>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/events/game_event_tallies.h"
#include "framework/gestures/gesture_game_events.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"
#include "game/game_events.h"
#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/input/runner_pawn_controller.h"
#include "game/runner/input/runner_pawn_gesture_settings.h"
#include "game/runner/operations/gesture_actions.h"
#include "game/runner/powers/listen_for_gesture_effect.h"
#include "game/runner/revive/save_me_respawn_point_drawer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/runner/states/states.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor {

void RunnerPawnExtension::Describe(TypeBuilder<RunnerPawnExtension>& type) {
  type.Base<RunnerPawn>()
      .Field("FXPack", &RunnerPawnExtension::FXPack)
      .Field("CurrentDamageResistance", &RunnerPawnExtension::CurrentDamageResistance)
      .Field("ActionsToStopIce", &RunnerPawnExtension::ActionsToStopIce_)
      .Field("DelayBeforeFirstIdleBreak", &RunnerPawnExtension::DelayBeforeFirstIdleBreak_)
      .Field("SecondsBetweenIdleBreakClips", &RunnerPawnExtension::SecondsBetweenIdleBreakClips_)
      .Field("OnPawnDeath", &RunnerPawnExtension::OnPawnDeath)
      .Field("OnPawnRevive", &RunnerPawnExtension::OnPawnRevive)
      .Field("OnDeath", &RunnerPawnExtension::OnDeath)
      .Field("OnDamageTaken", &RunnerPawnExtension::OnDamageTaken)
      .Field("OnHeartLose", &RunnerPawnExtension::OnHeartLose)
      .Field("OnCoinPickUp", &RunnerPawnExtension::OnCoinPickUp)
      .Field("OnPetFoodPickUp", &RunnerPawnExtension::OnPetFoodPickUp)
      .Field("OnGrantExtraCoins", &RunnerPawnExtension::OnGrantExtraCoins)
      .Field("OnLaneChangeStarted", &RunnerPawnExtension::OnLaneChangeStarted)
      .Field("OnLeftLaneChangeStarted", &RunnerPawnExtension::OnLeftLaneChangeStarted)
      .Field("OnRightLaneChangeStarted", &RunnerPawnExtension::OnRightLaneChangeStarted)
      .Field("OnLaneChangeCompleted", &RunnerPawnExtension::OnLaneChangeCompleted)
      .Field("OnJumpDetected", &RunnerPawnExtension::OnJumpDetected)
      .Field("OnSlideDetected", &RunnerPawnExtension::OnSlideDetected)
      .Field("OnFastFallDetected", &RunnerPawnExtension::OnFastFallDetected)
      .Field("OnLandEvent", &RunnerPawnExtension::OnLandEvent)
      .Field("OnGroundEventChange", &RunnerPawnExtension::OnGroundEventChange)
      .Field("OnWhipAttackStarted", &RunnerPawnExtension::OnWhipAttackStarted)
      .Field("OnWhipAttackDamage", &RunnerPawnExtension::OnWhipAttackDamage)
      .Field("OnDestroyObstacleWithBoulderPerk", &RunnerPawnExtension::OnDestroyObstacleWithBoulderPerk)
      .Field("OnIceHazardEfectEnable", &RunnerPawnExtension::OnIceHazardEfectEnable)
      .Field("OnIceHazardEfectDisable", &RunnerPawnExtension::OnIceHazardEfectDisable)
      .Field("OnValidActionToBreakIcePerformed", &RunnerPawnExtension::OnValidActionToBreakIcePerformed)
      .Field("OnPercentageToBreakIceChanged", &RunnerPawnExtension::OnPercentageToBreakIceChanged)
      .Field("OnFireHazardEffectEnable", &RunnerPawnExtension::OnFireHazardEffectEnable)
      .Field("OnFireHazardEffectDisable", &RunnerPawnExtension::OnFireHazardEffectDisable)
      .Operation("ActivateIceHazardEffects", &RunnerPawnExtension::ActivateIceHazardEffects)
      .Operation("DeactivateIceHazardEffects", &RunnerPawnExtension::DeactivateIceHazardEffects)
      .Operation("AddToActionsToBreakIce", &RunnerPawnExtension::AddToActionsToBreakIce)
      .Operation("ActivateFireHazardEffects", &RunnerPawnExtension::ActivateFireHazardEffects)
      .Operation("DeactivateFireHazardEffects", &RunnerPawnExtension::DeactivateFireHazardEffects)
      .Operation("PlayPoisonVFX", &RunnerPawnExtension::PlayPoisonVFX)
      .Operation("PoisonVFXCoroutine", &RunnerPawnExtension::PoisonVFXCoroutine)
      .Operation("StopPoisonVFX", &RunnerPawnExtension::StopPoisonVFX)
      .Operation("DeactivateAllEffects", &RunnerPawnExtension::DeactivateAllEffects)
      .Operation("StartContinuousUnavoidablePoisonDamage", &RunnerPawnExtension::StartContinuousUnavoidablePoisonDamage)
      .Operation("StartContinuousUnavoidableIceDamage", &RunnerPawnExtension::StartContinuousUnavoidableIceDamage)
      .Operation("StartContinuousUnavoidableFireDamage", &RunnerPawnExtension::StartContinuousUnavoidableFireDamage)
      .Operation("StopContinuousUnavoidableDamage", &RunnerPawnExtension::StopContinuousUnavoidableDamage)
      .Operation("ActivatePowerWithID", &RunnerPawnExtension::ActivatePowerWithID)
      .Operation("AddMiscScoreMultiplier", &RunnerPawnExtension::AddMiscScoreMultiplier)
      .Operation("RemoveMiscScoreMultiplier", &RunnerPawnExtension::RemoveMiscScoreMultiplier);
}

// ---- set-up ----

void RunnerPawnExtension::SetUpOperations() {
  // Holds bare pointers; the settings keep ownership, so they must outlive operations_ and
  // gestureActions_. Gesture settings are optional and come first in the list, before those of the
  // pawn.
  std::vector<ModifierOperation*> all;
  const auto add = [&](const ModifiableOperationsProvider& settings) {
    for (const auto& operation : settings.ModifierOperations()) all.push_back(operation.get());
  };
  if (const auto* const gestures = ServiceLocator::Find<RunnerPawnGestureSettings>()) add(*gestures);
  add(Settings());
  operations_.emplace(all);
  for (ModifierOperation* const operation : all) {
    // Operations that need a runner are told which one to serve. Other kinds fail the cast and are
    // left alone.
    if (auto* const own = dynamic_cast<RunnerOperation*>(operation)) own->Serve(*this);
    // If several such operations exist, the last one is used; if there is none, gestureActions_
    // keeps its value and ListenToGestures tests it for null.
    if (auto* const gestures = dynamic_cast<AddGestureActionModifierOperation*>(operation)) gestureActions_ = gestures;
  }
}

void RunnerPawnExtension::Initialize(const RunnerPawnSettings& pawnSettings,
                                     const RunnerPawnActionsTimeoutSettings* actionsTimeouts,
                                     RunnerMotorSettings& motorSettings) {
  // The base goes first: SetUpOperations reads Settings(), and ListenToItself needs the health,
  // motor and state machine that the base makes.
  RunnerPawn::Initialize(pawnSettings, actionsTimeouts, motorSettings);
  SetUpOperations();
  FindVariables();
  ListenToItself();
}

// Keeps the addresses of the global values, so later reads see their current state without a
// search by name.
void RunnerPawnExtension::FindVariables() {
  riftWalkState_ = &GlobalGameValues::Get<float>("RiftWalkState");
  destroyObstaclesLevel_ = &GlobalGameValues::Get<float>("DestroyObstaclesLevel");
  immunityObstacles_ = &GlobalGameValues::Get<float>("ImmunityObstacles");
  immunityCrags_ = &GlobalGameValues::Get<float>("ImmunityCrags");
  autoMovementAscendImmunity_ = &GlobalGameValues::Get<float>("AutoMovementAscendImmunity");
  pickupActivationCount_ = &GlobalGameValues::Get<float>("TrackPickupEffectActivationCount");
}

void RunnerPawnExtension::ListenToItself() {
  RunnerPawnHealth& health = PawnHealth();
  health.DamageApplied.Add(this, &RunnerPawnExtension::HandleDamageApplied);
  // The lambda is mutable because it remembers the last count in before. From 1 to 3 hearts gives
  // gained 2, and 3 > 2 means the runner was alive, so the gain is reported. A revival from 0 to 1
  // gives gained 1, and 1 > 1 is false, so it does not count as a gain.
  health.OnHealthChanged.Add(this, [this, before = health.HitPointsRemaining()](int hearts, int) mutable {
    const int gained = hearts - std::exchange(before, hearts);
    const bool wasAlive = hearts > gained;
    if (gained > 0 && wasAlive && RunStarted() && !getsStartingAbilities_) OnHeartsGained(gained);
  });
  health.OnMeterFilled.Add(this, &RunnerPawnExtension::HandleMeterFilled);
  health.OnDeath.Add(this, [this] { OnDeath(); });

  // Passes the new state on as a reference, so the state machine must not raise this event with
  // null.
  StateMachine().OnStateChange.Add(this, [this](const IReadOnlyState* state) { HandleStateChanged(*state); });
  Motor().LaneChangeStarted.Add(this, &RunnerPawnExtension::HandleLaneChangeStarted);
  Motor().LaneChangeCompleted.Add(this, [this] {
    LastLaneChangeTime_ = Time::Now();
    OnLaneChangeCompleted();
  });
  OnFastFallLanded.Add(this, &RunnerPawnExtension::HandleFastFallLanded);
  OnWhipAttackStarted.Add(this, [this] { Play(CHAR_RunnerPawn_Base::States().WhipAttack); });
  // SetOwner ties the listener to this pawn, which the lambda captures by a bare pointer.
  GameEventSystem::ListenFor(GameEvents::EnemyKilled, [this](const IGameEventData*) {
    OnEnemyKilled();
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::RunnerLookBack, [this](const IGameEventData*) {
    if (PawnHealth().IsDead()) return;
    AnimatorWrapper().SetTriggerParameter(CHAR_RunnerPawn_Base::Parameters().LookBack);
    // Gives the upper body its own animation for the look back. ConnectBody sets the weight to 0
    // again when that animation has run its time; without this the arms would stay off the run.
    AnimatorWrapper().SetLayerWeight(CHAR_RunnerPawn_Base::Layers().UpperBodyLayer, 1);
  }).SetOwner(this);
}

// With overrideBody set, bodyOverride must not be null, because it is dereferenced before the test
// for a missing body. If no template is found, the error is logged and the present body stays.
void RunnerPawnExtension::InitializeCharacter(bool overrideBody, RunnerPawnBodyWrapper* bodyOverride) {
  const auto& chosen = Services().Resolve<IChosenRunner>();
  const Ref<SceneObject> body = overrideBody ? &bodyOverride->Owner() : chosen.BodyTemplate();
  if (!body) {
    return LogError("[RunnerPawnExtension] Tried to get runner config with ID " + chosen.Id() + " but got null config",
                    this);
  }
  // The template is copied under the pawn, and SetBody then destroys the body worn before.
  SetBody(PartOf<RunnerPawnBodyWrapper>(Instantiate(*body, &Owner())));
  // The drawer hangs under the pawn and not under the body, so it survives a change of body. The
  // search keeps a second call from adding another.
  if (ReviveSettings->DrawRespawnPoints && !Owner().FindInChildren<SaveMeRespawnPointDrawer>()) {
    Instantiate(*ReviveSettings->SpawnPointDrawer, &Owner());
  }
  // The new body's animator has not played anything yet, so it is given a pose that suits the
  // present state. Idle breaks begin only in the hub.
  if (CurrentState() != &States().HubIdle) return States().UIIdle.PlayAnimation(*this);
  AnimatorWrapper().Play(CHAR_RunnerPawn_Base::States().IdleBase);
  idleBreaks_.Begin(DelayBeforeFirstIdleBreak_);
}

void RunnerPawnExtension::ActivateStartingAbilities() {
  // While the flag is set, the health listener stays silent, so hearts that come with the starting
  // powers are not reported as gained during the run.
  getsStartingAbilities_ = true;
  for (const auto& power : Services().Resolve<IChosenRunner>().StartingPowers()) ActivePowers()->ActivatePower(power);
  getsStartingAbilities_ = false;
}

void RunnerPawnExtension::StartRunning() {
  RunnerPawn::StartRunning();
  StartRunTime_ = Time::Now();
  // Takes the present rotation as the starting point, so that the first WatchHeading does not see
  // a turn made before the run as a turn on the road.
  heading_ = Rotation();
  OnBodySet(*BodyWrapper());
  StopPoisonVFX();
}

void RunnerPawnExtension::SetPaused(bool paused) {
  auto* const gestures = ServiceLocator::Find<GestureRecognizer>();
  // Only the step from paused to running drops gestures, so calling this with false on a pawn that
  // is not paused loses no input.
  if (Paused() && !paused && gestures) gestures->GetGestures(true);  // swipes at a menu are not meant for the runner
  if (RunStarted()) FootstepsEnabled = !paused;
  RunnerPawn::SetPaused(paused);
}

// ---- up again ----

void RunnerPawnExtension::BeginSaveMe(Vec3 respawnPosition) {
  AddInvincibility(InvincibilityType::NoDamage);
  AddInvincibility(InvincibilityType::NoDeath);
  // Invincibility is already on when the runner arrives, so an obstacle at the new place cannot
  // kill him during the countdown.
  TeleportToPosition(respawnPosition);
  SaveMeSuccessful = true;

  const auto& settings = *ReviveSettings;
  SetPaused(!settings.AllowPlayerInputDuringCountdown());
  if (settings.PauseRunnerAnimationDuringCountdown) {
    // Played without a blend, because the animator stops right now.
    const auto& ready = CHAR_RunnerPawn_Base::States().RunLoop;
    AnimatorWrapper().Internal()->CrossFade(ready.HashValue.NameHash, 0);
    AnimatorWrapper().Internal()->Speed = 0;
  } else {
    Motor().SwitchMode(RunnerMotorMode::Move);
  }
  // The power starts either here or at the end of the countdown, never both. In this case the
  // ethereal override is not switched on, as the countdown then runs under the power.
  if (settings.ActivatePowerBeforeCountdown()) return ActivatePower(settings.PostSaveMePower());
  Services().Resolve<IEtherealManager>().EnableEtherealSurfaceOverride();
}

void RunnerPawnExtension::EndSaveMe() {
  RemoveInvincibility(InvincibilityType::NoDamage);
  RemoveInvincibility(InvincibilityType::NoDeath);
  SetPaused(false);
  // Set in both cases: if the animation was not paused during the countdown, this changes nothing.
  AnimatorWrapper().Internal()->Speed = 1;
  Motor().SwitchMode(RunnerMotorMode::Move);
  // Tests the same setting as BeginSaveMe, so the override is removed only if it was switched on
  // there, and the power is not started a second time.
  if (ReviveSettings->ActivatePowerBeforeCountdown()) return;
  Services().Resolve<IEtherealManager>().DisableEtherealSurfaceOverride();
  ActivatePower(ReviveSettings->PostSaveMePower());
}

// ---- each frame ----

void RunnerPawnExtension::OnUpdate() {
  // Idle breaks belong to the time before the run; once it has started they are no longer updated.
  if (!RunStarted()) idleBreaks_.Update(AnimatorWrapper(), SecondsBetweenIdleBreakClips_);
  RunnerPawn::OnUpdate();
  if (!RunStarted()) return;
  // Applied anew in each frame for as long as it is set. TakeDamage receives a copy, so the stored
  // damage is not used up.
  if (continuousDamage_) TakeDamage(*continuousDamage_);
  Shields.Tick(Time::Delta());
  // The checks below come after the base's update, so they see where the motor has moved the
  // runner in this frame.
  WatchGround();
  WatchHeading();
  ReportProgress();
  AnimatorWrapper().SetFloatParameter(CHAR_RunnerPawn_Base::Parameters().RunSpeed, ForwardSpeed());
}

void RunnerPawnExtension::Act(BasePawnActions& actions) {
  using enum StandardRunnerAction;
  const RunnerPawnActions& wanted = CurrentActions();
  // Read before the base acts on the input. The conditions add up as 0 or 1 each, so a jump
  // together with a lane change counts as 2 towards breaking the ice.
  if (IsIced()) AddToActionsToBreakIce(wanted.ShouldLaneChange() + wanted[Jump] + wanted[FastFall]);
  const auto* const player = dynamic_cast<const RunnerPawnController*>(Controller());
  RunnerPawn::Act(actions);  // may put a lane change that the road forces on top of the player's controller
  if (player) ListenToGestures(*player);
}

void RunnerPawnExtension::ListenToGestures(const RunnerPawnController& player) {
  if (Paused()) return;  // a paused controller keeps its old gestures
  if (gestureActions_) gestureActions_->ProcessGestures(player.LastProcessedGestures);
  GestureGameEvents::ProcessGestures(player.LastProcessedGestures);
  Powers::ListenForGestureEffect::ProcessGestures(player.LastProcessedGestures, CurrentState()->DisplayName(),
                                                  *ActivePowers());
}

// Between two pieces of road the sensor finds no ground for some frames.
void RunnerPawnExtension::WatchGround() {
  constexpr int Most = 5;
  framesWithoutGround_ = IsGrounded() ? 0 : framesWithoutGround_ + 1;
  // Losing the ground is delayed, but regaining it is not. Frames 1 to 5 without ground still
  // count as running; the sixth makes this false. Once in the air, isOnGround_ is false, so only a
  // frame with real ground contact brings it back.
  const bool isOnGround = framesWithoutGround_ == 0 || (isOnGround_ && framesWithoutGround_ <= Most);
  const bool wasOnGround = std::exchange(isOnGround_, isOnGround);
  if (wasOnGround != isOnGround) {
    OnGroundEventChange(isOnGround);
    // Follows the smoothed value, so a gap of up to five frames between two pieces does not count
    // as a landing.
    if (isOnGround) HandleLanded();
  }
  if (!isOnGround_ && !PawnHealth().IsDead()) {
    // Adds up the airtime frame by frame. The frames of grace before it are not included, and a
    // dead runner collects none.
    GameEventSystem::Report(GameEvents::AirtimeChanged, Time::Delta(),
                            GameEventTallies::GetLifetimeValue(GameEvents::AirtimeChanged));
  }
}

void RunnerPawnExtension::WatchHeading() {
  const Quat before = std::exchange(heading_, Rotation());
  const bool isTurning = !Approximately(before, heading_);
  // Goes on only when turning begins or ends. A long curve therefore gives one event at its start
  // and one at its end, not one in each frame.
  if (std::exchange(isTurning_, isTurning) == isTurning) return;
  const Vec3 from = before * Forward, to = heading_ * Forward;
  using enum LaneChangeDirection;
  OnRunnerTakingTurn(isTurning, SignedAngle(from, to, Up) < 0 ? Left : Right);
  // A fork's curve is as sharp as a corner: both turn by a right angle.
  constexpr float LongestCurve = 14;  // metres
  const ITrackLaneFollower* const lane = TrackLaneFollower();
  // For unit vectors, a dot product below 0.5 means more than 60 degrees. A right-angled corner
  // gives 0 and counts as sharp, while a bend of 45 degrees gives about 0.71 and does not.
  if (isTurning && lane && Dot(from, lane->GetTangentAhead(LongestCurve)) < 0.5f) OnRunnerTakingSharpTurn();
}

void RunnerPawnExtension::ReportProgress() {
  const float distance = TotalDistanceRan();
  // exchange stores the new total and returns the old one. From 100 to 100.5 it reports a step of
  // 0.5 with the total 100.5; a frame without movement reports nothing.
  const float ran = distance - std::exchange(reportedDistance_, distance);
  if (ran != 0) GameEventSystem::Report(GameEvents::RunDistanceChanged, ran, distance);

  const int score = GetScore();
  const int gained = score - std::exchange(reportedScore_, score);
  // Unlike the distance, the score is reported in each frame, so listeners must expect a gain of
  // 0.
  GameEventSystem::Report(CoreEvents::GainScore, static_cast<float>(gained), static_cast<float>(score));

  const float ground = GroundInfo().HitLocation.y;
  // Elevation follows the ground and not the runner: during a jump the last value stays, and a new
  // one is reported only after contact at another height.
  if (!IsGrounded() || Approximately(ground, CurrentElevation)) return;
  CurrentElevation = ground;
  auto* const providers = ServiceLocator::Find<EventProviderLocator>();
  // CurrentElevation is updated even if there is no locator, so a locator that appears later hears
  // only of the next change.
  if (providers) providers->GetEventProvider<ElevationEventProvider>().ElevationChanged(ground);
}

// ---- score ----

static ScoreKeeper& Score() { return Services().Resolve<ScoreKeeper>(); }

int RunnerPawnExtension::GetScore() const { return Score().CurrentScore; }
float RunnerPawnExtension::GetScoreMultiplier() const { return Score().GetMultiplier(); }
// Shares are summed, not multiplied: 0.5 and then 0.25 raise the sum by 0.75. Whoever adds a share
// has to take the same amount off again when it ends.
void RunnerPawnExtension::AddMiscScoreMultiplier(float share) { Score().MiscScoreMultipliers += share; }

}  // namespace Vantor
