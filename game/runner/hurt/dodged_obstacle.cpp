/*
 * Compares the obstacle that a sphere cast finds now with the one remembered from the last call,
 * and reports the remembered one when it has been replaced or is no longer hit. It therefore
 * relies on repeated calls.
 */
#include "game/runner/hurt/dodged_obstacle.h"

#include <algorithm>
#include <array>

#include "framework/events/game_events_helper.h"
#include "game/layer_masks.h"
#include "game/runner/runner_pawn.h"

namespace Ostrel::Nembra::RunnerMode {

void DodgedObstacle::Look(const RunnerPawn& runner, float distance, int gameEvent, const Event<>& leftBehind) {
  const RunnerMotor& motor = runner.Motor();
  std::array<Hit, 10> buffer;
  const auto hits = SphereCast(runner.Position() + motor.GetScaledMoveSensorCenter(), motor.Capsule().Radius(),
                               direction_, distance, buffer, LayerMasks::Obstacles);
  Obstacle* now = nullptr;
  if (!hits.empty()) {
    const Vec3 forward = runner.Transform().Forward();
    // Of several hits, the one farthest along the runner's forward direction counts.
    const auto farthest = std::ranges::max_element(
        hits, {}, [&](const Hit& hit) { return Dot(hit.Collider->Owner().Position(), forward); });
    now = farthest->Collider->Owner().FindInParents<Obstacle>();
    // Returns before the exchange, so the tracked obstacle is kept and not reported as passed.
    if (!now || now->Traits().IsVolumetric) return;
  }
  const Ref<Obstacle> before = std::exchange(tracked_, now);
  if (!before || before == now) return;
  GameEventsHelper::Report(ObstacleAvoidedGameEventData(gameEvent, before->Source));
  leftBehind();
}

}  // namespace Ostrel::Nembra::RunnerMode
