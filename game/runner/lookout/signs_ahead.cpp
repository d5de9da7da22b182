/*
 * Measures from the runner of the active run to the signs ahead, by way of its current track
 * segment.
 */
#include "game/runner/lookout/signs_ahead.h"

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/signs.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor {

std::optional<float> MetresToNextSign() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const Ref<TrackSegment> stretch = runner ? runner->GetCurrentTrackSegment() : nullptr;
  // A segment is found only through a runner, so testing stretch covers both.
  return stretch ? MetresToSign(*stretch, runner->Owner().Position()) : std::nullopt;
}

bool RunsToSignWithin(float metres) {
  const std::optional<float> sign = MetresToNextSign();
  // A sign at exactly this distance does not count.
  return sign && *sign < metres;
}

}  // namespace Vantor
