#include "game/runner/lookout/signs_ahead.h"

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/signs.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor {

bool RunsToSignWithin(float metres) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const Ref<TrackSegment> stretch = runner ? runner->GetCurrentTrackSegment() : nullptr;
  return stretch && HasSignWithin(metres, *stretch, runner->Owner().Position());
}

}  // namespace Vantor
