/*
 * Plays out a runner's death and then offers a revival or ends the run. Enter picks a routine by
 * the kind of lethal damage, and Update advances it after StayInHole has dealt with water and
 * spikes. When the routine is done he is halted, and CanRevive_ decides between the popup and
 * EndRun. After the popup, Update polls SaveMeSuccessful and returns him to running with one
 * health added once it is true.
 */
#include "game/runner/states/death_state.h"

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"
#include "game/track/obstacles/pieced_obstacles.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using Runner = Ref<RunnerPawn>;
const CHAR_RunnerPawn_Base::StateTable& Moves() { return CHAR_RunnerPawn_Base::States(); }

void Halt(RunnerPawn& runner) { runner.Motor().SwitchMode(RunnerMotorMode::Halt); }

// ---- animations of a death ----

Routine HitWall(Runner runner) {
  Halt(*runner);
  // How he hits the wall depends on what he was doing, so the state before death supplies the
  // animation.
  co_await runner->StateBeforeDeath().ResolveWallImpact(*runner);
}

// The runner tumbles on over a low obstacle. At a higher one he must stop, or he would end inside it.
bool HasHitWall(const RunnerPawn& runner) {
  constexpr float Lowest = 1.5f;  // metres
  const Ref<Collider> touched = runner.Motor().LastCollisionInfo().CollisionCollider();
  if (!touched) return false;
  // The bounds grow to span the obstacle's pieces that have a collider: two pieces of 1 metre, one
  // on top of the other, make 2 metres and count as a wall. Exactly 1.5 still counts as low.
  Bounds whole = touched->WorldBounds();
  if (auto* const obstacle = touched->Owner().Find<Obstacle>()) {
    for (const Obstacle* const piece : PiecesOfWhole(*obstacle)) {
      if (const auto* const collider = piece->Owner().Find<Collider>()) whole.Encapsulate(collider->WorldBounds());
    }
  }
  return whole.Size().y > Lowest;
}

// In the air, a low obstacle lets him tumble on without a halt. On the ground only poison gets the
// stagger; another reason, or none, stops him at once with WallSplat.
Routine Trip(Runner runner) {
  if (!runner->IsGrounded()) {
    if (!HasHitWall(*runner)) {
      co_await runner->ResolveAirborneForwardImpact();
      co_return;
    }
    Halt(*runner);
    co_await runner->ResolveAirborneWallImpact();
    co_return;
  }
  const Damage* reason = runner->PawnHealth().DeathReason();
  if (!reason || reason->DamageSource() != "PoisonHeartLoss") {
    Halt(*runner);
    co_return runner->Play(Moves().WallSplat);
  }
  // The runner's knees give way, and he staggers on until he is down.
  const auto isDown = std::make_shared<bool>(false);
  auto& timeElapsed = runner->AnimatorWrapper().AnimatorStateNormalizedTimeElapsed;
  // The listener is added before Play so that no notice is missed. It holds its own share of the
  // flag, which therefore stays valid even if the routine is dropped before it reaches Remove.
  const auto listener = timeElapsed.Add(runner, [isDown](const AnimatorStateInfo& state) {
    if (Moves().StumbleAndTrip.MatchesAnimatorStateInfo(state)) *isDown = true;
  });
  runner->Play(Moves().StumbleAndTrip);
  while (!*isDown) co_await NextFrame{};
  timeElapsed.Remove(listener);
}

Routine LandOnSpikes(Runner runner) {
  constexpr float TipsAboveTouch = 1;  // metres; he hops on the tips, and would be hidden between the spikes
  Halt(*runner);
  runner->Transform().SetPosition(runner->Position() + Up * TipsAboveTouch);
  runner->Play(Moves().SpikeGapOuch);
  co_return;
}

Routine Drown(Runner runner) {
  Log("Playing water drown");
  Halt(*runner);
  runner->Play(Moves().WaterGapSwimming);
  const double start = Time::Now();
  while (Time::Now() - start < runner->Settings().WaterDeathDuration()) co_await NextFrame{};
}

Routine MeetGharrow(Runner runner) {
  if (!runner->IsGrounded()) {
    co_await runner->ResolveAirborneForwardImpact();
    co_return;
  }
  Halt(*runner);
  // Comparing addresses works because each runner has a single object for each state.
  const bool slid = &runner->StateBeforeDeath() == &runner->States().Sliding;
  runner->Play(slid ? Moves().SlideImpact : Moves().StumbleAndTrip);
}

Routine StunFor(FatalDamageReaction reaction, RunnerPawn& runner) {
  using enum FatalDamageReaction;
  switch (reaction) {
    case Default:
    case WallSplat: return HitWall(&runner);
    case Fall: return runner.ResolveAirborneForwardImpact();
    case WateryGapSwim: return Drown(&runner);
    case SpikeGapOuch: return LandOnSpikes(&runner);
    case StumbleTrip: return Trip(&runner);
    case GharrowImpact: return MeetGharrow(&runner);
  }
  return NothingLeft();
}

}  // namespace

void DeathState::Enter(RunnerPawn& runner) {
  runner.BodyEffects().StopAll();
  runner.AnimatorWrapper().SetLayerWeight(CHAR_RunnerPawn_Base::Layers().UpperBodyLayer, 0);
  runner.SetPaused(true);
  // The answer is kept from the moment of death, as Update clears the runner's flag when it shows
  // the popup; a second death then offers none unless the flag is set again.
  CanRevive_ = runner.ShouldShowRevivePopup;
  WaitingForRevivePopupResult_ = false;
  Stun_.emplace(StunFor(runner.ReactionToLethalDamage(), runner));
}

// A swimming runner sinks slowly, one on spikes hardly. His speed is reset each frame, or he would fall out of the
// picture.
void DeathState::StayInHole(RunnerPawn& runner) {
  constexpr float Sinks = 0.6f;  // metres a second
  const FatalDamageReaction reaction = runner.ReactionToLethalDamage();
  const bool swims = reaction == FatalDamageReaction::WateryGapSwim;
  if (!swims && reaction != FatalDamageReaction::SpikeGapOuch) return;
  runner.Motor().ResetVerticalSpeed();
  // At 30 frames a second he sinks 0.02 metres a frame, and not at all while he is on the ground.
  if (swims && !runner.IsGrounded()) runner.Transform().SetPosition(runner.Position() - Up * (Sinks * Time::Delta()));
}

void DeathState::Update(RunnerPawn& runner, float) {
  StayInHole(runner);
  if (Stun_) {
    if (Stun_->Step()) return;
    Stun_.reset();
    Halt(runner);  // after any of these animations the runner stands still
    if (!CanRevive_) return EndRun(runner);
    std::vector<std::shared_ptr<Power>> powers;
    runner.ActivePowers()->GetAllActivePowers(powers);
    runner.ShouldShowRevivePopup = false;
    WaitingForRevivePopupResult_ = true;
    runner.ShowRevivePopup(std::move(powers));
  }
  if (!WaitingForRevivePopupResult_ || !runner.SaveMeSuccessful) return;
  // SaveMeSuccessful left true would answer the next popup at once.
  CanRevive_ = WaitingForRevivePopupResult_ = runner.SaveMeSuccessful = false;
  runner.States().Running.Transition = RunningState::RunTransition::Default;
  runner.ChangeState(runner.States().Running);
  runner.PawnHealth().AddHealth(1);
}

void DeathState::EndRun(RunnerPawn& runner) {
  // The runner may be gone after HandleEndRun, so he is checked again through the Ref before
  // Cleanup.
  const Ref<RunnerPawn> survivor = &runner;
  runner.ChangeState(runner.States().Idle);
  if (auto* run = Vantor::IRunnerGameLifetime::ActiveInstance()) run->HandleEndRun();
  if (survivor) survivor->Cleanup();
}

}  // namespace Ostrel::Nembra::RunnerMode
