/*
 * Offers a place of the road as a target while the runner heads for it within Near_ metres, and
 * withdraws it when he passes, turns off or stops running.
 */
#include "game/tutorial/lessons/road_action_target.h"

#include <cmath>
#include <limits>

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::FTUE {

void FTUERoadActionTarget::Describe(TypeBuilder<FTUERoadActionTarget>& type) {
  type.Base<FTUEBaseActionTarget>().Field("Near", &FTUERoadActionTarget::Near_);
}

float FTUERoadActionTarget::MetresAhead() const {
  constexpr float HalfRoad = 7;  // metres
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  const RunnerPawnExtension* const runner = run && run->IsRunning() ? run->ActivePawn() : nullptr;
  if (!runner) return std::numeric_limits<float>::infinity();
  const Vec3 way = Owner().Position() - runner->Position();
  // Directions may differ by almost 26 degrees (cosine 0.9), and the place may lie nearly 7 metres
  // aside.
  const bool isOnTheWay =
      Dot(runner->Owner().Forward(), Owner().Forward()) > 0.9f && std::abs(Dot(way, Owner().Right())) < HalfRoad;
  return isOnTheWay ? Dot(way, Owner().Forward()) : std::numeric_limits<float>::infinity();
}

void FTUERoadActionTarget::OnUpdate() {
  const float metres = MetresAhead();
  const bool isAhead = metres > 0 && metres < Near_;
  // Only a change goes on. The flag is set before registering because CanRegister reads it.
  if (std::exchange(isAhead_, isAhead) == isAhead) return;
  isAhead ? RegisterSelf() : DeregisterSelf();
}

void FTUERoadActionTarget::OnDisable() {
  // Lets the next update after enabling register the place again.
  isAhead_ = false;
  FTUEBaseActionTarget::OnDisable();
}

}  // namespace Vantor::FTUE
