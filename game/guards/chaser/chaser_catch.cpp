#include "game/guards/chaser/chaser_catch.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/animator.h"
#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/layer_masks.h"
#include "game/runner/body/runner_pawn_body_wrapper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {

ChaserCatch* ChaserCatch::OfFallenRunner() {
  const ChaserGameplayManager* const chase = ChaserGameplayManager::ActiveInstance();
  ChaserCatch* const one = chase && chase->Chaser() ? chase->Chaser()->Owner().Find<ChaserCatch>() : nullptr;
  return one && one->hasCaught_ ? one : nullptr;
}

void ChaserCatch::Catch() {
  constexpr float Beside = 2.1f;  // metres
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const auto hasRoad = [&](float aside) {
    Vec3 place = runner.Position() + IRunnerGameLifetime::TrackRightAtPawn() * aside;
    place.y = runner.CurrentElevation + 3;
    return RayCast(place, -Up, 4, LayerMasks::Ground, Triggers::Ignore).Collider;
  };
  if (!hasRoad(0)) return;  // a runner who fell into a gap is out of reach
  side_ = hasRoad(-Beside) ? -1.f : hasRoad(Beside) ? 1.f : 0.f;
  cameFrom_ = Owner().Position();
  caughtAt_ = Time::Now();
  SetCaught(true);
}

void ChaserCatch::SetCaught(bool caught) {
  hasCaught_ = caught;
  Owner().Find<ChaserEnemyBehaviour>()->SetEnabled(!caught);  // it would follow the runner
}

void ChaserCatch::OnUpdate() {
  constexpr float SecondsToCome = 0.6f;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!hasCaught_ || !runner) return;
  // The chaser is hidden when the runner gets up again.
  const auto mode = Owner().Find<ChaserEnemyBehaviour>()->CurrentMovementMode();
  if (mode == ChaserEnemyBehaviour::MovementMode::Idle) return SetCaught(false);
  const Vec3 ahead = IRunnerGameLifetime::TrackForwardAtPawn(), aside = Cross(Up, ahead) * side_;
  const float share = std::min(static_cast<float>(Time::Now() - caughtAt_) / SecondsToCome, 1.f);
  Vec3 place = runner->Position() + (side_ == 0 ? ahead * -3.7f : ahead * 1.5f + aside * 0.8f);
  place.y = runner->CurrentElevation;
  const Vec3 round = aside * 2.f * std::sin(share * Pi);
  const float turn = -150 * side_ * share;  // degrees
  Owner().SetPose(Lerp(cameFrom_, place, share) + round, LookRotation(ahead) * AngleAxis(turn, Up));
}

void ChaserCatch::CarryHome(const RunnerPawnExtension& runner) {
  constexpr Vec3 Grip{0.5f, 0, 0.05f};  // metres from the runner to where the beast's lips close on his collar
  constexpr float Reach = 0.13f;  // metres from the beast's origin to its lips
  const Quat turned = runner.Owner().Rotation() * AngleAxis(-60, Up);  // so that both faces are seen
  Owner().SetPose(runner.Position() + runner.Owner().Rotation() * Grip - turned * Forward * Reach, turned);
  if (const auto* const body = runner.Owner().FindInChildren<RunnerPawnBodyWrapper>()) {
    if (SceneObject* const collar = body->Owner().Child("Collar")) collar->SetActive(true);
  }
  auto& animator = *Owner().FindInChildren<Animator>();
  animator.Unscaled = true;
  animator.CrossFade(Animator::StringToHash("Carrying"), 0);
  SetEnabled(false);  // until the result has opened, the chaser would walk back to where it stood
}

}  // namespace Vantor::Enemies
