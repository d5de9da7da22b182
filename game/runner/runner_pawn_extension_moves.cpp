// The events of the runner's moves, and his strikes.
#include <utility>

#include "engine/loop/time.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "game/game_events.h"
#include "game/powers/power.h"
#include "game/powers/power_ids.h"
#include "game/powers/powers_table.h"
#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/states/states.h"
#include "game/runner/strikes/player_damage_component.h"

namespace Vantor {

void RunnerPawnExtension::HandleStateChanged(const IReadOnlyState& state) {
  // States are compared by address. A report of the state he is already in must not overwrite the
  // previous one or raise its events twice. For this reason ForceJump passes through Falling when
  // the runner already jumps.
  if (&state == CurrentRunnerPawnState_) return;
  PreviousRunnerPawnState_ = std::exchange(CurrentRunnerPawnState_, &state);

  const RunnerPawnStates& states = States();
  if (&state == &states.HubIdle) {
    idleBreaks_.Begin(DelayBeforeFirstIdleBreak_);
  } else if (&state == &states.Death) {
    // Stays set through any other states until Running comes; that first Running is the revive,
    // and later ones are plain running.
    isDown_ = true;
    // Has to be read before DeactivateAllEffects below, which takes the ice away.
    diedFrozen_ = IsIced();
    OnPawnDeath();
    GameEventSystem::Report(GameEvents::Death);
    PawnHealth().ClearDamageSources();
    StopContinuousUnavoidableDamage();
    DeactivateAllEffects();
    StopFloating();
  } else if (&state == &states.FastFalling) {
    OnFastFallDetected();
    StopFloating();
  } else if (&state == &states.Sliding) {
    HandleFrontAttackAnimation();
    OnSlideDetected();
    GameEventSystem::Report(GameEvents::Slide);
  } else if (&state == &states.Jumping) {
    FootstepsEnabled = false;
    OnJumpDetected();
    StartFloating();
    GameEventSystem::Report(GameEvents::Jump);
  } else if (&state == &states.Running && std::exchange(isDown_, false)) {
    OnPawnRevive();
    GameEventSystem::Report(GameEvents::Revive);
  }
  // Comes last, so listeners find the changes above already made.
  OnRunnerPawnStateChanged(state);
}

std::span<const std::string_view> RunnerPawnExtension::GetAllPawnStates() {
  // Static, because the returned span points at these names and does not hold them.
  static constexpr std::string_view States[] = {
      "None", "DeathState", "SlidingState", "JumpingState", "FastFallingState", "LeftTurn", "RightTurn", "ExtraJump"};
  return States;
}

void RunnerPawnExtension::HandleLanded() {
  StopFloating();
  OnLandEvent();
  FootstepsEnabled = false;  // no footsteps until the animation puts a foot down
}

void RunnerPawnExtension::HandleLaneChangeStarted(LaneChangeDirection direction) {
  // Kept after the change has ended, too: OnShoveEnemy picks its left or right animation by it.
  LastLaneChangeDirection = direction;
  OnLaneChangeStarted(direction);
  IsToTheLeft(direction) ? OnLeftLaneChangeStarted() : OnRightLaneChangeStarted();
}

// ---- floating ----

void RunnerPawnExtension::StartFloating() {
  const Power* const perk = ActivePowers()->GetActivePowerByID(PowerIds::FloatPerk);
  // While Floating is still active, a second jump in the air adds no more of it.
  if (!perk || ActivePowers()->GetActivePowerByID(PowerIds::Floating)) return;
  // A perk at level 2 activates Floating twice.
  for (int level = perk->CurrentStackLevel(); level > 0; --level) ActivatePowerWithID(PowerIds::Floating);
}

void RunnerPawnExtension::StopFloating() { ActivePowers()->ForceStopPowerImmediate(PowerIds::Floating); }

// ---- strikes ----

MeleeAttackState RunnerPawnExtension::GetMeleeAttackState() const {
  if (CurrentState() == &States().FastFalling) return MeleeAttackState::FastFalling;
  if (CurrentState() == &States().Sliding) return MeleeAttackState::Sliding;
  // A change of lane counts for a while after it is over. With a grace period of 0.2 seconds, a
  // strike 0.1 seconds after LastLaneChangeTime_ is still one from the side.
  const bool stepsAside =
      Motor().IsLaneChanging() || Time::Now() - LastLaneChangeTime_ < Settings().LaneChangeAttackGracePeriod();
  return stepsAside ? MeleeAttackState::StandingLaneChange : MeleeAttackState::Running;
}

bool RunnerPawnExtension::CanSlamObstacles() const {
  // OnObstacleCollisionEntered asks this at a touch, so the runner must still be in FastFalling
  // when the obstacle is met.
  return CurrentState() == &States().FastFalling &&
         PartOf<PlayerDamageComponent>(Owner()).DoesFastFallDestroyObstacles();
}

void RunnerPawnExtension::HandleFastFallLanded() {
  const auto& strikes = PartOf<PlayerDamageComponent>(Owner());
  // Blow and splash are judged apart: either may be zero while the other still shows its effect.
  if (strikes.GetSlamDownAttackDamage().ModifiedValue > 0) FXPack->PlaySlam();
  if (strikes.GetSlamDownAttackSplashDamage().ModifiedValue <= 0) return;
  SlamAbility().DoSlamSplash(Position());
  FXPack->PlaySplash(strikes.GetSlamDownAttackRadius());
}

// A slide towards a guard that is near enough is a kick.
void RunnerPawnExtension::HandleFrontAttackAnimation() {
  FootstepsEnabled = false;
  // The footsteps are already off by now, since that holds for each slide and not just for a kick.
  if (!HasEnemyInFront || IsIced()) return;
  Play(CHAR_RunnerPawn_Base::States().FrontAttack);
  OnFrontAttackStarted();
}

void RunnerPawnExtension::OnSlamEnemy(Enemies::IEnemy&) {
  constexpr float Itself = 1;  // metres
  FXPack->PlaySplash(Itself);
}

void RunnerPawnExtension::OnShoveEnemy() {
  // Counted before the test of the state, so a shove made outside Running counts as well but has
  // no animation here.
  ++AmountOfShoulderAttacks;
  if (CurrentState() != &States().Running) return;
  const auto& moves = CHAR_RunnerPawn_Base::States();
  Play(IsToTheLeft(LastLaneChangeDirection) ? moves.LaneChangeAttackLeft : moves.LaneChangeAttackRight);
}

void RunnerPawnExtension::SetAmountOfKickAttacks(int amount) {
  AmountOfKickAttacks_ = amount;
  OnAmountOfKicksModified();
}

}  // namespace Vantor
