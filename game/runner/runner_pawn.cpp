/*
 * Drives the runner along the track by tying motor, health, powers, coin magnet, animation events
 * and states together. Initialize builds these parts and must run before the calls that use them.
 * In a running frame OnUpdate moves the motor, ticks health and then deals with the end of the
 * lane, while Act feeds the merged actions to the latch, the state machine and the powers.
 * RunStarted_ gates the movement, so the motor takes no step before the run begins. SetBody
 * exchanges the visible body while the pawn, its motor and its health stay as they are.
 */
#include "game/runner/runner_pawn.h"

#include <limits>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/coins/coin_pickup.h"
#include "game/coins/inventory_system_placeholder.h"
#include "game/coins/runner_pawn_coin_magnetizer.h"
#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/states/states.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/gifts/power_pickup.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/runner/score_keeper.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnFXInfo::Describe(TypeBuilder<RunnerPawnFXInfo>& type) {
  type.Field("FXType", &RunnerPawnFXInfo::FXType)
      .Field("FX", &RunnerPawnFXInfo::FX)
      .Field("Transform", &RunnerPawnFXInfo::Transform);
}

void RunnerPawn::Describe(TypeBuilder<RunnerPawn>& type) {
  type.Field("SlidingColliderScale", &RunnerPawn::SlidingColliderScale_)
      .Field("FallDamageHandle", &RunnerPawn::FallDamageHandle_)
      .Field("InvincibilityHandle", &RunnerPawn::InvincibilityHandle_)
      .Field("MoonBootsPower", &RunnerPawn::MoonBootsPower_)
      .Field("ReactionToDamageMapping", &RunnerPawn::ReactionToDamageMapping_, "ReactionToFatalDamageMapping")
      .Field("FXInfos", &RunnerPawn::FXInfos_)
      .Field("CoinMagnetizerSettings", &RunnerPawn::CoinMagnetizerSettings_)
      .Field("ReviveSettings", &RunnerPawn::ReviveSettings)
      .Field("DamageFlash", &RunnerPawn::DamageFlash_)
      .Field("ShouldPerformAction", &RunnerPawn::ShouldPerformAction)
      .Field("OnFrontAttackStarted", &RunnerPawn::OnFrontAttackStarted);
}

// StateMachine_ takes the address of States_->Idle, so States_ has to be built first. C++
// initialises members in the order of their declaration in the class, not in the order of this
// list.
RunnerPawn::RunnerPawn()
    : LoadToAwake_(static_cast<float>(Time::Now())),
      States_(std::make_unique<RunnerPawnStates>()),
      StateMachine_(std::make_unique<GameCore::StateMachine<RunnerPawn>>(this, &States_->Idle)) {}
RunnerPawn::~RunnerPawn() = default;

// ---- set-up ----

void RunnerPawn::Initialize(const RunnerPawnSettings& pawnSettings,
                            const RunnerPawnActionsTimeoutSettings* actionsTimeouts,
                            RunnerMotorSettings& motorSettings) {
  // Only the address is kept, so the settings must live as long as the pawn; HandleEndOfLane reads
  // them again during the run.
  Settings_ = &pawnSettings;
  States_->Sliding.MinSlideTime = pawnSettings.MinSlideTime();
  // Without timeouts the latch keeps the values it was made with.
  if (actionsTimeouts) ActionsLatch_.ConfigureTimeouts(*actionsTimeouts);
  ForgivenessMap_ = &PartOf<BodyForgivenessMap>(Owner());

  Motor_ = std::make_unique<RunnerMotor>(motorSettings, PartOf<CharacterCapsule>(Owner()), Owner());
  ConnectMotor();

  ActivePowers_ = std::make_unique<RunnerMode::ActivePowers>(&Owner());
  Health_ = std::make_unique<RunnerPawnHealth>(1, pawnSettings.PoisonDamageSettings().Get());
  Health_->DamageApplied.Add(this, &RunnerPawn::HandleDamageApplied);
  Health_->ReactToElementalDamage.Add(this, &RunnerPawn::HandleDamageAppliedVisualOnly);
  CoinMagnetizer_ = std::make_unique<RunnerPawnCoinMagnetizer>(*CoinMagnetizerSettings_, *this);
  CoinMagnetizer_->PickedUpCoin.Add(this, &RunnerPawn::PickupCoin);

  // SetBody comes last because it uses ActivePowers_ and ForgivenessMap_ from the steps above. The
  // pawn must already have a body among its children here, since the result is dereferenced
  // without a test.
  const Ref body = Owner().FindInChildren<Vantor::RunnerPawnBodyWrapper>(Which::All);
  SetBody(*body);
}

void RunnerPawn::ConnectMotor() {
  const auto touched = [](Collider& collider) { return collider.Owner().FindInParents<IRunnerPawnCollidable>(); };
  RunnerMotor& motor = *Motor_;
  // This is a single assigned callback and not an event with many listeners, because the motor
  // needs one answer: whether to stop at the collider or ignore it.
  motor.ColliderEnteredListener = [this](const MotorCollisionInfo& info) { return HandleColliderEntered(info); };
  motor.ColliderStayed.Add(this, [=, this](Collider& collider) {
    if (auto* found = touched(collider)) found->HandlePawnColliderStayed(*this);
  });
  motor.ColliderExited.Add(this, [=, this](Collider& collider) {
    if (auto* found = touched(collider)) found->HandlePawnColliderExited(*this);
  });

  // The lane change handlers ask for ActiveState() when they are called, not when they are
  // connected. A change of state therefore needs no new subscriptions, and the state that is
  // active at that moment decides.
  motor.CalculateLaneChangeGravityDeltaFrom = [this](Vec3 delta, const ForwardBlockerInfo& forwardBlocker) {
    return ActiveState().CalculateLaneChangeGravityDeltaFrom(*this, delta, forwardBlocker);
  };
  motor.LaneChangeStarted.Add(
      this, [this](LaneChangeDirection direction) { ActiveState().ResolveLaneChangeStarted(*this, direction); });
  motor.LaneChangeRejected.Add(
      this, [this](const LaneBlockerInfo& blocker) { ActiveState().ResolveLaneChangeRejected(*this, blocker); });
  motor.InvalidLaneChangeRejected.Add(this, [this](LaneChangeDirection direction) {
    ActiveState().ResolveInvalidLaneChangeRejected(*this, direction);
  });
  motor.LaneChangeCompleted.Add(this, [this] { ActiveState().ResolveLaneChangeCompleted(*this); });
}

MotorCollisionResponse RunnerPawn::HandleColliderEntered(const MotorCollisionInfo& info) {
  using enum MotorCollisionResponse::ResponseType;
  const Ref<Collider> collider = info.CollisionCollider();
  // A dead runner no longer touches anything: no handler is called, and the motor is told to
  // ignore the collider.
  if (!collider || Health().IsDead()) return {Ignore};
  // Read before the handler runs, so that the answer does not depend on what the handler does to
  // the collider.
  const bool passes = collider->IsTrigger();
  if (auto* const touched = collider->Owner().FindInParents<IRunnerPawnCollidable>()) {
    touched->HandlePawnColliderEntered(*this, info);
  }
  // A trigger lets the runner through unless touching it has just killed him. A solid collider
  // gives Stop in either case.
  return {passes && !Health().IsDead() ? Ignore : Stop};
}

SceneObject& RunnerPawn::FXAttachRoot() const {
  // A body without an attach root of its own has its effects hung on the pawn's object.
  return BodyWrapper_->FXAttachRoot ? *BodyWrapper_->FXAttachRoot : Owner();
}

// The body passed in must not be the present one, because the former body's object is destroyed
// here. On the first call, from Initialize, there is no former body and that step is skipped.
void RunnerPawn::SetBody(Vantor::RunnerPawnBodyWrapper& body) {
  const Ref<Vantor::RunnerPawnBodyWrapper> former = std::exchange(BodyWrapper_, &body);
  // BodyWrapper_ already points to the new body, so FXAttachRoot gives the new place. The effects
  // move before the former body is destroyed, as anything still hanging under that body would go
  // with it.
  ActivePowers_->AttachFXTo(FXAttachRoot());
  if (former) {
    // AnimationEvents_ still belongs to the former body at this point; it is replaced only below,
    // so the old listeners have to be cleared first.
    AnimationEvents_->ClearEvents();
    Destroy(&former->Owner());
  }
  AnimatorWrapper_ = body.AnimatorWrapper;
  AnimationEvents_ = body.AnimationEvents;
  ConnectBody();

  for (RunnerPawnFXInfo& effect : FXInfos_) {
    for (const auto& place : body.FXTypeToTransformMap) {
      // The first entry with the same type wins. An effect that the body has no place for keeps
      // the Transform it had.
      if (place.PawnFXType != effect.FXType) continue;
      effect.Transform = place.Transform;
      break;
    }
  }
  for (const auto& change : body.ForgivenessPartDataOverrides) {
    for (const Ref<BodyForgivenessPart>& part : ForgivenessMap_->ForgivenessParts()) {
      if (!part || part->ForgivenessPartId != change.PartId) continue;
      // Size and Position are optional and independent: an override that holds only a size leaves
      // the part where it is.
      if (change.Size) part->Size = *change.Size;
      if (change.Position) part->Owner().SetLocalPosition(*change.Position);
      break;
    }
  }
}

void RunnerPawn::ConnectBody() {
  AnimationEvents_->SetRunnerAnimatorWrapper(AnimatorWrapper_.Get());
  const auto playAt = [this](Event<>& event, RunnerPawnFXType effect) {
    event.Add(this, [this, effect] { PlayPawnFX(effect); });
  };
  using enum RunnerPawnFXType;
  playAt(AnimationEvents_->LeftFootDown, LeftFootstep);
  playAt(AnimationEvents_->RightFootDown, RightFootstep);
  playAt(AnimationEvents_->JukeImpactLeft, LaneChangeImpactLeft);
  playAt(AnimationEvents_->JukeImpactRight, LaneChangeImpactRight);
  playAt(AnimationEvents_->AirJukeImpactLeft, AirLaneChangeImpactLeft);
  playAt(AnimationEvents_->AirJukeImpactRight, AirLaneChangeImpactRight);
  // Damage and pauses switch footsteps off, and the next foot that comes down switches them on
  // again. Before the run has started the same listener keeps them off.
  for (Event<>* footDown : {&AnimationEvents_->LeftFootDown, &AnimationEvents_->RightFootDown}) {
    footDown->Add(this, [this] { FootstepsEnabled = RunStarted_; });
  }

  // After the look back the arms follow the run again.
  AnimatorWrapper_->AnimatorStateNormalizedTimeElapsed.Add(this, [this](const AnimatorStateInfo& state) {
    if (!CHAR_RunnerPawn_Base::States().LookBack.MatchesAnimatorStateInfo(state)) return;
    AnimatorWrapper_->SetLayerWeight(CHAR_RunnerPawn_Base::Layers().UpperBodyLayer, 0);
  });
}

// ---- calls from the run ----

const RunnerPawnState& RunnerPawn::ActiveState() const {
  // The cast is unchecked, so the state machine may only ever be given states derived from
  // RunnerPawnState.
  return static_cast<const RunnerPawnState&>(*StateMachine_->CurrentState());
}
// Comparing addresses is enough, because the pawn has one Sliding object in States_ and changes
// into that very object.
bool RunnerPawn::IsSliding() const { return &ActiveState() == &States_->Sliding; }

void RunnerPawn::GoIntoHubIdle() { ChangeState(States_->HubIdle); }
void RunnerPawn::GoIntoUIIdle() { ChangeState(States_->UIIdle); }

void RunnerPawn::StartRunIntro() {
  const auto* run = Vantor::IRunnerGameLifetime::ActiveInstance();
  // With a hub, or without a run, only the intro state begins here; RunStarted_ stays as it is
  // until StartRunning. If the hub is skipped, the runner goes straight to Running.
  if (!run || !run->SkipHub()) return ChangeState(States_->HubStartRun);
  RunStarted_ = true;
  ChangeState(States_->Running);
}

void RunnerPawn::StartRunning() {
  ChangeState(States_->Running);
  RunStarted_ = true;
}

void RunnerPawn::TeleportToPosition(Vec3 position) {
  auto& capsule = PartOf<CharacterCapsule>(Owner());
  // The capsule stays off until the move sensor and the lane follower match the new position. The
  // follower is made after SetPosition because it is put on the lane nearest to the runner.
  capsule.SetEnabled(false);
  Owner().SetPosition(position);
  Motor_->UpdateMoveSensorPosition();
  if (auto* run = Vantor::IRunnerGameLifetime::ActiveInstance()) run->CreateNewTrackLaneFollower();
  capsule.SetEnabled(true);
}

void RunnerPawn::SetTrackLaneFollower(std::shared_ptr<ITrackLaneFollower> follower) {
  Motor_->SetTrackLaneFollower(std::move(follower));
  // A new follower means a new lane end, so HandleEndOfLane may deal its damage once more.
  HaveAppliedEndOfLaneBehavior_ = false;
}

ITrackLaneFollower* RunnerPawn::TrackLaneFollower() const { return Motor_->TrackLaneFollower(); }

Ref<TrackSegment> RunnerPawn::GetCurrentTrackSegment() const {
  // The follower knows the segment even while the runner is in the air. Only with another kind of
  // follower, or none, is the ground collider asked, and that gives null when there is no ground.
  if (const auto* follower = dynamic_cast<TrackLaneFollower2*>(TrackLaneFollower())) {
    return follower->CurrentTrackSegment();
  }
  const Ref<Collider> ground = Motor_->GroundInfo().GroundCollider;
  return ground ? ground->Owner().FindInParents<TrackSegment>() : nullptr;
}

Vec3 RunnerPawn::GetGroundPosition() const {
  // The ray follows the pawn's own down direction and has no length limit, so it also finds ground
  // far below a jumping runner.
  return RayCast(Position(), -Owner().Up(), std::numeric_limits<float>::infinity()).Point;
}

float RunnerPawn::DebugGetPercentileAlongSegment() const {
  const auto* const follower = dynamic_cast<const TrackLaneFollower2*>(TrackLaneFollower());
  return follower ? follower->PercentileAlongLineSegment() : 0;
}

// ---- each frame ----

void RunnerPawn::OnUpdate() {
  if (!Motor_) return;  // Initialize was not called yet
  Pawn::OnUpdate();
  if (!RunStarted_) return;
  // Move reports what the runner touches only once, and a hit during a pause would do nothing.
  if (Time::Delta() > 0) Motor_->Move(Time::Delta());
  Health_->Tick(Time::Delta());
  if (Motor_->HasReachedEndOfLane()) HandleEndOfLane();
  const auto* const time = ServiceLocator::Find<ITimeScaleManager>();
  // Repeated in each paused frame, so a foot that comes down during the pause cannot leave the
  // footsteps on.
  if (time && time->IsPaused()) FootstepsEnabled = false;
}

// The result is one shared object that the next call clears and fills again. Act reads this same
// object and not its own parameter, so the merge has to happen before Act.
BasePawnActions& RunnerPawn::ConsolidateActions(const std::vector<BasePawnActions*>& actionsList) {
  ConsolidatedActions_.ClearActions();
  for (const BasePawnActions* actions : actionsList) ConsolidatedActions_.ConsolidateActions(*actions);
  return ConsolidatedActions_;
}

void RunnerPawn::Act(BasePawnActions&) {
  const float deltaTime = Time::Delta();
  // The request goes in before the states update, so they can act on this frame's input. The
  // latch's time runs only afterwards.
  ActionsLatch_.RequestActions(ConsolidatedActions_);
  StateMachine().Update(deltaTime);
  ActionsLatch_.Tick(deltaTime);
  CoinMagnetizer_->Tick(deltaTime);
  // Not held at zero: the value goes on falling below it once the time is over.
  LaneChangeTimeLeft_ -= deltaTime;

  // Powers can count down by time or by distance. If the runner was at 250.0 at the last Act and
  // is at 250.3 now, with a frame of 0.02 s, they get 0.02 and 0.3. DistanceLastUpdate_ must
  // therefore not change until the end of this method.
  CountdownStats_ = {deltaTime, TotalDistanceRan() - DistanceLastUpdate_};
  ActivePowers_->Tick(CountdownStats_);
  if (ConsolidatedActions_.ShouldPerformAnyAction()) {
    for (int i = 0; i < RunnerPawnActions::Count; ++i) {
      const auto action = static_cast<StandardRunnerAction>(i);
      if (ConsolidatedActions_[action]) ShouldPerformAction(action);
    }
  }
  DistanceLastUpdate_ = TotalDistanceRan();
  CenterLastUpdate_ = Center();
}

// The list is complete, not an addition: an action missing from it is forbidden, an empty list
// forbids them all, and duplicates make no difference.
void RunnerPawn::SetAllowableActions(const std::vector<StandardRunnerAction>& actions) {
  for (int i = 0; i < RunnerPawnActions::Count; ++i) {
    const auto action = static_cast<StandardRunnerAction>(i);
    ConsolidatedActions_.SetActionAllowed(action, std::ranges::count(actions, action) > 0);
  }
}

void RunnerPawn::HandleEndOfLane() {
  if (Settings_->EndOfLaneBehavior() == EndOfLaneBehavior::Loop) return Motor_->MoveToStartOfCurrentLane();
  // exchange returns the old flag, so the first call goes on to the damage and later ones stop
  // here, though the runner may stay at the end of the lane for many frames.
  if (std::exchange(HaveAppliedEndOfLaneBehavior_, true)) return;
  // Goes straight to Health_, past TakeDamage, so neither ShouldIgnore nor the changes a derived
  // class makes to TakeDamage apply.
  Health_->TakeDamage(Damage(1, {DamageTags::LethalTag}, "End Of Lane"));
}

void RunnerPawn::ActivatePower(std::shared_ptr<Power> power) { ActivePowers_->ActivatePower(std::move(power)); }
void RunnerPawn::Cleanup() { ActivePowers_->Reset(); }

void RunnerPawn::CollectPowerPickup(PowerPickup& pickup) {
  ActivatePower(pickup.GetPower());
  Services().Resolve<ScoreKeeper>().UpdateScore(MetricType::Pickups, 1);
}

void RunnerPawn::PickupCoin(CoinPickup& coin) { AddCoinsToInventoryPlaceholder(coin.Pickup()); }
void RunnerPawn::AddCoinsToInventoryPlaceholder(int amount) {
  InventorySystemPlaceholder::TryGet().Coins.AddCoin(amount);
}

void RunnerPawn::Log([[maybe_unused]] const std::string& message) const {
#ifdef ENABLE_RUNNER_LOGGING
  engine::Log(message, this);
#endif
}

}  // namespace Ostrel::Nembra::RunnerMode
