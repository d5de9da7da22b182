/*
 * Adds a gain to the registered ScoreKeeper and, during a run, floats the points above the road.
 */
#include "game/runner/score/gain_points.h"

#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/score/score_floater.h"

namespace Vantor {

void GainPoints(MetricType metric, int change, Vec3 position, Vec3 forward) {
  auto& score = Services().Resolve<ScoreKeeper>();
  const int points = score.GetScoreContribution(metric, change);
  score.UpdateScore(metric, change);
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  // A gain that rounds down to 0 shows no text, for example one unit at a multiplier of 0.4. The
  // score has been updated by then, with or without a run.
  if (run && points > 0)
    ScoreFloater::SpawnText(run->ScoreFloaterPrefab(), Format("+{0:n0}", points), position, forward);
}

}  // namespace Vantor
